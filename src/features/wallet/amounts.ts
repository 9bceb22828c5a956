import { AMOUNT, WITHDRAWAL, type AmountRecord, type Withdrawal } from '@/api/records/money'

/** The kinds by which the records can be filtered, in the order of the menu. */
export const KINDS = [
  { value: AMOUNT.withdrawal, name: '提现' },
  { value: AMOUNT.income, name: '工单收入' },
  { value: AMOUNT.change, name: '变更' },
  { value: AMOUNT.deduction, name: '扣款' },
  { value: AMOUNT.insurance, name: '保险费' },
  { value: AMOUNT.penalty, name: '处罚扣款' },
]

type Figure = number | string | null | undefined

/** A value as a number; 0 if it isn't one. */
const read = (value: Figure): number => Number(value) || 0
const inFull = (value: number) => value.toFixed(2)

/** The amount that a new withdrawal will bring to the bank account. */
export const arriving = (amount: Figure, tax: Figure, afterTax?: Figure): string =>
  inFull(read(afterTax) > 0 ? read(afterTax) : Math.max(read(amount) - read(tax), 0))

/** The amount that an earlier withdrawal has brought to the bank account. */
export const arrived = ({
  withdrawAmount,
  tax,
  afterTaxAmount,
}: Partial<Record<keyof Withdrawal, unknown>>): string => {
  if (afterTaxAmount != null && afterTaxAmount !== '') return inFull(Math.abs(read(afterTaxAmount as Figure)))
  return arriving(Math.abs(read(withdrawAmount as Figure)), tax as Figure)
}

const WITHHELD_SINCE = new Date(2026, 10, 19).getTime()

/** Whether the withdrawal is from the time when the payroll partner already withheld the tax. */
export const isWithheld = (withdrawTime = ''): boolean =>
  !!withdrawTime && new Date(withdrawTime.replaceAll('-', '/')).getTime() >= WITHHELD_SINCE

/** Only withdrawals that were paid have a page with details. */
export const hasDetail = ({ withdrawState }: AmountRecord) => withdrawState === WITHDRAWAL.paid

export const stateTag = ({ withdrawStateName, withdrawState }: Withdrawal): string =>
  withdrawStateName || (withdrawState === WITHDRAWAL.paid ? '提现已到账' : '')
