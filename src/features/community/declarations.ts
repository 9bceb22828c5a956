import type { BrowseItem, Channel } from '@/api/records/community'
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

declare module '@/platform/storage' {
  interface StoredValues {
    communityVisit: LastVisit
  }
}
