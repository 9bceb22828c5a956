import type { Author, ContentKind } from './content'

/** A request to award or withdraw points for an action. */
export interface PointsRequest {
  /**
   * "5" minutes of video, "6" minutes of reading, "8" a like or favourite, "18" a question, "19" a comment,
   * "20" sharing, "21" following, "22" a passed exam, "23" minutes of study, "24" the first login of the day.
   */
  operateType: '5' | '6' | '8' | '18' | '19' | '20' | '21' | '22' | '23' | '24'
  isAdd: '1' | '0'
  /** For the minutes: how many, above 0. */
  points?: number
  /** For sharing: the number and kind of what was shared. */
  labelNo?: string
  dataType?: string
}

/** A channel of the community tab, named and ordered by the server. */
export interface Channel {
  /** 1 what is recommended, 2 films, 3 courses, 4 circles. */
  channelPage: number
  channelName: string
  /** Where its banners stand. */
  putLocation: string
}

/** The target of a link: a kind of content, "circle", "salon", or "url" for a web page. */
export type LinkKind = ContentKind | 'circle' | 'salon' | 'url'

/** A banner with its link. */
export interface WikiBanner {
  adCode: string
  adName: string
  /** The code of its picture. */
  adImg: string
  linkType: LinkKind
  /** The number of what it leads to, or its address. */
  linkNo: string
}

/** An announcement for everybody, until he has read it. */
export type AdNotice = Omit<WikiBanner, 'adImg'>

/** An entry at the top of the community tab. */
export interface BrowseItem {
  informationNo: string
  informationType: ContentKind
  title: string
  readdingNumberStr: string
}

/** The states of a salon: to come, running, or over. */
export const SALON = { ahead: '0', running: '1', over: '2' } as const

/** An evening on which an expert talks about his work, live or as a film. */
export interface Salon {
  salonId: string
  title: string
  /** The code of its picture. */
  salonImg: string
  circleNo: string
  circleName: string
  speaker: Author
  /** "yyyy-MM-dd HH:mm:ss" */
  beginTime: string
  endTime: string
  address: string
  /** HTML; only in `getSalonById`. */
  content: string
  /** The recording; empty before there is one. */
  videoUrl: string
  state: (typeof SALON)[keyof typeof SALON]
  focusNum: number
  /** "1": the reader wants to be there. */
  isFocus: '0' | '1'
}

/** An author's profile. */
export interface AuthorPage extends Author {
  /** His role, or the maker's department. */
  roleName: string
  personnelDescription: string
  integral: number
  fansNum: number
  focusNum: number
  /** The number of posts by kind; courses are "3", answers "reply". */
  counts: Record<string, number>
}

/** An author's answer or comment, with the post that it belongs to. */
export interface AuthorComment {
  replyId: string
  replyContent: string
  replyTime: string
  informationNo: string
  informationType: ContentKind
  title: string
}

export interface Hobby {
  categoryId: string
  categoryName: string
  /** "1": chosen. */
  isChoose: '0' | '1'
}

/** The record of a search, for the statistics. */
export interface SearchRecord {
  actionUrl: string
  eventType: string
  eventName: string
  page: string
  element: string
  ext: string
}
