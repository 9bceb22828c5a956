import type { ContentItem } from '@/api/records/content'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has joined a circle, or left it. */
    circleJoined: { circleNo: string; isJoin: '0' | '1' }
    /** The user follows somebody, or no longer. */
    authorFollowed: { id: string; isFollow: '0' | '1' }
    /** The user has liked, kept or commented on a post, or taken that back. */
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
