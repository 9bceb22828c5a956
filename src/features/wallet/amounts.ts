import { AMOUNT, WITHDRAWAL, type AmountRecord, type Withdrawal } from '@/api/records/money'

/** The kinds by which the records are filtered, in their order. */
export const KINDS = [
  { value: AMOUNT.withdrawal, name: '提现' },
  { value: AMOUNT.income, name: '工单收入' },
  { value: AMOUNT.change, name: '变更' },
  { value: AMOUNT.deduction, name: '扣款' },
  { value: AMOUNT.insurance, name: '保险费' },
  { value: AMOUNT.penalty, name: '处罚扣款' },
]

type Figure = number | string | null | undefined

/** What doesn't read as a number counts as nothing. */
const read = (value: Figure): number => Number(value) || 0
const inFull = (value: number) => value.toFixed(2)

/** What reaches the bank of what is withdrawn now. */
export const arriving = (amount: Figure, tax: Figure, afterTax?: Figure): string =>
  inFull(read(afterTax) > 0 ? read(afterTax) : Math.max(read(amount) - read(tax), 0))

/** What has reached it. */
export const arrived = ({
  withdrawAmount,
  tax,
  afterTaxAmount,
}: Partial<Record<keyof Withdrawal, unknown>>): string => {
  if (afterTaxAmount != null && afterTaxAmount !== '') return inFull(Math.abs(read(afterTaxAmount as Figure)))
  return arriving(Math.abs(read(withdrawAmount as Figure)), tax as Figure)
}

const WITHHELD_SINCE = new Date(2026, 10, 19).getTime()

/** Whether the payroll partner had begun to withhold the tax. */
export const isWithheld = (withdrawTime = ''): boolean =>
  !!withdrawTime && new Date(withdrawTime.replaceAll('-', '/')).getTime() >= WITHHELD_SINCE

/** Only what has reached the bank has more to tell. */
export const hasDetail = ({ withdrawState }: AmountRecord) => withdrawState === WITHDRAWAL.paid

export const stateTag = ({ withdrawStateName, withdrawState }: Withdrawal): string =>
  withdrawStateName || (withdrawState === WITHDRAWAL.paid ? '提现已到账' : '')
