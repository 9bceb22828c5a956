import type { UniversalCard } from '@/api/records/card'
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
    /** A film of a server or of this phone. */
    'pages/page/im/pages/chat/video-play': { videoUrl: string }
    /** The orders that can be sent into a chat: in the team `tid` (`queryType` "2"), or to somebody ("1"). */
    'pages/page/im/pages/chat/serviceList': { tid: string; queryType: string; projectNo: string }
  }
  interface ChannelMessages {
    /** To the page with a card's whole text: the card, or anything of its shape. */
    acceptUniversalMsg: UniversalCard
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The emoji that were used last, the newest first. */
    RECENLYEMOJI: string[]
  }
}

/** What other pages tell the chat that is open below them. Its own parts talk among themselves. */
declare module '@/platform/events' {
  interface AppEvents {
    /** Go to this message, by its server id. */
    on_find_target_message: string
    /** Members to mention, chosen on the page of members. */
    handleAitMember: Mention[]
    /** false: whatever several messages were chosen for is done. */
    multipleMsg: boolean
    /** Show what was said last: the user has just sent something from another page. */
    onScrollBottom: void
    /** The user leaves or ends this team himself, so nobody has to tell him; '' when that failed. */
    leavesTeam: string
    /** Somebody's name or picture, read afresh. */
    updateUserInfo: { accountId: string; name: string; avatar: string }
  }
}
