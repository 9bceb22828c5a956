/** Data that work orders and service orders share. Times are milliseconds since 1970, codes and ids are texts. */

import type { ExitCheckState } from './states'

/** The key of a service order. */
export interface OfOrder {
  orderCode: string
}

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

export const TASK_NAMES: Record<TaskType, string> = {
  [TASK.survey]: '勘测',
  [TASK.install]: '安装',
  [TASK.maintain]: '维护',
  [TASK.rectify]: '整改',
  [TASK.support]: '支持',
  [TASK.project]: '项目',
}
/** The kinds of work that need no insurance. */
export const UNINSURED: readonly string[] = [TASK_NAMES[TASK.rectify], TASK_NAMES[TASK.survey]]
/** The kinds of work for which a group photo shows the safety gear when somebody works at height. */
export const PHOTOGRAPHED: readonly string[] = [TASK.install, TASK.maintain, TASK.rectify].map(
  (type) => TASK_NAMES[type],
)

export interface TaskTypeName {
  taskType: TaskType
  taskTypeName: string
}

/** The business category of an order: `businessCategoryCode`, of settlements `firstBusCode`. */
export const BUSINESS = { product: 10, project: 20, sale: 30 } as const
export type BusinessCategory = (typeof BUSINESS)[keyof typeof BUSINESS]
/** Whether the category is a project. Page queries and some records hold it as a text. */
export const isOfProject = (category: unknown): boolean => Number(category) === BUSINESS.project

/** A requirement of an order, such as "保险类型" or "身份信息要求". */
export interface OrderTag {
  itemName: string
  items: { value: string }[]
  customValue?: string
}

/** A file or film to look at before the work starts. */
export interface BriefingFile {
  /** "0" video, "1" document, "2" picture. */
  attachType: '0' | '1' | '2'
  /** The file's code; for a video the address to play. */
  attachCode: string
  attachName: string
  /** The code of a video's cover picture. */
  videoCover: string
}

/** The optional entries of an order's pages. */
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

/** Data about an order from other modules, the same for work orders and service orders. */
export interface OrderFacts {
  /** Handed on to the pages of the steps. */
  sopVideoFeedback: string
  /** The state of the exit check. */
  exitQualityInspectionState: ExitCheckState | ''
  /** The engineer is exempt from it. */
  engineerIsNoCheck: boolean
  /** The work order whose end called for it. */
  leaveQualityTriggerOrder: string
  /** The material collection whose use is recorded. */
  collectionId: string
  /** "1": the provider has to quote. */
  mustSupplierQuote: string
  supplierQuoteNo: string
  /** "2": the site goes by the names of the sites that asked for the delivery. */
  deliveryType: string
  /** 2000 marks chain stores. */
  secondBusinessCategoryCode: number | null
  /** "1": a child project in place of a site. */
  chainParkFlag: string
  /** The team that is consulted about the order. */
  consultTid: string
  /** The list of services as a document, and whether it was opened. */
  quoteItemImgCode: string
  serviceItemRead: boolean
  /** The partner who wants his spare parts registered, and his kind of order. */
  lumengProject: boolean
  zkOrderType: string
}

/** The reason why an order was returned. */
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

/** A step of a parcel's tracking. */
export interface ParcelEvent {
  ftime?: string
  time?: string
  context: string
}

/** A question before the end of a work order, or before a service order's feedback. */
export interface CheckItem {
  /** Problem feedback, product registration, work quantities, acceptance data. */
  id: 'ITEM_PROBLEM' | 'ITEM_SCAN' | 'ITEM_WORK' | 'ITEM_CHECK'
  name: string
  required: boolean
  completed: boolean
  /** Takes the place of the screen's own words. */
  message: string
}

/** A phone call from an order's page, or the start of a check. */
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
  confirmVisitTime: number
  /** Further details. */
  description: string
  roleCode: string
}

/** A call to the customer without an appointment. */
export interface FailedAppointment {
  orderCode: string
  /** "无法确认上门时间-货不齐全" */
  problemType: string
  /** When to call again. */
  nextAppointmentTime: number | null
  problemDetails: string
}

/** A reminder of the weekly exam: shown when `isRemind` is true and `remindCode` is "2". */
export interface ExamReminder {
  isRemind: boolean
  remindCode: string
  releaseId: string
}

/** A document or picture that belongs to an order, or to a chain store's project. */
export interface OrderFile {
  id: string
  /** With its ending. */
  attacheName: string
  /** Where it is had; of a chain store's, its code. */
  attacheUrl: string
}

/** A problem with a project order's schedule, as an engineer reports it. */
export interface NewProjectProblem {
  orderCode: string
  projectCode: string
  /** "改日上门-天气原因", "延期完成-货不齐全", "用户取消" */
  problemType: string
  problemDetails: string
  /** The new visit, or the new end: "2027-01-05 09:30:00". */
  visitTime?: string
  /** 1: the customer agrees to another day. */
  consensusWithSupplier?: 0 | 1
  /** "1": the visit was overdue. */
  fromReservation?: '1'
}

export interface ProjectProblem {
  id: string
  problemType: string
  problemDetails: string
  visitTime: string
  /** 10 not yet decided, 20 accepted, 30 refused, 40 the order is void, 50 taken back. */
  effecrive: number
  /** Seconds or milliseconds. */
  creationTime: number
  createdBy: string
}
