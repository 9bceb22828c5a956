import { date } from '@/lib/date'
import { now } from '@/lib/time'

/** Today and the same day three months ago; a day that the month lacks runs over into the next. */
export function lastMonths(time = now()): [first: string, last: string] {
  const first = new Date(time)
  first.setMonth(first.getMonth() - 3)
  return [date(first.getTime(), 'yyyy-MM-dd'), date(time, 'yyyy-MM-dd')]
}

/** Whether a list still shows the days that it begins with. */
export const areLastMonths = (days: [string, string]): boolean => String(days) === String(lastMonths())
