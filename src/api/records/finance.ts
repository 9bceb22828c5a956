/** A provider's settlements with the maker, their invoices, contracts, and the provider's figures. */
import type { BusinessCategory } from './order'

/** The steps of a settlement's workflow: `flowNode`. Before them the maker reviews it himself. */
export const NODE = { toInvoice: 's5', invoiceAudits: 's6', toPay: 's7', paid: 's8' } as const

/** How an invoice reaches the maker: as a file, or by courier. */
export const INVOICE = { electronic: 1, paper: 2 } as const
export type InvoiceKind = (typeof INVOICE)[keyof typeof INVOICE]

/** The fields of a settlement in lists. */
interface Settlement {
  settlementNo: string
  projectName: string
  /** The payer. */
  companyName: string
  secondBizName: string
  firstBusCode: BusinessCategory
  createTime: string
}

export interface SettlementRow extends Settlement {
  flowNode: string
  flowNodeName: string
  lastFlowNodeTime: string
  setAmount: number
}

/** A settlement that waits for the provider's invoice. */
export interface WaitingSettlement extends Settlement {
  /** 0: the maker sent its invoices back. */
  isRefuse?: 0 | 1
  refuseContent: string
  toDispatchInvoiceDate: string
  thisAmount: number
  /** The required sum of the invoices. */
  actualAmount: number
  /** As chosen last. */
  invoiceType?: InvoiceKind
  /** The rest comes only for one that was asked for by its number. */
  networkList?: { beforeRate: number; afterRate: number }[]
  orderDetails?: SettledOrder[]
  deductList?: Deduction[]
  deductTotalAmount?: number
  policyAmount?: number
  rewardTotalAmount?: number
  addressee?: string
  phone?: string
  provinceName?: string
  cityName?: string
  districtName?: string
  detailedAddress?: string
  /** The last submission, for a settlement that was returned. */
  invoiceList?: HandedInvoice[]
  trackingNumber?: string
  expressCompany?: string
}

export interface SettledOrder {
  projectName: string
  /** The service order's code. */
  taskNo: string
  networkName: string
  provinceName: string
  cityName: string
  districtName: string
  payStageName: string
  payableRate: string
  orderAmount: number
  changeAmount: number
  thisAmount: number
  /** In per cent. */
  afterRate: number
}

export interface Deduction {
  projectName: string
  taskNo: string
  deductType: string
  deductReason: string
  amount: number
}

export interface HandedInvoice {
  fileId: string
  fileName: string
  invoiceNo: string
  invoiceAmount: string
}

export interface SettlementDetail extends Settlement {
  flowNode: string
  flowNodeName: string
  /** The oldest first. */
  flowList: { flowNodeName: string; createTime: string }[]
  orderDetails: SettledOrder[]
  actualAmount: number
  /** What was deducted for its orders; absent where the server says it with the invoices only. */
  deductList?: Deduction[]
  deductTotalAmount?: number
  policyAmount: number
  rewardTotalAmount: number
  invoiceType?: InvoiceKind
  invoiceList: HandedInvoice[]
  trackingNumber: string
  expressCompany: string
}

/** The invoices for a project's settlement. */
export interface ProjectInvoice {
  settlementNo: string
  invoiceType: InvoiceKind
  submitDetails: { fileId: string; invoiceNo: string; invoiceAmount: string }[]
  expressCompany: string
  trackingNumber: string
  fileId: string
}

/** The invoices for several settlements of products or sales. */
export interface JointInvoice {
  invoiceLists: { amount: string; invoiceCode: string; fileId: string }[]
  settlementLists: string[]
}

/** The buyer's data that an invoice has to contain. */
export interface InvoiceTitle {
  gsmc: string
  nsrsbh: string
  gsdz: string
  gsdh: string
  khyh: string
  yhzh: string
}

export interface Contract {
  code: string
  name: string
  creationTime: number
  contractType: number
  /** 20 on the phone, 10 on paper. */
  signType: number
}

// ---- The provider's figures ----

export interface BoardQuery {
  /** "yyyy-MM", both included. */
  createTimeStart: string
  createTimeEnd: string
  facilitatorId: string
  facilitatorName: string
  createUser: string
}

/** The grouping of the figures: 1 by month, 2 by person. */
export type Grouping = 1 | 2

/** Amounts are in yuan. */
export interface Board {
  workOrderVOList: {
    /** "7月/2026" */
    dateTime: string
    operatorName: string
    doingNum: number
    doneNum: number
    dispatchCost: number
  }[]
  allAssignAmount: number
  executingAmount: number
  completedAmount: number
  settlementAmount: number
  settledAmount: number
  processDeductMoney: number
  exceptionDeductMoney: number
  complaintDeductionMoney: number
  policyMoney: number
  /** "96.5%"; empty where nothing was to be judged. */
  timelyAppointmentRate: string
  timelyVisitRate: string
  qualityPassRate: string
}

/** The tables that can be exported, by their codes. */
export const EXPORTS = {
  10: '服务单数据',
  20: '结算数据明细-执行中',
  30: '结算数据明细-结算中',
  40: '结算数据明细-已完工',
  50: '结算数据明细-已结算',
  60: '扣费明细-规范性处罚',
  70: '扣费明细-服务单异常处罚',
  80: '扣费明细-重大投诉处罚',
  90: '扣费明细-保险扣费',
} as const

export interface ExportedFile {
  createTime: string
  fileName: string
  fileUrl: string
}
