/** What the maker publishes to the people of given roles. */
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

/** Published notices have this state. */
export const PUBLISHED = 20

/** Whose notices are meant: those published to a role. */
export interface NoticeScope {
  publishStatus: typeof PUBLISHED
  roleId: string
}
