import { AMOUNT, WITHDRAWAL, type AmountKind, type WithdrawalState } from '../../../src/api/records/money'
import { now } from '../../clock'
import { collection } from '../../store'

/**
 * Income, expenses and withdrawals of engineers who work alone. The available amount is computed from these records and
 * the clock. Amounts are in fen, so that sums are exact.
 */
export interface Amount {
  id: string
  userId: string
  kind: AmountKind
  /** Negative for expenses. */
  cents: number
  time: number
  orderCode: string
  remark: string
  /** The time from which it can be withdrawn, or is deducted. */
  free: number
  /** The withdrawal that contains it. */
  withdrawalId?: string
  /** For a withdrawal: its state; its tax and the reason of a failure follow. */
  state?: WithdrawalState
  tax?: number
  reason?: string
}

export const amounts = collection<Amount>('amounts')

export const centsOf = (yuan: number) => Math.round(yuan * 100)

export type Booked = Pick<Amount, 'userId' | 'kind' | 'cents'> &
  Partial<Pick<Amount, 'orderCode' | 'remark' | 'free'>>

/** Adds a record, unless the amount is 0. */
export function book(given: Booked): void {
  if (!given.cents) return
  const time = now()
  amounts.add({ time, free: time, orderCode: '', remark: '', ...given } as Amount)
}

export const amountsOf = (userId: string) => amounts.filter((one) => one.userId === userId)

/** The records that a withdrawal would contain now, including deductions. */
export const withdrawable = (userId: string) =>
  amountsOf(userId).filter((one) => one.kind !== AMOUNT.withdrawal && !one.withdrawalId && one.free <= now())

export const sumOf = (all: Amount[]) => all.reduce((sum, { cents }) => sum + cents, 0)

/** Whether the record belongs to an order's income; its price may have changed later. */
export const isEarned = ({ kind }: Amount): boolean => kind === AMOUNT.income || kind === AMOUNT.change

/** Whether the order's income is in a withdrawal that isn't paid yet. */
export const isLeaving = (orderCode: string): boolean =>
  !!amounts.find(
    (one) =>
      isEarned(one) &&
      one.orderCode === orderCode &&
      amounts.get(one.withdrawalId)?.state === WITHDRAWAL.underway,
  )
