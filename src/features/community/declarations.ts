import type { BrowseItem, Channel } from '@/api/records/community'
import type { Circle, ContentItem } from '@/api/records/content'

/** What the community's first page showed at the last visit, and to whom. The next visit begins with it. */
export interface LastVisit {
  owner: string
  channels: Channel[]
  hot: BrowseItem[]
  circles: Circle[]
  posts: ContentItem[]
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** With a `salonId` this salon opens at once. */
    'pages/page/ecologicalCommunity/circleMain': { circleNo: string; salonId?: string }
    /** The page of an author. `authorType` is his `userType`. */
    'pages/page/ecologicalCommunity/personalHomepage': { id: string; userAccount: string; authorType: string }
    /** `type` "1": the user's own circles. */
    'pages/page/ecologicalCommunity/moreCircleList': { type?: string }
    /** Searches one circle, or the whole community. `type` is the tab that is selected first. */
    'pages/page/ecologicalCommunity/commonSearch': { circleNo?: string; keyword?: string; type?: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    communityVisit: LastVisit
  }
}
