/** The daily log of a work order. Its form is defined by the server for each project and task type. */

export interface LogTemplate {
  /** JSON text of a list of `FormItem`; goes back unchanged with the log. */
  templateInfo?: string
}

export interface NewLog {
  workOrderCode: string
  /** JSON text: the items with their answers. */
  feedbackInfo: string
  /** JSON text: `uniqueValue` → answer. */
  feedbackInfoNew: string
  templateInfo?: string
  detailAddress: string
  simplifyAddress: string
  /** "10": the installation is reported finished. */
  workLogStatus: '0' | '10'
  /** The completion quality check is asked for with this log. */
  isTriggerOnlineQuality: boolean
}

/** The log of a chain store's task; `orderCode` is the task's number. */
export type NewParkLog = Omit<NewLog, 'workOrderCode' | 'workLogStatus' | 'isTriggerOnlineQuality'> & {
  orderCode: string
}

/** A row of the log lists. */
export interface LogItem {
  id: string
  /** As it is shown. */
  createTime: string
  /** The writer's account. */
  createUser: string
  createUserName: string
  /** Per cent. */
  workProgress: number
  simplifyAddress: string
}

export interface LogDetail extends LogItem {
  /** "1": the old layout, whose answers stand in `feedbackInfo`. */
  isHistory: '1' | '2'
  feedbackInfo: string
  feedbackInfoNew: string
  templateInfo: string
  workOrderCode: string
  orderCode: string
  detailAddress: string
}
