import type { Cards } from '@/api/records/card'
import type { Staff } from '@/api/records/contact'
import type { Message } from '@/api/records/im'
import type { Person } from './chosen'
import type { Receiver } from './forward'

declare module '@/platform/pages' {
  interface PageQueries {
    /** The card of a person, by one of his accounts. */
    'pages/page/im/pages/addressbook/IMPersonalData': {
      projectManagerDomainName?: string
      orderCode?: string
      /** Where it was opened from: "1" a team, "2" a chat with him. */
      pageJumpType?: string
    }
    'pages/page/im/pages/addressbook/dutyDeskInfo': { consultAccount: string; from?: string }
    /** `onlySelf` "1": the settings of the user's chat with himself. */
    'pages/page/im/pages/chat/p2p-set': { id: string; sessionId: string; onlySelf?: string }
    'pages/page/im/pages/group/set/index': { id: string; sessionId: string }
    /**
     * Chooses members of a team. `type`: "1" removes them, "2" makes one the owner, "3" and "4" add and remove
     * managers, "6" mentions them, "7" calls them.
     */
    'pages/page/im/pages/group/member/member-manage': {
      type?: '1' | '2' | '3' | '4' | '6' | '7'
      teamId?: string
      singleChoose?: string
    }
    'pages/page/im/pages/group/member/index': { teamId: string }
    /**
     * `type` "2" adds people to the team `teamId`; otherwise a new team is created. `from` "forward": the new team
     * receives the forwarded messages.
     */
    'pages/page/im/pages/group/create/index': {
      type?: '1' | '2'
      teamId?: string
      joinMode?: string
      from?: 'forward'
    }
    'pages/page/im/pages/group/create/userSelected': object
    'pages/page/im/pages/group/set/group-manage': { id: string; joinMode: string }
    'pages/page/im/pages/group/set/group-info-edit': { id: string; name?: string }
    'pages/page/im/pages/group/set/correlation-project': { teamId: string }
    'pages/page/im/pages/group/set/group-notice': { teamId: string }
    /** With an `id` it edits this notice; otherwise it writes a new one. */
    'pages/page/im/pages/group/set/group-notice-add': { teamId: string; id?: string; content?: string }
    'pages/page/im/pages/addressbook/IMSearchPage': object
    'pages/page/im/pages/addressbook/IMaddressList': object
    'pages/page/im/pages/addressbook/IMGroupList': object
    /** `type` "1": the people of the chain-store brand; "2": those of the providers. */
    'pages/page/im/pages/addressbook/IMQingChuanList': { type: '1' | '2' }
    'pages/page/im/pages/addressbook/IMSubsetList': object
    'pages/page/im/pages/addressbook/SelectSubsetList': object
    'pages/page/im/pages/addressbook/addSearchPerson': { friendGroupId: string }
    'pages/page/im/pages/history/index': { sessionId: string }
    'pages/page/im/pages/history/sendUserChoose': object
    'pages/page/im/pages/history/fileList': { sessionId: string }
    'pages/page/im/pages/history/pictureChoose': { sessionId: string }
    /** `from` "home": the content was shared by another app. The chat `sessionId` isn't offered as a receiver. */
    'pages/page/im/pages/chat/forwardMessage': { from?: string; sessionId?: string }
    'pages/page/im/pages/chat/forwardSearchPage': object
    /** The people who want to join a team. `applyUserIds` are the accounts of those who may decide. */
    'pages/page/im/pages/group/set/applyWithJoinGroup': { teamId: string; applyUserIds?: string[] }
  }
  interface ChannelMessages {
    /** To a person's card: what the opening page knows about him. */
    jsonString: Partial<Staff>
    /** To the settings of a chat: the other person. */
    handlP2PObjectInfo: Staff | undefined
    /** The members to choose from, and the answer with the chosen ones. */
    getUsersDataFromSuper: Staff[]
    chooseUsers: Staff[]
    /** To the page that chooses people: those who are always included. */
    sendDefaultSeleteUser: Staff[]
    /** To the page that reviews the chosen people, and back from it. */
    sendSeletedUserToChild: Person[]
    updateUserList: Person[]
    /** To the search of a chat's history: the members of the team. */
    chatMembersInfo: Staff[]
    /** To the page that filters the history by senders, and back from it. */
    rejectFromHistoryIndex: { members: Staff[]; chosen: string[] }
    queryHistoryUsers: { users: Staff[] }
    /** The messages to forward: one by one (`type` 1 or none), or merged into one record (2). */
    forwardMessageDatas: { messages: Message[]; type?: 1 | 2 }
    /** To the page that shows a merged record: its card. */
    getForwardMsgInfos: Cards['forwardMsg']
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A team was created to forward messages to it. */
    forwardNewCrateChat: { conversationId: string; name: string; type: '2'; id: string }
    /** The receivers of the messages that the forwarding page holds. */
    forwardTo: Receiver[]
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The ids of approved invitations whose persons aren't in the team yet. */
    imApproved: string[]
    /** The request ids of new teams and invitations that got no answer. */
    imSent: Record<string, { id: string; time: number }>
  }
}
