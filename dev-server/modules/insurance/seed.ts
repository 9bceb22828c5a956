import { DAY, HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who } from '../../who'
import { visits } from '../attendance/records'
import { orders } from '../orders/model'
import { workOrders } from '../workorders/model'
import { issue } from './documents'
import { insure, policies, type Policy } from './policies'

/** Buys a policy on the day before it starts, or on the same day. `from` and `days` count from today. */
function buy(
  buyer: string,
  accounts: string[],
  policyType: 1 | 2,
  [from, days]: [from: number, days: number],
  where: Partial<Pick<Policy, 'workOrderCode' | 'demandNo' | 'orderCode'>> = {},
): Policy[] {
  const start = new Date(now()).setHours(0, 0, 0, 0) + from * DAY
  const wanted = accounts.map((account) => ({
    engineerId: who(account)!.id,
    policyType,
    policyStartTime: start,
    policyEndTime: start + days * DAY - 1000,
  }))
  return at(Math.min(now(), start - 6 * HOUR), () => insure(who(buyer)!, wanted, where))
}

/** One person with a valid policy, and one whose policy starts later, for testing the first sign-in. */
seed('insured', ['persons'], () => {
  buy('13900000000', ['13900000011'], 1, [-1, 7])
  buy('13900000000', ['13900000012'], 2, [5, 3])
})

/** Policies of a month: expired, valid and future ones, with and without a document. */
seed('policies', ['signMonth', 'insured', 'people'], () => {
  const { workOrderCode, orderCode } = workOrders.find(
    (work) => visits.filter((one) => one.workOrderCode === work.workOrderCode).length > 20,
  )!
  const { demandNo } = orders.get(orderCode)!
  const [engineer, provider] = ['13900000001', '13900000000']
  const first = buy(engineer, [engineer], 1, [-29, 7], { workOrderCode, orderCode })
  buy(engineer, [engineer], 2, [-21, 1], { workOrderCode, orderCode })
  const weeks = buy(engineer, [engineer, '13900000012'], 1, [-19, 14], { workOrderCode, orderCode })
  const [known, corrected] = buy(provider, ['200101', '200103'], 2, [-6, 30], { demandNo, orderCode })
  buy(provider, ['200105'], 1, [2, 7], { demandNo, orderCode })

  const issued = [...first, ...weeks, known!, corrected!, ...policies.all().slice(0, 1)]
  for (const policy of issued) at(policy.time + DAY / 2, () => issue(policy))
  first[0]!.saved = first[0]!.document
  // The document was saved, and a corrected one was issued afterwards.
  corrected!.saved = corrected!.document
  issue(corrected!)
})
