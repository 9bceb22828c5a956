import type { Message } from '@/api/records/im'
import type { Mention } from '@/lib/im/message'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/im/pages/chat/index': {
      /** The conversation's id. */
      sessionId: string
      title?: string
      /** The order that it is about, to be sent by a tap. */
      orderCode?: string
      /** Opens it at this message, by its server id and time. */
      messageId?: string
      msgSendTime?: string
    }
  }
}

/** What other pages tell the chat that is open below them, or hear of it. Its own parts talk among themselves. */
declare module '@/platform/events' {
  interface AppEvents {
    onScrollBottom: void
    /** Go to this message, by its server id. */
    on_find_target_message: string
    /** Members to mention, chosen on the page of members. */
    handleAitMember: Mention[]
    /** Choosing several messages begins or ends. */
    multipleMsg: boolean
    /** Somebody's name or picture, read afresh. */
    updateUserInfo: { accountId: string; name: string; avatar: string }
    /** One was chosen, or not any more. */
    updateMsgCheck: Message & { selected: boolean }
  }
}
