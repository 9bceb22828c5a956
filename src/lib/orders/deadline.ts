import { daysTo, thisMinute } from '../day'
import { DAY, HOUR } from '../time'

type Deadline = number | null | undefined

/**
 * Formats the time until a deadline, or since then: "剩余2天", "逾期3小时". From a whole day on hours aren't shown, and less
 * than an hour counts as one. Remaining days are counted by the calendar, as in "后天 07:40" beside it.
 */
export function overTimeTrans(deadline: Deadline): string | undefined {
  if (!deadline) return undefined
  const left = deadline - thisMinute()
  const days = left >= DAY ? daysTo(deadline) : Math.floor(Math.abs(left) / DAY)
  const hours = Math.floor((Math.abs(left) % DAY) / HOUR)
  return (left >= 0 ? '剩余' : '逾期') + (days ? `${days}天` : `${hours || 1}小时`)
}

/** Whether the deadline is still ahead. */
export const overTimeFlag = (deadline: Deadline): boolean | undefined =>
  deadline ? deadline - thisMinute() >= 0 : undefined

export function overTimeColor(deadline: Deadline): string | undefined {
  if (!deadline) return undefined
  const left = deadline - thisMinute()
  if (left >= 2 * DAY) return '#00C036'
  if (left >= 0) return '#F59A23'
  return left >= -2 * DAY ? '#D9001B' : '#A30014'
}
