import type { Cards } from '@/api/records/card'
import type { Staff } from '@/api/records/contact'
import type { Message } from '@/api/records/im'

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
    /** `type` "6" picks whom to mention in a team, "7" whom to call. */
    'pages/page/im/pages/group/member/member-manage': { type: '6' | '7'; teamId?: string }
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
    /** What is to be forwarded: one by one (1, or without a `type`), or as one record (2). */
    forwardMessageDatas: { messages: Message[]; type?: 1 | 2 }
    /** From there to its search. */
    createForwardMessage: { messages: Message[]; type: 1 | 2 }
    /** To the viewer of a merged record: its card. */
    getForwardMsgInfos: Cards['forwardMsg']
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A team was made to forward something to. */
    forwardNewCrateChat: { conversationId: string; name: string; type: '2'; id: string }
  }
}
