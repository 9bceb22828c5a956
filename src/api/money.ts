import { endpoint } from './endpoint'
import { BASE_URL, EVENT_URL, MOBILE_URL, person_url } from './env'
import type { ProviderGrade, QualityItem } from './records/appraisal'
import type {
  AmountQuery,
  AmountRecord,
  Amounts,
  BankCard,
  Deposit,
  DepositRecord,
  DepositState,
  GradePoint,
  GradePointsQuery,
  GradeRule,
  PointsPage,
  PointsQuery,
  PointsRule,
  Right,
  Signing,
  WeeklyDetail,
  WeeklyRanks,
  WeeklyReport,
  Withdrawal,
} from './records/money'

/** Points rules (rewards and deductions) */
export const getIntegralRules = endpoint<{ reward: PointsRule[]; deduction: PointsRule[] }, object>(
  'POST',
  MOBILE_URL + '/basic-info/integral-rules',
  'status',
)
/** Weekly points reports of the provider */
export const getReportList = endpoint<WeeklyReport[], { supplierId: string }>(
  'POST',
  MOBILE_URL + '/basic-info/integra-weekly-report_list',
  'status',
)
/** Points records, by page */
export const getIntegralList = endpoint<PointsPage, PointsQuery>(
  'POST',
  MOBILE_URL + '/basic-info/querySupplierIntegralRecordList-mobile',
  'status',
)
/** Rewards and deductions of one weekly report */
export const getRankList = endpoint<WeeklyRanks, { id: string }>(
  'GET',
  MOBILE_URL + '/basic-info/supplier_integra-weekly-list',
  'status',
)
/** Detail of one weekly report */
export const getIntegralDetail = endpoint<WeeklyDetail, { id: string }>(
  'GET',
  MOBILE_URL + '/basic-info/integra-weekly-report_details',
  'status',
)
/** Deduction behaviours of one weekly report */
export const getDeduction = endpoint<PointsRule[], { id: string }>(
  'GET',
  MOBILE_URL + '/basic-info/deduction_behavior',
  'status',
)
/** Available amount, tax and amount after tax */
export const getAmount = endpoint<Amounts, object>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/wallet/availableAmount',
  'status',
)
/** Withdrawal rule (the withdrawal days) */
export const withdrawRule = endpoint<{ withdrawDays: number }, object>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/wallet/withdrawRule',
  'status',
)
/** Wallet records, by page */
export const getAmountRecord = endpoint<{ list: AmountRecord[]; total: number }, AmountQuery>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/wallet/amountRecordPage',
  'status',
)
/** One withdrawal */
export const amountRecordWithdrawDetail = endpoint<Withdrawal, { recordId: string }>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/wallet/amountRecordWithdrawDetail',
  'status',
)
/** Bind a bank card */
export const bindBank = endpoint<unknown, BankCard>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/wallet/bindBank',
  'status',
)
/** Wallet and bank-card detail */
export const walletDetail = endpoint<BankCard, object>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/wallet/detail',
  'status',
)
/** Withdraw the available amount; `status` 995 asks for a new signature first, with the signing address in `data` */
export const withdraw = endpoint<string | null, object>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/wallet/withdraw',
  'status',
)
/** Rights of a grade level (engineer or provider) */
export const equityList = endpoint<Right[], { equityType: '0' | '1'; levelId: number }>(
  'GET',
  EVENT_URL + '/supplier/equity-list',
  'status',
)
/** Points detail of the grade centre, by page */
export const equityDetailList = endpoint<{ list: GradePoint[]; total: number }, GradePointsQuery>(
  'POST',
  EVENT_URL + '/supplier/detail',
  'status',
)
/** Rules of the grade points */
export const equityRulesList = endpoint<GradeRule[], object>(
  'GET',
  EVENT_URL + '/supplier/getConfig',
  'status',
)
/** State of the engineer's deposit */
export const getDepositStatus = endpoint<{ status: DepositState }, object>(
  'GET',
  MOBILE_URL + '/engineer-deposit/status',
  'code',
)
/** Deposit detail (payment voucher, audit opinion) */
export const getDepositDetail = endpoint<Deposit, object>(
  'GET',
  MOBILE_URL + '/engineer-deposit/detail',
  'code',
)
/** Hand in the payment vouchers */
export const submitDeposit = endpoint<unknown, { payVoucherCode: string }>(
  'POST',
  MOBILE_URL + '/engineer-deposit/submit',
  'code',
)
/** Hand them in again, when a voucher was handed in before */
export const resubmitDeposit = endpoint<unknown, { payVoucherCode: string }>(
  'POST',
  MOBILE_URL + '/engineer-deposit/resubmit',
  'code',
)
/** Apply for the deposit refund */
export const applyDepositRefund = endpoint<unknown, object>(
  'POST',
  MOBILE_URL + '/engineer-deposit/apply-refund',
  'code',
)
/** Deposit records */
export const getDepositRecords = endpoint<DepositRecord[], object>(
  'GET',
  MOBILE_URL + '/engineer-deposit/records',
  'code',
)
/** Whether the payroll agreement must be signed again (and the signing address) */
export const checkNeedReSign = endpoint<Signing, object>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/wallet/checkNeedReSign',
  'status',
)
/** The same check in its once-only form */
export const checkOnceNeedReSign = endpoint<Signing, { checkOnce?: boolean }>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/wallet/checkOnceNeedReSign',
  'status',
)
/** Whether the sole-proprietorship (tax) pop-up is due */
export const checkInfo = endpoint<{ showSoleProprietorshipModal: boolean }, { userAccount: string }>(
  'POST',
  MOBILE_URL + '/sm-person/check-info',
  'status',
)
/** The user's answer to that pop-up */
export const updateIsSoleProprietorship = endpoint<
  unknown,
  { userAccount: string; isSoleProprietorship: boolean }
>('POST', MOBILE_URL + '/sm-person/update-isSoleProprietorship', 'status')
/** The provider's appraisal radar */
export const supplierRadorData = endpoint<ProviderGrade, object>(
  'POST',
  MOBILE_URL + '/satisfaction/supplierAppraiseRadar',
  'status',
)
/** Quality grades of a provider for a period */
export const getSupplierQualityGrade = endpoint<QualityItem[], { supplierId: string; time: string }>(
  'POST',
  person_url + '/getSupplierQualityGrade',
  'code',
)
