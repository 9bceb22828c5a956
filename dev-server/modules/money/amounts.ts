import { AMOUNT, WITHDRAWAL, type AmountKind, type WithdrawalState } from '../../../src/api/records/money'
import { now } from '../../clock'
import { collection } from '../../store'

/**
 * What somebody who works alone has earned, spent and withdrawn: one list a person. What he can withdraw follows from
 * it and the clock. Amounts are hundredths of a yuan, so that sums are exact.
 */
export interface Amount {
  id: string
  userId: string
  kind: AmountKind
  /** With its sign. */
  cents: number
  time: number
  orderCode: string
  remark: string
  /** From when on it can be withdrawn, or is taken off what can. */
  free: number
  /** The withdrawal that took it along. */
  withdrawalId?: string
  /** Of a withdrawal: how far it has come, what the tax office got, why it failed. */
  state?: WithdrawalState
  tax?: number
  reason?: string
}

export const amounts = collection<Amount>('amounts')

export const centsOf = (yuan: number) => Math.round(yuan * 100)

export type Booked = Pick<Amount, 'userId' | 'kind' | 'cents'> &
  Partial<Pick<Amount, 'orderCode' | 'remark' | 'free'>>

/** Writes down a change; nothing where nothing changes. */
export function book(given: Booked): void {
  if (!given.cents) return
  const time = now()
  amounts.add({ time, free: time, orderCode: '', remark: '', ...given } as Amount)
}

export const amountsOf = (userId: string) => amounts.filter((one) => one.userId === userId)

/** What a withdrawal would take along now, also what is to be paid off with it. */
export const withdrawable = (userId: string) =>
  amountsOf(userId).filter((one) => one.kind !== AMOUNT.withdrawal && !one.withdrawalId && one.free <= now())

export const sumOf = (all: Amount[]) => all.reduce((sum, { cents }) => sum + cents, 0)

/** What an order has brought in; its price may have been set afterwards. */
export const isEarned = ({ kind }: Amount): boolean => kind === AMOUNT.income || kind === AMOUNT.change

/** An order whose income is on its way to the engineer's bank. */
export const isLeaving = (orderCode: string): boolean =>
  !!amounts.find(
    (one) =>
      isEarned(one) &&
      one.orderCode === orderCode &&
      amounts.get(one.withdrawalId)?.state === WITHDRAWAL.underway,
  )
