/** The kinds of message that lead to a page: `scene`. */
export const SCENE = {
  siteTask: 95001,
  leave: 95002,
  missedClock: 95003,
  siteProblem: 95004,
  assessment: 95005,
  repair: 95006,
  complaint: 95007,
  bidding: 95008,
  weeklyExam: 95009,
  binding: 95010,
  /** The maker's change of a price; an application that waits for the provider; one's own application. */
  givenChange: 95011,
  changeToCheck: 95012,
  askedChange: 95013,
  exam: 95014,
  /** An engineer's work order, by what its page must know. */
  work: 95015,
  /** An order that waits for its provider's price. */
  quotation: 95016,
  /** The state of somebody's membership with a provider: his application, or the end of their work. */
  application: 95017,
  /** The result of checking a certificate that somebody has added. */
  certificate: 95018,
  /** A customer's rating of an engineer's work. */
  rating: 95019,
  /** A provider's order. */
  order: 95020,
  /** Leads where the phone's notice of the same words does, whose fields `extCode` has as JSON. */
  notice: 95021,
  /** The result of reviewing what somebody posted, by what its page must know. */
  review: 95022,
  /** The log of a day at an order from which somebody was taken off: what its page must know. */
  dayLog: 95023,
  /** A withdrawal that was paid or has failed; the deposit. */
  wallet: 95024,
  deposit: 95025,
} as const

/** A notice that the maker publishes to the people of certain roles. */
export interface Notice {
  id: number
  /** The title. */
  theme: string
  /** A time stamp in milliseconds. */
  publishTime: number
  /** How often it was read. */
  readNum: number
  /** Whether this user has read it. */
  isRead: boolean
}

export interface NoticeDetail {
  id: number
  theme: string
  publishTime: number
  readNum: number
  /** HTML. */
  content: string
  attachmentUrl?: NoticeAttachment[] | null
}

export interface NoticeAttachment {
  fileName: string
  /** The file itself. */
  url: string
  fileId?: string
  /** Where pictures are had in a chosen size: followed by `fileId` and a query. */
  thumbnailBaseUrl?: string
  /** The picture, where there is no `thumbnailBaseUrl`. */
  src?: string
}

/** The state of published notices. */
export const PUBLISHED = 20

/** A filter for notices: those published to a role. */
export interface NoticeScope {
  publishStatus: typeof PUBLISHED
  roleId: string
}

/** A message to one person, about something that happened. */
export interface AppMessage {
  id: string
  /** The kind of event: it decides which page a tap opens. */
  scene: number | string
  /** The key that this page needs: an order's code, a site's number; for some a whole query. */
  extCode?: string | null
  title: string
  content: string
  /** A time stamp in milliseconds. */
  sendTime: number
  /** "0" unread, "1" read. */
  readFlag: string | number
}

/** A kind of message in the filter, with its events. */
export interface MessageType {
  dataName: string
  dataValue: string
  children?: { dataValue?: string }[] | null
}

/** The extra data of a message about a changed cost. */
export interface CostChange {
  orderCode: string
  businessCategoryCode: string
  projectName?: string
  networkName?: string
  address?: string
  /** The project manager. */
  projectManage?: string
  projectManageTel?: string
  /** In yuan. */
  updatePreAmount?: number | string
  updateAftAmount?: number | string
  pmCostRemark?: string
  pmCostFile?: { suffixName?: string; downloadUrl: string; attachName: string }[] | null
  /** The quote as a picture. */
  file?: { url?: string } | null
}
