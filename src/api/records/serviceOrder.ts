import type { OrderState, ListedState, WorkState } from './states'
import type { BriefingFile, BusinessCategory, OrderFacts, OrderTag, TaskType } from './order'
import type { Rows } from './page'
import type { TrainingRecord } from './sop'
import type { Assistant, ListedOrder } from './workOrder'

/** The filters of the lists of service orders. */
export interface ServiceOrderQuery {
  /** From 1. */
  current: number
  pageSize: number
  keyword?: string
  roleCode?: string
  supplierId?: string
  /** 10 product, 20 project, 30 sales; none: all. */
  firstBusCodeList?: number[]
  /** States as the lists name them, some of which stand for several; none: all. */
  orderQueryStateList?: (number | string)[]
  taskTypeList?: string[]
  bizRelationIdList?: (number | string)[]
  /** Overdue by less (0) or more (1) than five days. */
  orderLimitation?: number | string
  /** By when they were sent out. */
  sorter?: 'asc' | 'desc'
  [more: string]: unknown
}

/** A row of the lists of service orders. */
export interface ServiceOrderItem extends ListedOrder {
  businessCategoryCode: BusinessCategory
  /** The state as the lists name it: never the detail's number. */
  orderQueryState: ListedState
  orderStatusName: string
  networkNo: string
  needVisitTime: number | null
  needCompletionTime: number | null
  actualCompletionTime: number | null
  /** Child projects: above 50, it is being worked. */
  flowOrderState?: number
  /** "10" a total price, "20" one by a framework contract. Not everybody is told of prices. */
  priceMode?: string
  /** 0 estimated, 1 as the provider reported it, else final. */
  frameworkPriceStatus?: number
  totalEstimatedPrice?: number
  supplierPrice?: number
  dispatchCost?: number
  /** The pay of a 途匠, and later additions. */
  individualTotalPrice?: number
  individualChangeAmount?: number
}

export type ServiceOrderRows = Rows<ServiceOrderItem>

export interface PoolQuery {
  /** From 1. */
  pageNum: number
  pageSize: number
  /** "0" what suits best, "1" the highest price, "2" the earliest end, "3" the latest; empty: the newest. */
  sort: string
  /** Districts; none: everywhere. */
  areaIdList: string[]
}

/** An order of the grab pool, which the first provider to accept it gets. */
export interface PoolItem {
  /** The order's code. */
  taskNo: string
  businessCategoryCode: BusinessCategory
  taskType: TaskType
  projectName: string
  address: string
  /** "1": the user hasn't looked at it yet. */
  isNew: string
  /** "1": nobody else sees it during its first ten minutes. */
  isExclusive: string
  /** Since when it can be had, and the server's time: both "yyyy-MM-dd hh:mm:ss". */
  createTime: string
  nowTime: string
  arriveTimeRequire: string
  finishTimeRequire: string
  priceMode: string
  individualPrice: number
  orderTaskNameList: string[]
}

/** A work order, in its service order's record. Times are texts. */
export interface DispatchedWork {
  id: string
  workOrderCode: string
  orderCode: string
  /** The provider's remark for the engineer. */
  workDes: string
  workStatus: WorkState
  workStatusName: string
  /** The executor. */
  operatorId: string
  operatiorName: string
  operatiorPhone: string
  operatiorIdCard: string
  /** The first assistant, and all of them. */
  attendId: string
  attendName: string
  attends: Assistant[]
  /** When it has to be done. */
  actualVisitTime: string
  actualCompleteTime?: string
  /** 1: somebody has signed in. */
  isSign: number
}

/**
 * A service order: a job that the maker gives to a provider. Its times are texts, "yyyy-MM-dd hh:mm:ss", unless said
 * otherwise.
 */
export interface ServiceOrderDetail extends OrderFacts {
  id: string
  orderCode: string
  /** As the detail numbers the states: never the lists' codes. */
  orderStatus: OrderState
  orderStatusName: string
  taskType: TaskType
  orderTaskList: { taskName: string }[]
  /** `serviceType` 20: the work quantities have to be reported. */
  orderServiceTypeVO: { taskName: string; serviceType: number } | null
  taskSubcategory: string
  parentOrderType: string
  parentOrderCode: string
  /** "120": a provider wrote it himself. */
  orderSource: string
  /** The author's name and account. */
  createdBy: string
  createDomainName: string
  orderCreateUser?: string
  orderCreateUserTel?: string
  orderCreateUserDomainName?: string
  /** 505 marks problems of a project. */
  bizRelationId: number | null
  biz: string
  firstBizId: string
  secondBizId: string
  supplierId: string

  projectCode: string
  projectName: string
  networkNo: string
  /** The site. */
  dotName: string
  demandNo: string
  demandNetworkNameJoint: string
  projectManagerName: string
  projectManagerPhone?: string
  projectManagerDomainName: string
  projectManagerList?: { contact: string; contactName: string }[]
  dutyAccount: string

  contact: string
  contactTel: string
  /** Province, city, district. */
  area: string[]
  address: string
  /** Longitude and latitude of the site. */
  gpsX: number | null
  gpsY: number | null

  needVisitTime: string
  confirmVisitTime: string
  actualVisitTime: string
  needCompletionTime: string
  actualCompletionTime: string
  firstSignInTime: string
  /** 1: a visit has been agreed. */
  appointment: number
  /** When the provider got it, in milliseconds. */
  toSupplierTime: number | null
  acceptanceTime: string

  /** Not everybody is told of prices. */
  priceMode?: string
  frameworkPriceStatus?: number
  totalEstimatedPrice?: number
  supplierPrice?: number
  dispatchCost?: number
  individualTotalPrice?: number
  individualChangeAmount?: number
  taxRate: string

  /** "1": the site must not be entered yet. */
  payLockFlag: string
  /** "1": the engineer comes at the required time, nobody appoints. */
  lockArriveTime: string
  templateIsSop: boolean
  /** Evidence can't be changed any more. */
  sopFinish: boolean
  /** 1: the exit check is due after completion. */
  exitQualityInspectionFlag?: 0 | 1
  qualityInspection: boolean
  /** Results have to be uploaded on a computer, and whether they are. */
  mobileServiceOutcomeRequired: boolean
  serviceOutcomeComplete: boolean
  payableState: boolean
  /** Names the gear: "安全帽", "安全绳", "反光背心". */
  safeFactor: string
  ascentHeightName: string
  sopFile: (BriefingFile & { trainingRecordInfo: TrainingRecord }) | null
  /** Hours that its engineers have worked. */
  workHour: number
  workOrderFinishedNum: number
  workOrderList: DispatchedWork[]

  /** Parcel numbers stand between two "#". */
  orderDes: string
  tags: OrderTag[]
  materialItem: boolean
  logistic: boolean
}

/** A line of the price calculation of an order from the pool. */
interface PriceLine {
  price: number
  expectNum: number
  /** Price times number, where it isn't said. */
  expectTotal?: number | null
}

/** An order's offer in the pool; accepting it sends the same record back. */
export interface PoolOffer {
  taskNo: string
  taskTypeName: string
  /** "08" has a total price, whatever else is said. */
  businessType: string
  pieceNum?: number | null
  /** "1": priced by a list of services, with a total ("1") or by a framework contract ("2"). */
  mustServiceProjectQuota?: string
  serviceProjectQuotaType?: string
  dispatchWtpListDTOS?: PriceLine[] | null
  dispatchWtpListGroups?: { dispatchWtpListDTOS: PriceLine[] }[] | null
  copyDispatchWtpListGroups?: { dispatchWtpListDTOS: PriceLine[] }[] | null
  /** The engineer's pay. */
  individualPrice?: number | string | null
  priceMode?: string
  taxRate?: string
  dispatchCost?: number | string
  arriveTimeRequire?: string | null
  finishTimeRequire?: string | null
  arriveTime?: string | null
  finishTime?: string | null
}

/** The provider's report at the end of the work. */
export interface OrderFeedback {
  orderCode: string
  id: string
  supplierQuoteNo?: string
  /** "yyyy-MM-dd hh:mm:ss", with or without leading zeros. */
  completionTime: string
  operateDes: string
  /** Why it is late; empty where it isn't. */
  reasonId: string
  timeOutExplain: string
}

/** Whether an order is reported too late. */
export interface FeedbackTimeout {
  isTimeOut: 0 | 1
  /** By how much, in words. */
  timeOut: string
  needCompletionTime: string
}

/** A reason to choose from; some have sub-reasons. */
export interface Reason {
  label: string
  value: string
  children?: Reason[]
}

/** A project for which a provider can create maintenance orders himself. */
export interface MaintainedProject {
  projectNo: string
  projectName: string
  networkList: MaintainedNetwork[] | null
}
export interface MaintainedNetwork {
  networkNo: string
  networkName: string
}

/** How a project is maintained. */
export interface MaintenancePlan {
  id: string
  sopId: string
}

/** A task of a plan, with its steps. */
export interface PlannedTask {
  id: string
  name: string
  implementType: {
    implementTypeId: string
    implementTypeName: string
    /** HTML. */
    implementExplain: string
    /** "0": not required. */
    feedbackRequiredFlag: '0' | '1'
  }[]
}

export interface NewMaintenance {
  operatorId: string
  taskDescription: string
  facilitatorId: string
  facilitatorName: string
  facilitatorManager: string
  facilitatorAccount: string
  facilitatorTel: string
  projectNo: string
  projectName: string
  networkNo: string
  networkName: string
  /** "yyyy-MM-dd hh:mm:ss" */
  arriveTimeRequire: string
  finishTimeRequire: string
  workOrder: {
    attendId: string
    attendName: string
    attendList: Assistant[]
    operatiorName: string
    operatorId: string
  }
  configId: string
  taskGrade: 1
  /** 1: work at height. */
  ascentState: number
  /** Names the gear, joined by ";". */
  safeFactor: string
}
