import { getDownloadUrlCeph, getImgFieldsCeph } from '@/api/attachments'
import { DEPOSIT, type DepositRecord } from '@/api/records/money'

export type Screen = 'none' | 'inReview' | 'rejected' | 'paid' | 'refunding'

const SCREENS: Record<number, Screen> = {
  [DEPOSIT.inReview]: 'inReview',
  [DEPOSIT.rejected]: 'rejected',
  [DEPOSIT.paid]: 'paid',
  [DEPOSIT.refunding]: 'refunding',
}
/** What is paid back counts as never paid. */
export const screenOf = (status?: number | string): Screen => SCREENS[Number(status)] ?? 'none'

/** A voucher opens to its owner only. */
export const vouchersOf = (codes = '') =>
  codes
    .split(',')
    .filter(Boolean)
    .map((attachCode) => ({
      attachCode,
      url: getDownloadUrlCeph(attachCode, true),
      thumbUrl: getImgFieldsCeph(attachCode, true, 240, 240).thumbUrl,
    }))

/** "98,765.40"; what is no number is nothing. */
export function inFull(amount: unknown): string {
  const number = amount === '' || amount == null ? 0 : Number(amount)
  return (Number.isFinite(number) ? number : 0).toFixed(2).replace(/\B(?=(\d{3})+\.)/g, ',')
}

export interface DepositStep {
  title: string
  time: string
  state: 'told' | 'waiting' | 'done' | 'refused'
  vouchers: ReturnType<typeof vouchersOf>
  reason: string
}

/** What happened to a payment or a refund, one after the other. */
export function stepsOf(record: DepositRecord): DepositStep[] {
  const { recordType, recordStatus, submitTime, finishTime, voucherCode, rejectReason } = record
  const payment = recordType === '1'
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
  const outcomes: Record<string, DepositStep> = {
    3: step('未通过', 'refused', { reason: rejectReason }),
    ...(payment
      ? { 1: step('待审核', 'waiting', { time: '' }), 2: step('已通过', 'done') }
      : { 4: step('待审核', 'waiting', { time: '' }), 5: step('已退还至原账户', 'done', { vouchers }) }),
  }
  const second = outcomes[recordStatus]
  return second ? [first, second] : [first]
}
