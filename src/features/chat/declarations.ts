import type { UniversalCard } from '@/api/records/card'
import type { Mention } from '@/lib/im/message'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/im/pages/chat/index': {
      /** The conversation's id. */
      sessionId: string
      title?: string
      /** The order that the chat is about. A tap sends it. */
      orderCode?: string
      /** The chat opens at this message, given by its server id and time. */
      messageId?: string
      msgSendTime?: string
    }
    /** Plays a video from a server or from this phone. */
    'pages/page/im/pages/chat/video-play': { videoUrl: string }
    /** The orders that can be sent into a chat: in the team `tid` (`queryType` "2"), or to somebody ("1"). */
    'pages/page/im/pages/chat/serviceList': { tid: string; queryType: string; projectNo: string }
  }
  interface ChannelMessages {
    /** Sent to the page with a card's full text: the card, or other data of the same shape. */
    acceptUniversalMsg: UniversalCard
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The recently used emoji, the newest first. */
    RECENLYEMOJI: string[]
  }
}

/**
 * Events from other pages to the chat that is open below them. The chat's own components communicate through its
 * `Room`.
 */
declare module '@/platform/events' {
  interface AppEvents {
    /** Scroll to this message, by its server id. */
    on_find_target_message: string
    /** The members that the user has chosen to mention. */
    handleAitMember: Mention[]
    /** false: end the selection of several messages, since the action is done. */
    multipleMsg: boolean
    /** Scroll to the newest message: the user has just sent something from another page. */
    onScrollBottom: void
    /** The user himself is leaving or dissolving this team, so the chat needn't tell him. '' if that failed. */
    leavesTeam: string
    /** The newest name and picture of a person. */
    updateUserInfo: { accountId: string; name: string; avatar: string }
  }
}
