import { dateFormat } from '@/lib/date'
import { WEEK } from '@/lib/time'

/** A period in milliseconds, with its days as they are shown: "2027/03/02". */
export interface Period {
  days: [first: string, last: string]
  start: number
  end: number
}

export const dayOf = (time: number | string) => dateFormat(time, 'yyyy/M/dd')

/** The last seven days up to now. */
export const lastWeek = (now: number): Period => ({
  days: [dayOf(now - WEEK), dayOf(now)],
  start: now - WEEK,
  end: now,
})

/** A period of whole days, given as "2027/03/02" or "2027-03-02". An invalid day sets no limit. */
export function wholeDays(first = '', last = ''): Period {
  const [from, to] = [first, last].map((day) => new Date(`${day.replaceAll('/', '-')}T00:00:00`))
  const end = to!.setDate(to!.getDate() + 1) - 1
  return {
    days: [first.replaceAll('-', '/'), last.replaceAll('-', '/')],
    start: +from! || 0,
    end: end || Number.MAX_SAFE_INTEGER,
  }
}

/** The points with their sign: "+3", "-2", "+0". */
export const signed = (points: number | string): string => (Number(points) < 0 ? `${points}` : `+${points}`)
