/*
 * Seeds two insurance policies counted from today's midnight: one that began yesterday, and one
 * that starts in five days.
 */
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { who } from '../../who'
import { policies, type Policy } from './records'

const DAY = 86_400_000

seed('insured', ['persons'], () => {
  const midnight = new Date(now()).setHours(0, 0, 0, 0)
  // Ends one second before midnight: from -1 for 7 days covers yesterday until 23:59:59 five days
  // from now.
  const insure = (account: string, policyType: 1 | 2, from: number, days: number) =>
    policies.add({
      engineerId: who(account)!.id,
      policyType,
      start: midnight + from * DAY,
      end: midnight + (from + days) * DAY - 1000,
      workOrderCode: '',
    } as Policy)
  insure('13900000011', 1, -1, 7)
  insure('13900000012', 2, 5, 3)
})
