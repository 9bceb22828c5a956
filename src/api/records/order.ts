/** What work orders and service orders share. Times are milliseconds since 1970, codes and ids are texts. */

/** The kinds of work. */
export const TASK = {
  survey: '2100',
  install: '2200',
  maintain: '2300',
  rectify: '2400',
  support: '2500',
  project: '2700',
} as const
export type TaskType = (typeof TASK)[keyof typeof TASK]

export interface TaskTypeName {
  taskType: TaskType
  taskTypeName: string
}

/** 10 product, 20 project, 30 sales. */
export type BusinessCategory = 10 | 20 | 30

/** A requirement of an order, such as "保险类型" or "身份信息要求". */
export interface OrderTag {
  itemName: string
  items: { value: string }[]
  customValue?: string
}

/** What to know and watch before the work starts. */
export interface BriefingFile {
  /** "0" video, "1" document, "2" picture. */
  attachType: '0' | '1' | '2'
  /** The file's code; for a video the address to play. */
  attachCode: string
  attachName: string
  /** The code of a video's cover picture. */
  videoCover: string
}

/** Which extra entries an order's pages offer. */
export interface OrderMenu {
  MENU_ORDER_ATTACH?: boolean
  MENU_WORK?: boolean
  MENU_SCAN?: boolean
  MENU_PROJECT_CHANGE?: boolean
}

/** The first order of a project has to be accepted online. */
export interface OnlineAcceptance {
  shouldCheck: boolean
  projectManager: string
  projectManagerTelephone: string
  projectAssistant: string
  projectAssistantTelephone: string
}

/** Why an order came back. */
export interface ReturnReason {
  orderBackTime?: string
  orderBackDes?: string
  workOrderRejectTime?: string
  workOrderRejectDes?: string
}

export interface ProjectNotice {
  id: string
  content: string
}

/** A material of an order's quotation. */
export interface QuotaItem {
  thirdLevel: string
  brand: string
  specifications: string
  amount: string
  unit: string
  attachCode: string
}

/** Where a parcel has been. */
export interface ParcelEvent {
  ftime?: string
  time?: string
  context: string
}

/** A call placed from an order, or the start of a check. */
export interface CallLog {
  orderCode: string
  phoneType: string
  version: string
  feedbackFlag: boolean
  telFlag: boolean
}

export interface NewAppointment {
  orderCode: string
  /** The visit that was agreed. */
  confirmVisitTime?: number | string
  [more: string]: unknown
}

/** A reminder of the weekly exam: shown when `isRemind` is true and `remindCode` is "2". */
export interface ExamReminder {
  isRemind: boolean
  remindCode: string
  releaseId: string
}
