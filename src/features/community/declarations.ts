import type { BrowseItem, Channel, WikiBanner } from '@/api/records/community'
import type { Circle, ContentItem } from '@/api/records/content'

/** What the community's first page showed last, and to whom. */
export interface LastVisit {
  owner: string
  channels: Channel[]
  hot: BrowseItem[]
  circles: Circle[]
  posts: ContentItem[]
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** `salonId` opens that salon at once. */
    'pages/page/ecologicalCommunity/circleMain': { circleNo: string; salonId?: string }
    /** `authorType`: the author's `userType`. */
    'pages/page/ecologicalCommunity/personalHomepage': { id: string; userAccount: string; authorType: string }
    /** `type` "1": those that the user belongs to. */
    'pages/page/ecologicalCommunity/moreCircleList': { type?: string }
    /** Within one circle, or in all of the community. `type`: the tab that it begins with. */
    'pages/page/ecologicalCommunity/commonSearch': { circleNo?: string; keyword?: string; type?: string }
  }
}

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
    communityVisit: LastVisit
    /** The posters of each place, as they were last. */
    communityBanners: Record<string, WikiBanner[]>
  }
}
