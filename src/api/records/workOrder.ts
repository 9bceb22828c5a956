import type { OrderState, WorkState, DisposeState } from './states'
import type { InsuredPerson } from './attendance'
import type { BriefingFile, BusinessCategory, OrderFacts, OrderTag, TaskType } from './order'
import type { Rows } from './page'
import type { TrainingRecord } from './sop'

export interface WorkOrderQuery {
  /** From 1. */
  current: number
  pageSize: number
  keyword?: string
  /** 0 stands for every open one, 330 for those whose exit check is open; none: all. */
  disposeStateList?: number[]
  taskTypeList?: string[]
  firstBizIds?: number[]
  bizRelationIdList?: (string | number)[]
  /** Overdue by less (0) or more (1) than five days. */
  prescription?: '' | 0 | 1
  sorter?: 'asc' | 'desc'
  operatorId?: string
  attendId?: string
}

/** The fields that all lists of orders show. */
export interface ListedOrder {
  orderCode: string
  taskType: TaskType
  projectName: string
  /** The site. */
  dotName: string
  networkName: string
  /** Province, city and district in one; the lists' cards show it before the address. */
  areaName: string
  address: string
  confirmVisitTime: number | null
  /** 1: "勿进场，等通知". */
  payLockFlag: number
  chainParkFlag: string
  projectTags: string[]
  productLogisticsState: string
  urgencyLevel: string
  overFlag: boolean
  orderTaskNameList: string[]
  /** Child projects only. */
  hopeDay?: number
  expectStartTime?: string
  expectEndTime?: string
  projectManager?: string
  amount?: number
  flowOrderStateName?: string
}

/** A row of the work-order lists. */
export interface WorkOrderItem extends ListedOrder {
  id: string
  workOrderCode: string
  businessCategory: BusinessCategory
  taskName: string
  workDes: string
  disposeState: DisposeState
  workOrderStateName: string
  /** When the work has to be done. */
  actualVisitTime: number | null
  actualCompleteTime: number | null
}

export type WorkOrderRows = Rows<WorkOrderItem>

/** A work order: one engineer's part of a service order, with all that he has to know for his visit. */
export interface WorkOrderDetail extends OrderFacts {
  id: string
  workOrderCode: string
  orderCode: string
  /** The executor. */
  operatorId: string
  /** "1": the site must not be entered yet. */
  payLockFlag?: string
  taskType: TaskType
  orderTasks: { taskName: string }[]
  taskSubcategory: string
  parentOrderType: string
  parentOrderCode: string
  workStatus: WorkState
  workOrderState: WorkState
  workOrderStateName: string
  /** The service order's state. */
  wtpOrderState: OrderState
  /** 0: the user doesn't belong to the team. */
  isTeamMember?: 0 | 1
  /** 1: the user has signed in. */
  isSign: 0 | 1
  /** The user has signed out again. */
  isSignOut: boolean
  /** Others have ended the user's day at the site, and its log is missing. */
  logDue?: boolean
  firstSignInTime: number | null
  /** Evidence can't be changed any more. */
  sopFinish: boolean
  /** The completion quality check was asked for. */
  qualityInspection: boolean
  /** 1: the exit check is due after completion. */
  exitQualityInspectionFlag: 0 | 1
  templateTaskList: { completeStatus: boolean }[]

  networkNo: string
  networkName: string
  demandNetworkNameJoint: string
  demandNetworkNo: string
  demandNo: string
  customeName: string
  projectCode: string
  projectName: string
  secondBizName: string
  businessSceneCode: string

  contact: string
  contactTel: string
  address: string
  /** Province, city, district. */
  area: string[]
  /** Longitude and latitude of the site. */
  gpsX: number | null
  gpsY: number | null
  gpsAddress: string
  /** `openState` "1": signing in needs to be within `signInRange` kilometres. */
  signInConfigRes: { openState: '0' | '1'; signInRange: number } | null

  /** 1: work at height. */
  ascentState: 0 | 1
  ascentHeightName: string
  /** Names the gear: "安全帽", "安全绳", "反光背心". */
  safeFactor: string
  /** JSON text: {`title`, `text`}, the text in HTML. */
  importantExplain: string
  sopFile: (BriefingFile & { trainingRecordInfo: TrainingRecord }) | null
  isMustPolicy: boolean
  policyList: InsuredPerson[]
  tags: OrderTag[]

  projectManagerName: string
  projectManagerPhone: string
  /** The account to chat with. */
  projectManagerDomainName: string
  projectManagerList: { contact: string; contactName: string }[]
  mainTechnicalManagerName: string
  mainTechnicalManagerPhone: string
  /** The account to write to him. */
  mainTechnicalManagerDomainName: string
  orderCreateUser: string
  orderCreateUserTel: string
  orderCreateUserDomainName: string
  dutyAccount: string
  /** Where temporary engineers join. */
  inviteUrl: string

  needVisitTime: number | null
  confirmVisitTime: number | null
  /** When the work has to be done. */
  actualVisitTime: number | null
  needCompletionTime: number | null
  appointment: boolean
  payableState: boolean
  /** Parcel numbers stand between two "#". */
  orderDes: string
  acceptanceTime: string
  /** Read marks of the lists of materials and deliveries. */
  materialItem: boolean
  logistic: boolean
  priceMode: string
  /** What it brings an engineer who works alone, as on the service order; missing for others. */
  frameworkPriceStatus?: number
  totalEstimatedPrice?: number
  supplierPrice?: number
  dispatchCost?: number
  individualTotalPrice?: number
  individualChangeAmount?: number
}

/** An assistant of the executor. */
export interface TeamMember {
  id: string
  attendId: string
  attendName: string
  /** 1 temporary, else an assistant. */
  isTemporary: 0 | 1
  attendIdCard: string
  attendPhone: string
}

interface Skills {
  /** 3: can't be chosen. 2: his provider is reminded of him. */
  isRecommend?: number
  certificationAuthList?: { name: string; checkRes: boolean }[]
  experienceList?: { sceneName: string; schemeName: string; experienceNum: number }[]
}

/** Somebody who can be chosen as an assistant. */
export interface AssistantChoice extends Skills {
  id: string
  name: string
  phone: string
  isTemporary: 0 | 1
}

/** The executor of a work order, or somebody who can be chosen as one. */
export interface Operator extends Skills {
  operatorId: string
  operatiorName: string
  operatiorPhone: string
  operatiorIdCard: string
  avatar?: string
}

/** An assistant, or somebody who can be chosen as one, as the provider sees him. */
export interface Assistant extends Skills {
  attendId: string
  attendName: string
  attendPhone: string
  attendIdCard: string
  /** A temporary engineer. */
  isTemp?: boolean
}

/** The provider's assignment of people and tasks to a work order. */
export interface Dispatch {
  orderCode: string
  /** The service order's record; on a change the work order's. */
  id: string
  workDes: string
  /** When it has to be done. */
  actualVisitTime: number
  /** The visit that the customer agreed to. */
  needVisitTime: number | null
  /** On a change: as it was. */
  workStatus?: string
  operatorId: string
  operatiorName: string
  /** The first of those who help. */
  attendId: string
  attendName: string
  attendList: Assistant[]
}

/** Another open work order of the same service order. */
export interface OtherWorkOrder {
  workOrderCode: string
  operationName: string
}
