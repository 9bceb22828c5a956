import type { ContentItem } from '@/api/records/content'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has joined or left a circle. */
    circleJoined: { circleNo: string; isJoin: '0' | '1' }
    /** The user has started or stopped following somebody. */
    authorFollowed: { id: string; isFollow: '0' | '1' }
    /** The user has liked, saved or commented on a post, or has undone that. */
    postTouched: Pick<
      ContentItem,
      'informationNo' | 'isZan' | 'zanNumber' | 'isCollect' | 'collectNumber' | 'commentNumber'
    >
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** "XEagree": the community's terms were accepted on this phone. */
    XEprivacy: string
  }
}
