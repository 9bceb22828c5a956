import { DAY, HOUR } from '../../../src/lib/time'
import { AMOUNT } from '../../../src/api/records/money'
import type { NewPolicies } from '../../../src/api/records/attendance'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import { who, type User } from '../../who'
import { book, centsOf } from '../money/amounts'
import { orders } from '../orders/model'
import { ageOf, aloneAt, details } from '../people/record'

/** The accident insurance of one person for some days. */
export interface Policy {
  id: string
  engineerId: string
  policyType: 1 | 2
  start: number
  end: number
  /** The work order or chain store for which it was bought at the sign-in; empty if it was bought separately. */
  workOrderCode: string
  /** The demand, if it was bought separately. */
  demandNo: string
  /** The order in both cases; the insurance is deducted from its settlement. */
  orderCode: string
  /** The number of that settlement; empty until there is one. */
  settlementNo?: string
  buyerId: string
  /** Who pays: the order's provider, or an engineer who works alone. */
  supplierId: string
  time: number
  /** The code of the insurer's document; empty until it is issued. */
  document: string
  /** The code of the document that the user has saved on his phone. */
  saved: string
}

export const policies = collection<Policy>('policies')

/** The policies that are valid today or later, the earliest first. */
export const policiesOf = (engineerId: string) =>
  policies
    .filter((one) => one.engineerId === engineerId && one.end >= now())
    .sort((a, b) => a.start - b.start)

export const covered = (engineerId: string, time = now()) =>
  policiesOf(engineerId).find((one) => one.start <= time && time <= one.end)

const DAILY = { 1: 3, 2: 16 }

/** The price in yuan; a part of a day costs as much as a whole one. */
export const priceOf = ({ policyType, start, end }: Pick<Policy, 'policyType' | 'start' | 'end'>) =>
  Math.ceil((end - start) / DAY) * DAILY[policyType]

export type Wanted = NewPolicies['engineers'][number]

/** Insures all people or none: one of them may be refused by the insurer. */
export function insure(
  buyer: User,
  wanted: Wanted[],
  { workOrderCode = '', demandNo = '', orderCode = '' }: Partial<Policy>,
): Policy[] {
  const ids = wanted.map((one) => String(one.engineerId))
  if (new Set(ids).size < ids.length) refuse('同一被保人不能重复投保')
  const given = wanted.map((one) => ({
    engineerId: String(one.engineerId),
    policyType: +one.policyType === 1 ? (1 as const) : (2 as const),
    ...daysOf(one),
  }))
  for (const one of given) {
    const name = who(one.engineerId)?.name ?? ''
    if (!details.get(one.engineerId)?.idCard) refuse(`${name}的身份证号请完善或者修改`)
    const age = ageOf(one.engineerId)
    if (age < 18 || age >= 60) refuse(`${name}${age}岁，仅18至59岁可投保`)
    if (policiesOf(one.engineerId).some((held) => held.start <= one.end && one.start <= held.end))
      refuse(`${name}在所选时间已有保单，请重新选择`)
  }
  const paysHimself = !!aloneAt(buyer.supplierId)
  // Paid from his wallet.
  if (paysHimself) {
    const cents = -centsOf(given.reduce((sum, one) => sum + priceOf(one), 0))
    book({ userId: buyer.id, kind: AMOUNT.insurance, cents, remark: `意外保险${given.length}人` })
  }
  return given.map((one) =>
    policies.add({
      ...one,
      workOrderCode,
      demandNo,
      orderCode,
      buyerId: buyer.id,
      supplierId: (!paysHimself && orders.get(orderCode)?.supplierId) || buyer.supplierId,
      time: now(),
      document: '',
      saved: '',
    } as Policy),
  )
}

function daysOf({ policyStartTime, policyEndTime }: Wanted): Pick<Policy, 'start' | 'end'> {
  const [start, end] = [Number(policyStartTime), Number(policyEndTime)]
  if (!start || !end || end < start) refuse('请选择投保日期')
  // In time zones further east, the day has started earlier.
  const dayBegan = new Date(now()).setHours(0, 0, 0, 0) - 14 * HOUR
  if (start < dayBegan || end < now()) refuse('保障日期不能早于今天')
  return { start, end }
}
