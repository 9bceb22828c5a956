import type { Cards } from '@/api/records/card'
import type { Staff } from '@/api/records/contact'
import type { Message } from '@/api/records/im'
import type { Person } from './chosen'
import type { Receiver } from './forward'

declare module '@/platform/pages' {
  interface PageQueries {
    /** Anybody's card, by one of his accounts. */
    'pages/page/im/pages/addressbook/IMPersonalData': {
      projectManagerDomainName?: string
      orderCode?: string
      /** From where: "1" a team, "2" a chat with him. */
      pageJumpType?: string
    }
    'pages/page/im/pages/addressbook/dutyDeskInfo': { consultAccount: string; from?: string }
    /** `onlySelf` "1": the chat with oneself. */
    'pages/page/im/pages/chat/p2p-set': { id: string; sessionId: string; onlySelf?: string }
    'pages/page/im/pages/group/set/index': { id: string; sessionId: string }
    /**
     * `type` "1" removes members of a team, "2" hands it over, "3" and "4" make and unmake managers, "6" picks whom to
     * mention, "7" whom to call.
     */
    'pages/page/im/pages/group/member/member-manage': {
      type?: '1' | '2' | '3' | '4' | '6' | '7'
      teamId?: string
      singleChoose?: string
    }
    'pages/page/im/pages/group/member/index': { teamId: string }
    /** `type` "2" adds people to `teamId`, else they are a new team; `from` "forward": to forward something to. */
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
    /** With an `id` that notice is written anew. */
    'pages/page/im/pages/group/set/group-notice-add': { teamId: string; id?: string; content?: string }
    'pages/page/im/pages/addressbook/IMSearchPage': object
    'pages/page/im/pages/addressbook/IMaddressList': object
    'pages/page/im/pages/addressbook/IMGroupList': object
    /** `type` "1" the chain-store brand, "2" the providers. */
    'pages/page/im/pages/addressbook/IMQingChuanList': { type: '1' | '2' }
    'pages/page/im/pages/addressbook/IMSubsetList': object
    'pages/page/im/pages/addressbook/SelectSubsetList': object
    'pages/page/im/pages/addressbook/addSearchPerson': { friendGroupId: string }
    'pages/page/im/pages/history/index': { sessionId: string }
    'pages/page/im/pages/history/sendUserChoose': object
    'pages/page/im/pages/history/fileList': { sessionId: string }
    'pages/page/im/pages/history/pictureChoose': { sessionId: string }
    /** `from` "home": another app shared it. `sessionId` isn't offered. */
    'pages/page/im/pages/chat/forwardMessage': { from?: string; sessionId?: string }
    'pages/page/im/pages/chat/forwardSearchPage': object
    /** Who wants to join a team; `applyUserIds` are those who may decide. */
    'pages/page/im/pages/group/set/applyWithJoinGroup': { teamId: string; applyUserIds?: string[] }
  }
  interface ChannelMessages {
    /** Whose card it is: what is known of him. */
    jsonString: Partial<Staff>
    /** To the settings of a chat: with whom it is. */
    handlP2PObjectInfo: Staff | undefined
    /** The members among whom to choose; and those who were chosen. */
    getUsersDataFromSuper: Staff[]
    chooseUsers: Staff[]
    /** To the page that picks people: who takes part in any case. */
    sendDefaultSeleteUser: Staff[]
    /** To the page that reviews who was chosen, and back from it. */
    sendSeletedUserToChild: Person[]
    updateUserList: Person[]
    /** To the search of a team's history: its members. */
    chatMembersInfo: Staff[]
    /** From there to those whose messages are wanted, and back. */
    rejectFromHistoryIndex: { members: Staff[]; chosen: string[] }
    queryHistoryUsers: { users: Staff[] }
    /** What is to be forwarded: one by one (1, or without a `type`), or as one record (2). */
    forwardMessageDatas: { messages: Message[]; type?: 1 | 2 }
    /** To the viewer of a merged record: its card. */
    getForwardMsgInfos: Cards['forwardMsg']
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A team was made to forward something to. */
    forwardNewCrateChat: { conversationId: string; name: string; type: '2'; id: string }
    /** To whom the messages go that the page of forwarding holds. */
    forwardTo: Receiver[]
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Invitations that the user approved, until their people are in the team. */
    imApproved: string[]
    /** Under which ids teams and invitations went out whose answers haven't come. */
    imSent: Record<string, { id: string; time: number }>
  }
}
