/** Asking the maker for another amount for a service order. */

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

export interface AmountChange {
  changeIncomeNo: string
  projectName: string
  changeRemark: string
  costMoney: number
  /** "待审核", "审核中", "已通过", "已驳回" */
  changeStateName: string
  networkLists:
    | { changeOrderNo: string; changeContent: string; costAmount: number; attachCodes: string }[]
    | null
  beforeChangeMoney?: number
  returnReason: string
}

/** What was done about an application. */
export interface ChangeStep {
  id: string
  createUserName: string
  createTime: number
  content: string
}
