import type { BusinessCategory, TaskType } from './order'
import type { Rows } from './page'
import type { ListedOrder } from './workOrder'

/** What the lists of a provider's orders are asked for. */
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

/** A row of those lists. */
export interface ServiceOrderItem extends ListedOrder {
  businessCategoryCode: BusinessCategory
  /** The state as the lists name it: never the detail's number. */
  orderQueryState: number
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
  /** What a 途匠 gets, and what was added to it since. */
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

/** An order that whoever comes first can take. */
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
