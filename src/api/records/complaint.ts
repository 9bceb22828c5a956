/** Complaints and suggestions to the maker's administrators, and how these handle them. */

/**
 * The kinds: "0" suggestion or problem, "1" complaint, "2" help and feedback, "3" feedback of those who take no
 * orders.
 */
export type ProblemType = '0' | '1' | '2' | '3'

export interface Keyword {
  id: string
  keywordName: string
}

export interface NewComplaint {
  /** Of a draft that is handed in. */
  id?: string
  /** Their ids joined by ";". */
  keywords?: string
  informationText: string
  /** The JSON text of a list of `ContentFile`. */
  problemCode: string
  notesName: string
  informationType: '1'
  createUser: string
  /** "0" keeps a draft, "1" hands it in. */
  acticleState: '0' | '1'
  problemType: ProblemType
}

/** A row of the list. */
export interface ComplaintRow {
  informationNo: string
  informationText: string
  createTime: string
  statusName: string
  /** "0" draft, "1" waiting, "2" in progress, "3" handed over, "4" finished. */
  acticleState: string
}

export interface ComplaintReply {
  notesName: string
  updateTime: string
  /** HTML */
  answerContent: string
  /** "1": `answerCode` is a picture's address. */
  replyVersion: string
  answerCode: string
}

export interface Complaint extends ComplaintRow {
  id: string
  problemType: ProblemType
  keywords: string
  submitTime: string
  problemCode: string
  replyDTOList: ComplaintReply[]
}

/** A step of the handling. */
export interface Handling {
  dateContent: string
  updateTime: string
}
