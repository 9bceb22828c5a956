/*
 * Turns a deposit's state into the screen to show, and one payment or refund record into its
 * timeline. Both use lookup tables, and a state that isn't listed falls back: to 'none' for the
 * screen, to the first step alone for a record. Voucher codes come as one comma-separated text and
 * become pictures on the step they belong to.
 */
import { getDownloadUrlCeph, getImgFieldsCeph } from '@/api/attachments'
import { DEPOSIT, type DepositRecord } from '@/api/records/money'

export type Screen = 'none' | 'inReview' | 'rejected' | 'paid' | 'refunding'

const SCREENS: Record<number, Screen> = {
  [DEPOSIT.inReview]: 'inReview',
  [DEPOSIT.rejected]: 'rejected',
  [DEPOSIT.paid]: 'paid',
  [DEPOSIT.refunding]: 'refunding',
}
/** The screen for a state of the deposit. A refunded deposit counts as never paid. */
export const screenOf = (status?: number | string): Screen => SCREENS[Number(status)] ?? 'none'

/** The vouchers as pictures; only their owner can open them. */
export const vouchersOf = (codes = '') =>
  codes
    .split(',')
    .filter(Boolean)
    .map((attachCode) => ({
      attachCode,
      url: getDownloadUrlCeph(attachCode, true),
      thumbUrl: getImgFieldsCeph(attachCode, true, 240, 240).thumbUrl,
    }))

export interface DepositStep {
  title: string
  time: string
  state: 'told' | 'waiting' | 'done' | 'refused'
  vouchers: ReturnType<typeof vouchersOf>
  reason: string
}

/** The steps of a payment or refund, in their order. */
export function stepsOf(record: DepositRecord): DepositStep[] {
  const { recordType, recordStatus, submitTime, finishTime, voucherCode, rejectReason } = record
  const payment = recordType === '1'
  // `more` is spread last, so it overrides the defaults, such as the finish time.
  const step = (title: string, state: DepositStep['state'], more: Partial<DepositStep> = {}) => ({
    title,
    state,
    time: finishTime,
    vouchers: [],
    reason: '',
    ...more,
  })
  const vouchers = vouchersOf(voucherCode)
  const first = payment
    ? step('用户提交凭证', 'told', { time: submitTime, vouchers })
    : step('用户提交退回申请', 'told', { time: submitTime })
  // The keys depend on the type: 2 is a passed payment but has no entry for a refund, so a refund
  // in state 2 keeps just its first step. A waiting step blanks the time because it would
  // otherwise show the finish time.
  const outcomes: Record<string, DepositStep> = {
    3: step('未通过', 'refused', { reason: rejectReason }),
    ...(payment
      ? { 1: step('待审核', 'waiting', { time: '' }), 2: step('已通过', 'done') }
      : { 4: step('待审核', 'waiting', { time: '' }), 5: step('已退还至原账户', 'done', { vouchers }) }),
  }
  const second = outcomes[recordStatus]
  return second ? [first, second] : [first]
}
