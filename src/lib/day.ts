import { date } from './date'
import { now } from './time'

const DAY = 86_400_000
const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0)

/** A time as people say it: "今天 09:00", "明天 18:00", "7月3日 18:00", with the year where it is another. */
export function sayTime(time: number): string {
  // Rounded, since a day may have 23 or 25 hours.
  const days = Math.round((midnight(time) - midnight(now())) / DAY)
  const near = { [-1]: '昨天', 0: '今天', 1: '明天', 2: '后天' }[days]
  const sameYear = new Date(time).getFullYear() === new Date(now()).getFullYear()
  return `${near ?? date(time, sameYear ? 'M月d日' : 'yyyy年M月d日')} ${date(time, 'hh:mm')}`
}
