/** Whether the service agreement with the payroll partner has to be signed again. */
export interface Signing {
  needReSign: boolean
  /** The partner's page where that is done; it opens once. */
  signUrl: string
}

/** The amount that can be withdrawn, and its tax, in yuan and formatted. */
export interface Amounts {
  availableAmount: string | number
  tax: string | number
  afterTaxAmount?: string | number
}

/** The states of a withdrawal: on its way, arrived, or back in the wallet. */
export const WITHDRAWAL = { underway: 1, paid: 2, failed: 3 } as const
export type WithdrawalState = (typeof WITHDRAWAL)[keyof typeof WITHDRAWAL]

/** The kinds of wallet record, for its filter. */
export const AMOUNT = { withdrawal: 1, income: 2, change: 3, deduction: 4, insurance: 5, penalty: 6 } as const
export type AmountKind = (typeof AMOUNT)[keyof typeof AMOUNT]

/** A wallet record: one change of an engineer's balance. */
interface AmountChange {
  /** "提现" of a withdrawal. */
  specificTypeName: string
  createTime: string
  /** Why a withdrawal failed. */
  reason: string
  /** With its sign. */
  amountStr: string
  /** What the change is about: an order with its site, or the reason of a deduction. */
  remark?: string
}

export interface AmountRecord extends AmountChange {
  recordId: string
  /** Of a withdrawal only. */
  withdrawState?: WithdrawalState
  withdrawStateName?: string
  remark: string
  /** "yyyy-MM-dd": from this day on it can be withdrawn; nothing where it can be already. */
  freeFrom?: string
}

export interface AmountQuery {
  pageNo: number
  pageSize: number
  /** Part of a service order's number. */
  taskNo?: string
  /** The kinds, with "," between them; empty for all. */
  amountSearchType?: string
  /** Days, "yyyy-MM-dd"; both count whole. */
  searchTimeStart?: string
  searchTimeEnd?: string
}

export interface Withdrawal {
  withdrawAmount: string | number
  withdrawState: WithdrawalState
  withdrawStateName: string
  withdrawTime: string
  tax: string | number
  afterTaxAmount?: string | number
  /** The amounts that the withdrawal paid out. */
  details?: AmountChange[]
}

/** The bank card for withdrawals. */
export interface BankCard {
  bank: string
  bankCardNo: string
}

// ---- The deposit ----

export const DEPOSIT = { none: 1, inReview: 2, rejected: 3, paid: 4, refunding: 5, refunded: 6 } as const
export type DepositState = (typeof DEPOSIT)[keyof typeof DEPOSIT]

/** The maker's bank account for the deposit. */
interface Payee {
  payee?: string
  bankName?: string
  bankAccount?: string
}

export interface Deposit extends Payee {
  amount?: number | string
  /** File codes with "," between them. */
  payVoucherCode?: string
  rejectReason?: string
  paidDate?: string
  refundApplyTime?: string
  refundExpectDate?: string
}

export interface DepositRecord {
  /** "1" paid in; all others: paid back. */
  recordType: string
  /** "1" in review, "2" accepted, "3" rejected; of a refund "4" in review, "5" paid back. */
  recordStatus: string
  amount: number
  submitTime: string
  finishTime: string
  voucherCode: string
  rejectReason: string
}

// ---- A provider's points ----

export interface WeeklyReport {
  id: string
  reportNum: number
  /** Milliseconds. */
  startTime: number
  endTime: number
  changePoint: number
  accumulatePoint: number
}

interface PointsRecord {
  /** The subject of the record. */
  bizRelationName: string
  changePoint: number
  actionName: string
  relationNumber: string
  creationTime: number
  relatedPerson: string
}

export interface PointsQuery {
  current: number
  pageSize: number
  integralModificationStartTime: number
  integralModificationEndTime: number
  supplierId: string
}

export interface PointsPage {
  accumulatePoint: number
  total: number
  supplierIntegralRecordMobileDTOS: PointsRecord[]
}

type WeeklyChange = Pick<PointsRecord, 'actionName' | 'changePoint'>

export interface WeeklyDetail {
  branchName: string
  changePoint: number
  integralPoint: number
  rewardIntegral: number
  deductionIntegral: number
  recordDetailMap: { reward: WeeklyChange[]; deduction: WeeklyChange[] }
}

export interface WeeklyRanks {
  reward: { serviceName: string; reward: number; integral: number }[]
  deduction: { serviceName: string; deductiuon: number; integral: number }[]
}

export interface PointsRule {
  actionName: string
  actionDesc: string
}

// ---- Grades ----

/** A benefit of a grade. */
export interface Right {
  equityName: string
  select: boolean
}

/** "0" all points that count for the grade, "1" those that can be spent. */
export type GradePointsKind = '0' | '1'

export interface GradePointsQuery {
  supplierId: string
  integralType: GradePointsKind
  /** Days, "yyyy-MM-dd"; empty without a period. */
  startTime: string
  endTime: string
  current: number
  pageSize: number
}

export interface GradePoint {
  integralScene: string
  integralCondition: string
  integralScore: number
  operateUser: string
  orderCode?: string
  /** Of the points that count. */
  creationTime?: string
  /** Of those that can be used. */
  time?: string
}

export interface GradeRule {
  integralScene: string
  integralCondition: string
  /** "奖励"; all others take points away. */
  integralOperateName: string
  score: number
  integralDescription: string
}
