/** Posts of users for each other, and their comments, likes and favourites. */

/** The kinds of content. */
export const CONTENT = { article: '0', question: '1', film: '2', course: '3', dataPackage: '5' } as const
export type ContentKind = (typeof CONTENT)[keyof typeof CONTENT]

/** The states of an article, film or data package. Only a data package can be new, which means not submitted yet. */
export const POSTED = { new: '0', review: '1', published: '2', down: '3', failed: '4' } as const
export type PostedState = (typeof POSTED)[keyof typeof POSTED]
/** The states of questions and answers. */
export const ASKED = { failed: '0', published: '1', review: '2' } as const
export type AskedState = (typeof ASKED)[keyof typeof ASKED]

/** A picture or file in a post or comment, stored as JSON. */
export interface ContentFile {
  attachCode: string
  downloadUrl: string
  attachName: string
}

export interface Author {
  id: string
  userAccount: string
  name: string
  /** "1" for the maker's own people; what follows them has a "-" before the `id`. */
  userType: string
  /** The code of his picture. */
  avatar: string
  /** "1": the reader follows him. */
  isFollow: '0' | '1'
}

/** A post (article, question, film or data package) as all lists show it. */
export interface ContentItem {
  informationType: ContentKind
  /** Its number, also a data package's. */
  informationNo: string
  acticleTitle: string
  /** The text of a question, a film's address, or the beginning of an article. */
  informationText: string
  /** Addresses of its pictures, joined by ";"; a film's by ",". */
  informationImg: string
  /** A film's covers: the JSON text of a list of `ContentFile`. */
  videoCover: string
  /** Seconds. */
  duration: number
  firstCategoryId: string
  authorList: Author[]
  /** The first one's name. */
  author: string
  /** Where it belongs; who reads it must be a member of the first. */
  circleList: { circleNo: string; circleName: string }[]
  acticleState: PostedState
  createTime: string
  readdingNumberStr: string
  /** A question's answers. */
  commentNumber: number
  zanNumber: number
  collectNumber: number
  /** "1": by the reader. */
  isZan: '0' | '1'
  isCollect: '0' | '1'
  /** A question's newest answer. */
  replyContent: string

  // A data package says the same under its own names.
  packageNo?: string
  title?: string
  attachmentType?: string
  attachmentName?: string
  commentNum?: number
  zanNum?: number
  collectionNum?: number
  auditStatus?: PostedState
}

/** A post as its own page shows it. */
export interface ContentDetail extends ContentItem {
  /** HTML; a question's and a film's text is plain. */
  content: string
  /** Its pictures and what else belongs to a post: the JSON text of a list of `ContentFile`. */
  problemCode: string
  /** False: only members of its circle read it, and all but its head is missing. */
  readable: boolean
  /** Bytes of a data package. */
  size?: number
}

export interface Comment {
  replyId: string
  replyContent: string
  replyTime: string
  /** The JSON text of a list of `ContentFile`. */
  problemCode: string
  author: Author
  /** The person it answers, if not the author of the comment above it. */
  replyTo: string
  /** Answers to it, the oldest first. */
  replyList: Comment[]
  /** Only its author sees it yet. */
  inReview?: boolean
}

export interface NewComment {
  /** On what; a course goes by its `courseReleaseId`. */
  informationNo: string
  replyContent: string
  problemCode: string
  /** The comment that it answers. */
  replyId?: string
}

export interface Category {
  categoryId: string
  categoryName: string
}

export interface Circle {
  circleNo: string
  circleName: string
  /** The code of its picture. */
  circleImg: string
  circleDesc: string
  categoryId: string
  userTotal: number
  /** "1": the reader belongs to it. */
  isJoin: '0' | '1'
}

/** An author whom the reader follows. */
export interface Followed extends Author {
  activeDays: number
  /** Points. */
  integral: number
  personnelDescription: string
}

/** An article or a film to be posted. */
export interface NewPost {
  informationType: '0' | '2'
  acticleTitle: string
  informationText: string
  firstCategoryId: string
  circleNo: string
  /** Its pictures: the JSON text of a list of `ContentFile`. */
  problemCode: string
  /** A film's address, its covers and length. */
  videoUrl?: string
  videoCover?: string
  duration?: number
}

export type NewQuestion = Pick<
  NewPost,
  'acticleTitle' | 'informationText' | 'firstCategoryId' | 'circleNo' | 'problemCode'
>

/** A new data package; several files are packed into one. */
export interface NewPackage {
  title: string
  remark: string
  firstCategoryId: string
  circleNo: string
  /** The JSON text of a list of `ContentFile`. */
  attachList: string
}

/** A user's own post, with the state of its review. */
export interface OwnPost extends ContentItem {
  questionAudit?: AskedState
  /** Of an answer, which goes by its `replyId`. */
  auditState?: AskedState
  replyId?: string
}

/** A user's own post as he submitted it. */
export interface AuditResult {
  acticleTitle: string
  informationText: string
  informationImg: string
  problemCode: string
  replyContent: string
  acticleState?: PostedState
  questionAudit?: AskedState
  auditState?: AskedState
  /** Why it was refused. */
  auditReason?: string
}

/** A user's own comment, with the post that it belongs to. */
export interface OwnComment {
  replyId: string
  replyContent: string
  replyTime: string
  /** The number of answers. */
  replyNum: number
  /** The number of what it stands below. */
  informationNo: string
  acticleTitle: string
  /** Addresses joined by ",". */
  informationImg: string
  videoCover: string
  courseName: string
  courseReleaseId: string
  informationText: string
  attachmentType: string
  attachmentName: string
}

export interface CollectedCourse {
  courseId: string
  courseReleaseId: string
  isPac: string
  courseName: string
  /** The code of its cover. */
  courseImg: string
  /** Holds "1" for a special topic, "2" for a new one. */
  courseLevel: string
  authorList: Author[]
}
