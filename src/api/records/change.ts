/** Changes of an order's price: applied for by the provider, or made by the maker. */

export interface NewAmountChange {
  /** 1 from the provider's administrator, 0 from an engineer. */
  applyType: 0 | 1
  /** Addresses of the pictures, joined by ",". */
  attachCodes: string
  /** Why, in the applicant's own words, and by its kind. */
  changeContent: string
  changeRemark: string
  /** The service order's code. */
  changeOrderNo: string
  /** More, or with a "-" less. */
  costMoney: string
  changeIncomeNo: string
  /** Only from who is told of amounts. */
  beforeChangeMoney?: number
  afterChangeMoney?: number
}

/** The provider's answer to an engineer's application, or to one that came back. */
export interface ChangeCheck extends Omit<NewAmountChange, 'applyType'> {
  changeNo: string
  /** 1 it goes to the maker, 0 it is void. */
  state: 0 | 1
  cancelReason?: string
}

/** The states of a change by the maker, on the provider's side: `supplierApproval`. */
export const APPROVAL = { open: 0, agreed: 1, audited: 2, toProve: 3, proved: 4 } as const
export type Approval = (typeof APPROVAL)[keyof typeof APPROVAL]

/** The amount in yuan from which on the provider has to prove the extra costs. */
export const PROVEN_FROM = 5000

/** The two lists: the maker's changes, and the provider's own applications. */
export const CHANGES = { given: 0, asked: 1 } as const

export interface ChangeQuery {
  queryType: 0 | 1
  searchType: 0
  columnName: 'changeState' | 'createTime'
  /** 1 ascending. */
  sequence?: 0 | 1
  pageNum: number
  pageSize: number
}

export interface ListedChange {
  changeIncomeNo: string
  projectName: string
  createTime: string
  /** More, or less than 0. */
  costMoney: number
  /** The amount that was first applied for; 0 when it is the same. */
  costOldMoney: number
  /** 1: the user has opened it. */
  readState: 0 | 1
  changeStateName: string
  /** "cancel": the maker has withdrawn it. */
  changeStage?: string
  supplierApproval?: Approval
}

interface ChangedOrder {
  changeOrderNo: string
  costMoney: number
}

/** The change for one site, or for one store that is a project of its own. */
interface ChangedSite {
  changeOrderNo: string
  changeContent: string
  costAmount: number
  /** Addresses of the proof, joined by ",". */
  attachCodes: string
  // Of the maker's changes:
  changeNo?: string
  facilitatorName?: string
  networkName?: string
  beforeChangeMoney?: number
  afterChangeMoney?: number
  totalChangeWarrantyAmount?: number
  totalChangeDeliveryAmount?: number
  changeOrderLists?: ChangedOrder[]
}

export interface AmountChange {
  changeIncomeNo: string
  projectName: string
  changeRemark: string
  costMoney: number
  /** "待审核", "审核中", "已通过", "已驳回", "已作废" */
  changeStateName: string
  networkLists: ChangedSite[] | null
  beforeChangeMoney?: number
  /** Why the maker has sent an application back, and which amount he would agree to. */
  returnReason: string
  confirmedAmount?: number
  // Of the maker's changes:
  changeStage?: string
  supplierApproval?: Approval
  /** "1": of a chain's stores. */
  chainParkFlag?: string
  reason?: string
  supplierBackFileList?: { fileId: string; url: string; fileName: string }[]
  projectManagerName?: string
  projectManagerTel?: string
}

/** A step in the history of an application. */
export interface ChangeStep {
  id: string
  createUserName: string
  createTime: number
  content: string
}
