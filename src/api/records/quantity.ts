/** The quantities of work done for an order, by service. */

export interface QuantityRow {
  id: string
  /** The service; lists without groups call it `name`. */
  thirdLevel: string
  name: string
  brand: string | null
  standard: string | null
  unit: string | null
  estimatedAmount: number
  actualAmount: string | number | null
  /** Told to administrators and to who works alone. */
  unitPrice?: string | number | null
  taxRate: string | null
  /** The maker's note. */
  qvxNote: string | null
  /** The provider's. */
  supplierNote: string | null
  /** The amount stands. */
  lockAmount: boolean
}

export interface QuantityGroup {
  projectSolutionName: string
  orderServiceTaskList: QuantityRow[]
}

export interface QuantityList {
  /** The business, and the kind of work, as "安装". */
  biz: string
  taskName: string
  /** The contract, as "框架型". */
  serviceTypeName: string
  /** The expected total cost. */
  serviceEstimatedAmount?: number
  /** No amount of the whole list can be changed. */
  isNewQuota: boolean
  orderServiceTaskGroupList: QuantityGroup[] | null
  /** The same rows in one list. */
  orderServiceTaskList: QuantityRow[] | null
}

export interface NewQuantity {
  id: string
  actualAmount: string
  supplierNote: string
  qvxNote: string
  unitPrice: string
}

/** An item of a site's quotation. */
interface QuotedItem {
  secondLevel: string
  thirdLevel: string
  brand: string
  specifications: string
  num: string | number
  unit: string
}

export interface QuotedSolution {
  projectSolutionName: string
  quoteItems: QuotedItem[]
}
