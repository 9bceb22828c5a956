/** Materials of a project: collections for a site, transfers, and stock-takes. */
import type { ScannedProduct } from './product'

/** The kinds of material task. */
export const MATERIAL_TASK = { collect: 1, receive: 2, send: 3, count: 4 } as const
export type MaterialTaskType = (typeof MATERIAL_TASK)[keyof typeof MATERIAL_TASK]

/** The states of a task; each belongs to one kind. */
export const MATERIAL = {
  toCollect: 1,
  collected: 2,
  toApprove: 3,
  approved: 4,
  rejected: 5,
  toSend: 6,
  sent: 7,
  toReceive: 8,
  received: 9,
  toCount: 10,
  toAudit: 11,
  counted: 12,
  toCountAgain: 13,
} as const
export type MaterialState = (typeof MATERIAL)[keyof typeof MATERIAL]

/** A task in the lists. Which fields it has depends on its kind. */
export interface MaterialTask {
  taskType: MaterialTaskType
  state: MaterialState
  /** The collection, transfer or stock-take. */
  dataId: string
  /** Raised; where something is on its way here, dispatched. */
  taskTime: string
  /** The order's code. */
  taskNo?: string
  demandNetworkName?: string
  collectionCount?: number
  collectionUser?: string
  auditTime?: string
  outDemandNetworkName?: string
  inDemandNetworkName?: string
  allocationReason?: string
  outTime?: string
  signTime?: string
  projectName?: string
  inventoryRltCount?: number
  inventoryProductCount?: number
  lastTime?: string
  feedbackTime?: string
  rejectReason?: string
}

/** A warehouse in its manager's list. */
export interface WarehouseSummary {
  warehouseId: string
  warehouseName: string
  projectName: string
  entryCount: number
  outBoundCount: number
  lastCount: number
  waitTaskCount: number
  /** 1: closed. */
  isClose: 0 | 1
}

/** A collection that waits for the manager of its warehouse. */
export interface CollectionToApprove {
  collectionId: string
  warehouseName: string
  projectName: string
  taskNo: string
  demandNetworkName: string
  collectionCount: number
  collectionUser: string
  createTime: string
}

/** The query of all lists. Days are "2027-01-05", the last one included. */
export interface AskedMaterials {
  keyword: string
  engineerId: string
  pageNum: number
  pageSize: number
  createTimeStart?: string
  createTimeEnd?: string
}
export interface AskedTasks extends AskedMaterials {
  /** 1: only what waits for the user. */
  waitProcessFlag: 0 | 1
  isWarehouseManager: boolean
  taskTypeList?: number[]
  stateList?: number[]
}
export interface AskedWarehouses extends AskedMaterials {
  stateList: number[]
  /** "0": only those where something waits. */
  isAll: '0' | '1'
}
export interface AskedWarehouseTasks extends AskedMaterials {
  warehouseId: string
  createTime: string
  stateList: number[]
  isAll: 0 | '1'
}

/** The states of a collection; any other is shown as "待处理". */
export const AUDIT = { open: 0, waiting: 1, rejected: 2, passed: 3 } as const
export type AuditState = (typeof AUDIT)[keyof typeof AUDIT]

/** A product model of a collection. */
export interface CollectedProduct {
  materialNo: string
  productName: string
  productModel: string
  thisCount: number
  canCollectionCount: number
  /** Of one device, not of a model. */
  productSerialNum?: string
  /** The code of its photo. */
  fileId?: string
}

export interface ProductGroup {
  productName: string
  productCount: number
  modelList: Omit<CollectedProduct, 'thisCount' | 'productSerialNum' | 'fileId'>[]
}

/** A device that was scanned for a collection. */
export interface CollectedDevice extends ScannedProduct {
  materialNo: string
}

/** The project manager, whom to contact about a document. */
interface Asked {
  /** His account. */
  projectManager: string
  projectManagerNotes: string
}

export interface MaterialCollection extends Asked {
  auditState: AuditState
  projectName: string
  demandNetworkName: string
  networkNo: string
  taskNo: string
  /** Empty where the products are taken at the site itself. */
  warehouseName: string
  managerMode: string
  address: string
  userName: string
  phone: string
  userAccount: string
  rejectRemark: string
  /** When it was last submitted, in milliseconds; 0 for never. */
  submitTime: number
  detailList: CollectedProduct[]
}

export interface SubmittedCollection {
  collectionId: string
  engineerId: string
  detailList: CollectedProduct[]
  /** The devices among them once more. */
  scanList?: CollectedProduct[]
}

export interface CollectionVerdict {
  collectionId: string
  /** 1: passed. */
  approvalResult: 0 | 1
  rejectRemark?: string
}

export interface MaterialTransfer extends Asked {
  /** The place of who asks. */
  demandNetworkName: string
  /** Where the products come from. */
  outDemandNetworkName: string
  receiveContract: string
  receivePhone: string
  receiveAddress: string
  reason: string
  detailList: { productName: string; productModel: string; count: number }[]
  /** 0 and 2: to be done. */
  taskState: number
  /** Remark and photos are those of who asks. */
  outRemark: string
  fileList: { fileId: string }[]
  logisticType: number
  logisticTypeName: string
  logisticNumber: string
  outTime: string
  signFile: string
}

interface SubmittedEnd {
  allocationId: string
  remark: string
  /** Codes. */
  fileList: string[]
}
export interface Dispatched extends SubmittedEnd {
  isOut: 1
  logisticType: number
  logisticNumber: string
  outTime: string
}
export interface Received extends SubmittedEnd {
  isOut: 0
  signFile: string
}

/** The states of a stock-take; "rejected" has to be counted once more. */
export const STOCK_TAKE = { toCount: 2, toAudit: 3, rejected: 4, accepted: 5 } as const
export type StockTakeState = (typeof STOCK_TAKE)[keyof typeof STOCK_TAKE]

export interface StockTakeProduct {
  id: string
  productName: string
  productModel: string
  expectedCount: number
  /** Null until somebody has counted. */
  remainingCount: number | null
  /** No more than ever came there. */
  canCollectionCount: number
}

export interface StockTake {
  inventoryName: string
  createUser: string
  lastTime: string
  feedbackState: StockTakeState
  /** When it was last handed in, in milliseconds; 0 for never. */
  feedbackTime: number
  rejectReason: string
  remark: string
  fileIdList: string[]
  detailList: { demandNetworkName: string; detailList: StockTakeProduct[] }[]
}

export interface StockTakeFeedback {
  feedbackId: string
  detailList: { detailId: string; remainingCount: number }[]
  remark: string
  fileList: string[]
}
