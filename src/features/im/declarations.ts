import type { Cards } from '@/api/records/card'
import type { ConversationGroup, DeletedMessage, ImAccount, Message, Profile } from '@/api/records/im'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has logged in to the chat service (true) or out of it (false). */
    imLogin: boolean
    onReceiveMessages: Message[]
    onReceiveMessagesModified: Message[]
    onMessageDeletedNotifications: DeletedMessage[]
    onClearHistoryNotifications: { conversationId: string }[]
    /** One of the user's own messages, each time its `sendingState` changes. */
    onSendMessage: Message
    /** The user has recalled a message. */
    updateModifyMessage: Message
    /** An incoming call or an invitation to a meeting. */
    callInvited: Cards['initiateCallMsg']
    /** A message was added to the group "稍后处理" (`dealWithLater`). */
    updateDealWithLaterList: void
    /** Asks the open chat of this conversation to send the card of an order. */
    customEvent: { orderCode: string; sessionId: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Whether the user has agreed to the chat's privacy summary. */
    QXIMPrivacyKey: boolean
    /** The chat account, in the encrypted storage. */
    imInfo: ImAccount
    /**
     * A setting on the server for users who are also logged in on a computer. 1: the phone then shows no notices of its
     * own.
     */
    multiNotice: number
    /** 2: the user is logged in on his computer. */
    loginClientChangedStatus: number
    IM_LOCAL_USER_DATA: Record<string, Profile>
  }
}

/** A group of conversations, with the id of the chat service's own group if there is one. */
export type Group = ConversationGroup

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/im/pages/groupManage/myGroup': {
      /** The conversation to add to a group. */
      sessionId?: string
    }
  }
  interface ChannelMessages {
    /** The draft of a chat, from the list that opens it. */
    sessionLocalExtension: string
  }
}
