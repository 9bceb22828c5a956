import type { Cards } from '@/api/records/card'
import type { ConversationGroup, DeletedMessage, ImAccount, Message, Profile } from '@/api/records/im'

declare module '@/platform/events' {
  interface AppEvents {
    /** The chat service knows the user (true), or doesn't (any more). */
    imLogin: boolean
    onReceiveMessages: Message[]
    onReceiveMessagesModified: Message[]
    onMessageDeletedNotifications: DeletedMessage[]
    onClearHistoryNotifications: { conversationId: string }[]
    /** One of the user's own messages, at each change of its `sendingState`. */
    onSendMessage: Message
    /** The user took a message back. */
    updateModifyMessage: Message
    /** Somebody calls the user, or invites him to a meeting, right now. */
    callInvited: Cards['initiateCallMsg']
    /** A message was put aside: see the group "dealWithLater". */
    updateDealWithLaterList: void
    /** The chat of this conversation, if it is the one that is open, sends the order's card. */
    customEvent: { orderCode: string; sessionId: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The answer to the chat's privacy summary. */
    QXIMPrivacyKey: boolean
    /** The chat account; among the secrets. */
    imInfo: ImAccount
    /** 1: the phone is notified also while the user's web client is logged in. */
    multiNotice: number
    /** 2: the web client is logged in. */
    loginClientChangedStatus: number
    IM_LOCAL_USER_DATA: Record<string, Profile>
  }
}

/** A conversation group with the service's group of the same name, where there is one. */
export type Group = ConversationGroup

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/im/pages/groupManage/myGroup': {
      /** The conversation that is to be put into a group. */
      sessionId?: string
    }
  }
  interface ChannelMessages {
    /** A chat's draft, from the list that opens it. */
    sessionLocalExtension: string
  }
}
