import { date } from '@/lib/date'
import { now } from '@/lib/time'

/**
 * The last three months until today. If the earlier month is too short for the day, the period begins some days later,
 * in the next month.
 */
export function lastMonths(time = now()): [first: string, last: string] {
  const first = new Date(time)
  first.setMonth(first.getMonth() - 3)
  return [date(first.getTime(), 'yyyy-MM-dd'), date(time, 'yyyy-MM-dd')]
}

/** Whether the period is still the default one. */
export const areLastMonths = (days: [string, string]): boolean => String(days) === String(lastMonths())
