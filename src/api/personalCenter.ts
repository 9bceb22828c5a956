import { endpoint } from './endpoint'
import type {
  AppraisalCounts,
  AppraisalQuery,
  AppraisalRow,
  EngineerScores,
  ProviderScores,
  RatedEngineer,
} from './records/appraisal'
import type {
  AuditResult,
  Circle,
  CollectedCourse,
  ContentItem,
  Followed,
  OwnComment,
  OwnPost,
} from './records/content'
import type { Rows } from './records/page'
import type { Person } from './records/account'
import type { LearnedCourse, LearnedExam, Learner, RecordQuery } from './records/learning'
import type { ServiceHistory } from './records/person'
import type { NewPassword } from './records/settings'
import * as personalCenterKeys from './registry/personalCenter'

/** Points rules (rewards and deductions) */
export const getIntegralRules = /* @__PURE__ */ endpoint(
  'POST',
  personalCenterKeys.getIntegralRules,
  'status',
)
/** Weekly points reports of the provider */
export const getReportList = /* @__PURE__ */ endpoint('POST', personalCenterKeys.getReportList, 'status')
/** Points records, by page */
export const getIntegralList = /* @__PURE__ */ endpoint('POST', personalCenterKeys.getIntegralList, 'status')
/** Rewards and deductions of one weekly report */
export const getRankList = /* @__PURE__ */ endpoint('GET', personalCenterKeys.getRankList, 'status')
/** Detail of one weekly report */
export const getIntegralDetail = /* @__PURE__ */ endpoint(
  'GET',
  personalCenterKeys.getIntegralDetail,
  'status',
)
/** Deduction behaviours of one weekly report */
export const getDeduction = /* @__PURE__ */ endpoint('GET', personalCenterKeys.getDeduction, 'status')
/** The user's person record (profile fields, certificates, the sole-proprietorship answer) */
export const getzrPersonalInfo = /* @__PURE__ */ endpoint<Person | null>(
  'GET',
  personalCenterKeys.getzrPersonalInfo,
  'status',
)
/** Send a code for a password reset */
export const personalsendcode = /* @__PURE__ */ endpoint<unknown, object>(
  'POST',
  personalCenterKeys.personalsendcode,
  'status',
)
/** Reset the password with that code */
export const personalResetPsd = /* @__PURE__ */ endpoint<unknown, NewPassword & { verificationCode: string }>(
  'POST',
  personalCenterKeys.personalResetPsd,
  'status',
)
/** Change the avatar (an attachment code) */
export const updateEngineerAvatar = /* @__PURE__ */ endpoint<unknown, { avatar: string }>(
  'GET',
  personalCenterKeys.updateEngineerAvatar,
  'code',
)
/** Change the company */
export const updateEngineerCompany = /* @__PURE__ */ endpoint<unknown, { company: string }>(
  'GET',
  personalCenterKeys.updateEngineerCompany,
  'code',
)
/** Change the birthday */
export const updateEngineerBirthday = /* @__PURE__ */ endpoint<unknown, { birthday: string }>(
  'GET',
  personalCenterKeys.updateEngineerBirthday,
  'code',
)
/** Change the certificate files (attachment codes joined by commas) */
export const updateEngineerCertFile = /* @__PURE__ */ endpoint(
  'GET',
  personalCenterKeys.updateEngineerCertFile,
  'code',
)
/** The engineer's service history with the app */
export const engineerServiceProcess = /* @__PURE__ */ endpoint<ServiceHistory | null, object>(
  'POST',
  personalCenterKeys.engineerServiceProcess,
  'status',
)
/** The user's points total */
export const getPointsCount = /* @__PURE__ */ endpoint<number>(
  'GET',
  personalCenterKeys.getPointsCount,
  'status',
)
/** Learning records of the user's team, by page */
export const getTeamLearnPage = /* @__PURE__ */ endpoint<
  { list: Learner[]; total: number },
  { pageNum: number; pageSize: number; keyword: string }
>('POST', personalCenterKeys.getTeamLearnPage, 'code')
/** Available amount, tax and amount after tax */
export const getAmount = /* @__PURE__ */ endpoint('GET', personalCenterKeys.getAmount, 'status')
/** Withdrawal rule (the withdrawal days) */
export const withdrawRule = /* @__PURE__ */ endpoint('GET', personalCenterKeys.withdrawRule, 'status')
/** Wallet records, by page */
export const getAmountRecord = /* @__PURE__ */ endpoint('POST', personalCenterKeys.getAmountRecord, 'status')
/** One withdrawal */
export const amountRecordWithdrawDetail = /* @__PURE__ */ endpoint(
  'GET',
  personalCenterKeys.amountRecordWithdrawDetail,
  'status',
)
/** Bind a bank card */
export const bindBank = /* @__PURE__ */ endpoint('POST', personalCenterKeys.bindBank, 'status')
/** Wallet and bank-card detail */
export const walletDetail = /* @__PURE__ */ endpoint('POST', personalCenterKeys.walletDetail, 'status')
/** Withdraw the available amount; `status` 995 asks for a new signature first, with the signing address in `data` */
export const withdraw = /* @__PURE__ */ endpoint('POST', personalCenterKeys.withdraw, 'status')
/** The provider's appraisal scores by dimension (bar chart) */
export const supplierBarData = /* @__PURE__ */ endpoint<ProviderScores>(
  'POST',
  personalCenterKeys.supplierBarData,
  'status',
)
/** The provider's appraisal radar */
export const supplierRadorData = /* @__PURE__ */ endpoint(
  'POST',
  personalCenterKeys.supplierRadorData,
  'status',
)
/** An engineer's appraisal radar */
export const engineerRadorData = /* @__PURE__ */ endpoint<EngineerScores, { engineerId: string }>(
  'POST',
  personalCenterKeys.engineerRadorData,
  'status',
)
/** The provider's appraisal counts (good rate, good, middle, bad) */
export const supplierAppraiseCount = /* @__PURE__ */ endpoint<
  AppraisalCounts,
  Pick<AppraisalQuery, 'appraiseInfoType' | 'contentType'>
>('POST', personalCenterKeys.supplierAppraiseCount, 'status')
/** Appraisals of the provider, by page */
export const supplierAppraisePage = /* @__PURE__ */ endpoint<
  { list: AppraisalRow[]; total: number },
  AppraisalQuery
>('POST', personalCenterKeys.supplierAppraisePage, 'status')
/** An engineer's appraisal counts */
export const engineerAppraiseCount = /* @__PURE__ */ endpoint<
  AppraisalCounts,
  Pick<AppraisalQuery, 'appraiseInfoType' | 'contentType' | 'engineerId'>
>('POST', personalCenterKeys.engineerAppraiseCount, 'status')
/** Appraisals of an engineer, by page */
export const engineerAppraisePage = /* @__PURE__ */ endpoint<
  { list: AppraisalRow[]; total: number },
  AppraisalQuery
>('POST', personalCenterKeys.engineerAppraisePage, 'status')
/** Appraisal statistics per engineer, by page */
export const asEngineerList = /* @__PURE__ */ endpoint<
  { list: RatedEngineer[]; total: number },
  { pageNo: number; pageSize: number; total?: number }
>('POST', personalCenterKeys.asEngineerList, 'status')
/** Rights of a grade level (engineer or provider) */
export const equityList = /* @__PURE__ */ endpoint('GET', personalCenterKeys.equityList, 'status')
/** Points detail of the grade centre, by page */
export const equityDetailList = /* @__PURE__ */ endpoint(
  'POST',
  personalCenterKeys.equityDetailList,
  'status',
)
/** Rules of the grade points */
export const equityRulesList = /* @__PURE__ */ endpoint('GET', personalCenterKeys.equityRulesList, 'status')
/** Quality grades of a provider for a period */
export const getSupplierQualityGrade = /* @__PURE__ */ endpoint(
  'POST',
  personalCenterKeys.getSupplierQualityGrade,
  'code',
)
/** Authors the user follows */
export const getMyKeepPage = /* @__PURE__ */ endpoint<
  Rows<Followed>,
  { pageNum: number; pageSize: number; keyword: string }
>('POST', personalCenterKeys.getMyKeepPage, 'code')
/** The user's comments */
export const getMyComment = /* @__PURE__ */ endpoint<
  Rows<OwnComment>,
  { pageNum: number; pageSize: number; keyword: string; searchType: string }
>('POST', personalCenterKeys.getMyComment, 'code')
/** The user's favourites */
export const getMyCollection = /* @__PURE__ */ endpoint<
  Rows<ContentItem | CollectedCourse>,
  { pageNum: number; pageSize: number; keyword: string; searchType: string }
>('POST', personalCenterKeys.getMyCollection, 'code')
/** The user's courses */
export const getMyCoursePage = /* @__PURE__ */ endpoint<Rows<LearnedCourse>, RecordQuery>(
  'POST',
  personalCenterKeys.getMyCoursePage,
  'code',
)
/** The user's exams */
export const getMyExamPage = /* @__PURE__ */ endpoint<Rows<LearnedExam>, RecordQuery>(
  'POST',
  personalCenterKeys.getMyExamPage,
  'code',
)
/** The user's course scores */
export const getCourseGradePage = /* @__PURE__ */ endpoint(
  'POST',
  personalCenterKeys.getCourseGradePage,
  'code',
)
/** The user's circles */
export const getMyCirclePage = /* @__PURE__ */ endpoint<
  Rows<Circle>,
  { pageNum: number; pageSize: number; keyword: string }
>('POST', personalCenterKeys.getMyCirclePage, 'code')
/** Leave a circle */
export const outCircle = /* @__PURE__ */ endpoint<unknown, { circleNo: string }>(
  'GET',
  personalCenterKeys.outCircle,
  'code',
)
/** The user's posts */
export const getMyRelease = /* @__PURE__ */ endpoint<
  Rows<OwnPost>,
  { pageNum: number; pageSize: number; keyword: string; searchType: string }
>('POST', personalCenterKeys.getMyRelease, 'code')
/** Audit result of one post */
export const getWikiAuditResult = /* @__PURE__ */ endpoint<
  AuditResult,
  { informationNo: string; searchType: string; replyId: number | string }
>('POST', personalCenterKeys.getWikiAuditResult, 'code')
/** Take a post down */
export const wikiUpOrOut = /* @__PURE__ */ endpoint<unknown, { informationNo: string; type: 0 | 1 }>(
  'GET',
  personalCenterKeys.wikiUpOrOut,
  'code',
)
/** Delete a question or an answer */
export const delQuestionOrReply = /* @__PURE__ */ endpoint<
  unknown,
  { informationNo: string; replyId: string }
>('GET', personalCenterKeys.delQuestionOrReply, 'code')
/** State of the engineer's deposit */
export const getDepositStatus = /* @__PURE__ */ endpoint('GET', personalCenterKeys.getDepositStatus, 'code')
/** Deposit detail (payment voucher, audit opinion) */
export const getDepositDetail = /* @__PURE__ */ endpoint('GET', personalCenterKeys.getDepositDetail, 'code')
/** Hand in the payment vouchers */
export const submitDeposit = /* @__PURE__ */ endpoint('POST', personalCenterKeys.submitDeposit, 'code')
/** Hand them in again, when a voucher was handed in before */
export const resubmitDeposit = /* @__PURE__ */ endpoint('POST', personalCenterKeys.resubmitDeposit, 'code')
/** Apply for the deposit refund */
export const applyDepositRefund = /* @__PURE__ */ endpoint('POST', personalCenterKeys.applyRefund, 'code')
/** Deposit records */
export const getDepositRecords = /* @__PURE__ */ endpoint('GET', personalCenterKeys.getDepositRecords, 'code')
