/** The deposit of engineers who work alone: they pay by bank transfer and upload vouchers, which the maker checks. */
import {
  applyDepositRefund,
  getDepositDetail,
  getDepositRecords,
  getDepositStatus,
  resubmitDeposit,
  submitDeposit,
} from '../../../src/api/money'
import { DEPOSIT, type DepositState } from '../../../src/api/records/money'
import { date } from '../../../src/lib/date'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { on, refuse, type Call } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { users } from '../../who'
import { holdsAccount } from '../accounts/security'
import { madeFile, storedFiles } from '../files'
import { tellOf } from '../notices/messages'
import { protectUploads, OWN } from '../people/safe'
import { ownerOf } from './wallet'

/**
 * Groups both maker steps at the end of the code under one heading.
 */
const step = makerSteps('钱包与积分')

const DUE = 2000
const PAYEE = {
  payee: '澜图服务科技（杭州）有限公司',
  bankName: '中国工商银行杭州滨江科技支行',
  bankAccount: '1202051809900086351',
}
const MOST_VOUCHERS = 3

interface Deposit {
  /** The user's id. */
  id: string
  state: DepositState
  /**
   * The time of the latest accepted payment. A refund doesn't clear it, so the detail still shows
   * a payment date afterwards.
   */
  paid?: number
  /**
   * Set only while a refund waits: `judgeDeposit` deletes it on either verdict, which also empties
   * both refund dates in the detail.
   */
  refundAsked?: number
}
const deposits = collection<Deposit>('deposits')

/** A payment or refund, with all its steps. */
interface Step {
  id: string
  userId: string
  refund: boolean
  /**
   * Missing while the step waits. `judgeDeposit` refuses a step that already has one, so no step
   * is judged twice.
   */
  outcome?: 'done' | 'refused'
  /**
   * File codes joined by commas. A refund starts with none and gets the code of its receipt once
   * it is accepted.
   */
  vouchers: string
  reason: string
  begun: number
  ended?: number
}
const steps = collection<Step>('depositSteps')

/** The states in which the maker has the money, or is checking the payment. */
const HELD: DepositState[] = [DEPOSIT.inReview, DEPOSIT.paid, DEPOSIT.refunding]
// A user without a record counts as `none` and isn't held back. The lookup uses `get` instead of
// `depositOf`, so that merely asking creates no record.
holdsAccount.push(({ id }) =>
  HELD.includes(deposits.get(id)?.state ?? DEPOSIT.none)
    ? `您的保证金${DUE}元还没有退回，请先在“我的”的“保证金”中申请退回`
    : undefined,
)

/**
 * Callers assign to the result and store nothing afterwards, so it has to be the stored record
 * itself, not a copy.
 */
const depositOf = (id: string) => deposits.get(id) ?? deposits.add({ id, state: DEPOSIT.none })
/**
 * Relies on steps standing in the order they were added. It is undefined for a user who has never
 * handed anything in.
 */
const lastStep = (userId: string) => steps.all().findLast((one) => one.userId === userId)

on(getDepositStatus, (call) => ({ status: depositOf(ownerOf(call)).state }))

/** The date after three working days, not counting today. */
function expected(from: number): number {
  // From a Thursday: Friday leaves 2, the weekend is passed over, Monday leaves 1 and Tuesday 0,
  // so Tuesday is the answer. Public holidays count as working days.
  let [time, left] = [from, 3]
  while (left) {
    time += DAY
    if (![0, 6].includes(new Date(time).getDay())) left -= 1
  }
  return time
}

const day = (time?: number) => (time ? date(time, 'yyyy-MM-dd') : '')

on(getDepositDetail, (call) => {
  const { id, paid, refundAsked } = depositOf(ownerOf(call))
  // The latest step may be a payment or a refund, so the reason shown belongs to whichever was
  // refused last. It disappears as soon as a new request is added, which has no outcome yet.
  const last = lastStep(id)
  // Looked up apart from `last`, because a refund request has no vouchers of the payer and would
  // hide those of the payment.
  const payment = steps.all().findLast((one) => one.userId === id && !one.refund)
  return {
    ...PAYEE,
    amount: DUE,
    payVoucherCode: payment?.vouchers ?? '',
    rejectReason: last?.outcome === 'refused' ? last.reason : '',
    paidDate: day(paid),
    refundApplyTime: refundAsked ? date(refundAsked) : '',
    refundExpectDate: refundAsked ? day(expected(refundAsked)) : '',
  }
})

/**
 * All checks come before the first change and rely on `refuse` ending the call. The states `none`,
 * `rejected` and `refunded` get through, so a user can pay again after a refusal or a refund.
 */
export function payDeposit(userId: string, vouchers: string): void {
  const deposit = depositOf(userId)
  // Splitting an empty text gives one empty code, which would pass the check for missing vouchers
  // if it weren't filtered out.
  const codes = vouchers.split(',').filter(Boolean)
  if (deposit.state === DEPOSIT.inReview) refuse('打款凭证正在审核中，无需重复提交')
  if (deposit.state === DEPOSIT.paid || deposit.state === DEPOSIT.refunding) refuse('您已缴纳保证金')
  if (!codes.length) refuse('请上传打款凭证')
  if (codes.length > MOST_VOUCHERS) refuse(`打款凭证最多${MOST_VOUCHERS}张`)
  // A code that isn't stored has no owner, so it is refused in the same way as somebody else's
  // file.
  if (codes.some((code) => storedFiles.get(code)?.owner !== userId)) refuse('打款凭证已失效，请重新上传')
  protectUploads(userId, ...codes)
  deposit.state = DEPOSIT.inReview
  steps.add({ userId, refund: false, vouchers: codes.join(), reason: '', begun: now() } as Step)
}

const handIn = (call: Call<{ payVoucherCode: string }>) => payDeposit(ownerOf(call), call.data.payVoucherCode)
// Both calls take the same path, since the deposit's state decides whether vouchers are welcome,
// not the name of the call.
on(submitDeposit, handIn)
on(resubmitDeposit, handIn)

export function askRefund(userId: string): void {
  const deposit = depositOf(userId)
  // Has to come before the next check: a deposit being refunded isn't `paid` either, and the user
  // would be told that he hasn't paid.
  if (deposit.state === DEPOSIT.refunding) refuse('退回申请正在处理中')
  if (deposit.state !== DEPOSIT.paid) refuse('您尚未缴纳保证金')
  Object.assign(deposit, { state: DEPOSIT.refunding, refundAsked: now() })
  steps.add({ userId, refund: true, vouchers: '', reason: '', begun: now() } as Step)
}
on(applyDepositRefund, (call) => askRefund(ownerOf(call)))

/** The maker accepts the payment, or refuses it with a reason. */
export function judgeDeposit(userId: string, refusal = ''): void {
  const [deposit, last] = [depositOf(userId), lastStep(userId)]
  // At most one step can be open, because a new one is added only from a state in which nothing
  // waits. The last step is therefore the one to judge.
  if (!last || last.outcome) refuse('没有待处理的申请')
  Object.assign(last, { outcome: refusal ? 'refused' : 'done', reason: refusal, ended: now() })
  const what = last.refund ? '保证金退回' : '保证金缴纳'
  tellOf(userId, 'deposit', '', what, refusal ? `${what}申请未通过：${refusal}` : `${what}已完成。`)
  if (!last.refund) {
    deposit.state = refusal ? DEPOSIT.rejected : DEPOSIT.paid
    if (!refusal) deposit.paid = now()
    return
  }
  // After a refused refund the money is still held, so the deposit is `paid` again and the user
  // can ask once more.
  deposit.state = refusal ? DEPOSIT.paid : DEPOSIT.refunded
  delete deposit.refundAsked
  if (!refusal) last.vouchers = receipt(userId, '保证金退回回单')
}

/** A sample receipt, which only its owner can open. */
export function receipt(userId: string, title: string): string {
  const rows = [
    ['日期', day(now())],
    ['金额', `人民币 ${DUE.toFixed(2)} 元`],
    ['户名', users.get(userId)?.name ?? ''],
    ['对方户名', PAYEE.payee],
    ['摘要', '保证金'],
  ]
  // Rows stand 84 apart from 200 down, so the fifth is at 536 of 620. A sixth would sit on the
  // bottom edge.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="620" font-family="Noto Sans CJK SC, PingFang SC, sans-serif" font-size="28" fill="#1d2129">
    <rect width="750" height="620" fill="#fff"/><rect width="750" height="120" fill="#e8f2fe"/><text x="48" y="76" font-size="38" font-weight="700">${title}</text>
    ${rows.map(([name, value], row) => `<text x="48" y="${200 + row * 84}" fill="#5f6a79">${name}</text><text x="220" y="${200 + row * 84}">${value}</text>`).join('')}</svg>`
  return madeFile(`${title}.png`, { svg }, { owner: userId, guarded: true, keeper: OWN }).attachCode
}

on(getDepositRecords, (call) => {
  const id = ownerOf(call)
  // Newest first. A refused step has status 3 whatever its kind; otherwise a payment goes from 1
  // to 2, and a refund from 4 to 5.
  return steps
    .filter((one) => one.userId === id)
    .reverse()
    .map((one) => ({
      recordType: one.refund ? '2' : '1',
      recordStatus:
        one.outcome === 'refused' ? '3' : one.refund ? (one.outcome ? '5' : '4') : one.outcome ? '2' : '1',
      amount: one.refund ? -DUE : DUE,
      submitTime: date(one.begun),
      finishTime: one.ended ? date(one.ended) : '',
      voucherCode: one.vouchers,
      rejectReason: one.reason,
    }))
})

/**
 * Returns a function, so the list is worked out anew whenever the step asks for it. Deposits whose
 * user is gone are left out, which the title depends on.
 */
const waiting = (state: DepositState) => () =>
  deposits
    .filter((one) => one.state === state && !!users.get(one.id))
    .map(({ id }) => ({ id, title: `${users.get(id)!.name} ${DUE} 元` }))

step('judgeDeposit', {
  title: '审核保证金',
  records: waiting(DEPOSIT.inReview),
  ways: [
    { title: '通过', more: {} },
    { title: '退回', more: { refusal: '打款金额与应缴金额不一致，请核对后重新上传完整的银行回单。' } },
  ],
  // The record's id is the user's id. Without a refusal the default empty text applies, which
  // means acceptance.
  run: (id, { refusal }: { refusal?: string }) => judgeDeposit(id, refusal),
})

step('refundDeposit', {
  title: '退回保证金',
  records: waiting(DEPOSIT.refunding),
  ways: [
    { title: '已退款', more: {} },
    { title: '拒绝', more: { refusal: '您有一笔服务单正在整改，完成后方可退回。' } },
  ],
  // The same call as for payments: `judgeDeposit` sees from the last step that a refund is meant.
  run: (id, { refusal }: { refusal?: string }) => judgeDeposit(id, refusal),
})
