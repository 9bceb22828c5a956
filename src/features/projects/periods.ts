/*
 * Turns a named period into its first and last day by calendar arithmetic in local time.
 * Out-of-range months and days are left to `Date`, which rolls them into the neighbouring month or
 * year.
 */
import { date } from '@/lib/date'
import { now } from '@/lib/time'

/** The named periods by which tasks are filtered. */
export const PERIODS = [
  '近60天',
  '所有时间',
  '今年',
  '上季度',
  '本季度',
  '上月',
  '本月',
  '上周',
  '本周',
] as const
export type Period = (typeof PERIODS)[number]

/** The first and last day of a period, as "yyyy-MM-dd"; both empty for all times. */
export function daysOf(period: Period, time = now()): [first: string, last: string] {
  const today = new Date(time)
  const [year, month, day] = [today.getFullYear(), today.getMonth(), today.getDate()]
  // Months count from 0: August is 7, and 7 - 1 = 6 is July.
  const quarter = month - (month % 3)
  // Sunday is 0, and (0 + 6) % 7 = 6 puts it at the week's end.
  const monday = day - ((today.getDay() + 6) % 7)
  const span = (first: Date, last: Date): [string, string] =>
    [first, last].map((one) => date(+one, 'yyyy-MM-dd')) as [string, string]
  const months = (first: number, count: number) =>
    span(new Date(year, first, 1), new Date(year, first + count, 0))
  const week = (first: number) => span(new Date(year, month, first), new Date(year, month, first + 6))
  switch (period) {
    case '近60天':
      return span(new Date(year, month, day - 60), today)
    case '所有时间':
      return ['', '']
    case '今年':
      return months(0, 12)
    case '上季度':
      // In the first quarter this is -3, October of last year.
      return months(quarter - 3, 3)
    case '本季度':
      return months(quarter, 3)
    case '上月':
      return months(month - 1, 1)
    case '本月':
      return months(month, 1)
    case '上周':
      return week(monday - 7)
    case '本周':
      return week(monday)
  }
}
