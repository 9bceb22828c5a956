import { DAY, HOUR, MINUTE, now } from '../time'
import { date } from '../date'

/** " 5分钟前"; from the third day on the date. */
export function caculateTimeago(time: number): string {
  const passed = now() - time
  if (passed < MINUTE) return '刚刚'
  if (passed < HOUR) return ` ${Math.floor(passed / MINUTE)}分钟前`
  if (passed < DAY) return ` ${Math.floor(passed / HOUR)}小时前`
  if (passed < 3 * DAY) return ` ${Math.floor(passed / DAY)}天前`
  return date(time, 'yyyy-MM-dd hh:mm:ss')
}

/** Above a message: "09:05", "昨天 09:05", "2026-03-01 09:05". */
export function formartTimeStamp(time: number): string {
  const day = daysAgo(time)
  if (day === 0) return date(time, 'hh:mm')
  return day === 1 ? `昨天 ${date(time, 'hh:mm')}` : date(time, 'yyyy-MM-dd hh:mm')
}

/** In a list of conversations: "09:05", "昨天", "03-01", "2025-03-01"; nothing for no time. */
export function dayOfMessage(time: number | undefined): string {
  if (!time) return ''
  const day = daysAgo(time)
  if (day === 0) return date(time, 'hh:mm')
  if (day === 1) return '昨天'
  return date(time, new Date(time).getFullYear() === new Date(now()).getFullYear() ? 'MM-dd' : 'yyyy-MM-dd')
}

/** Today, or with "start" the same day a hundred years ago: the bounds of a choice of dates. */
export function formatDateRange(kind: string): string {
  const today = new Date(now())
  if (kind === 'start') today.setFullYear(today.getFullYear() - 100)
  return date(today.getTime(), 'yyyy-MM-dd')
}

/** How many midnights lie between then and now, by the phone's own time. */
function daysAgo(time: number): number {
  const midnight = (of: number) => new Date(of).setHours(0, 0, 0, 0)
  return Math.round((midnight(now()) - midnight(time)) / DAY)
}
