import { DAY, HOUR, MINUTE } from '../time'
import { date } from '../date'
import { sayDay, sayTime, thisMinute } from '../day'

/** Formats a time as " 5分钟前"; from the third day on as a date. */
export function caculateTimeago(time: number): string {
  const passed = thisMinute() - time
  if (passed < MINUTE) return '刚刚'
  if (passed < HOUR) return ` ${Math.floor(passed / MINUTE)}分钟前`
  if (passed < DAY) return ` ${Math.floor(passed / HOUR)}小时前`
  if (passed < 3 * DAY) return ` ${Math.floor(passed / DAY)}天前`
  return date(time, 'yyyy-MM-dd hh:mm:ss')
}

/** Formats the time above a message: "09:05", "昨天 09:05", "3月1日 09:05". */
export const formartTimeStamp = (time: number): string =>
  isToday(time) ? date(time, 'hh:mm') : sayTime(time)

/** Formats the time in the list of conversations: "09:05", "昨天", "3月1日"; "" for no time. */
export function dayOfMessage(time: number | undefined): string {
  if (!time) return ''
  return isToday(time) ? date(time, 'hh:mm') : sayDay(time)
}

/** The limits of a date picker: today, or with "start" the same day a hundred years ago. */
export function formatDateRange(kind: string): string {
  const today = new Date(thisMinute())
  if (kind === 'start') today.setFullYear(today.getFullYear() - 100)
  return date(today.getTime(), 'yyyy-MM-dd')
}

const isToday = (time: number) => sayDay(time) === '今天'
