import type { SitePerson } from '@/api/records/resident'
import { date } from '@/lib/date'
import { isAtSite } from '@/lib/distance'
import type { Place } from '@/platform/location'

/** Under which name the phone keeps what the server said last of the engineer's day: see `lastSeen`. */
export const SITE_DAY = 'siteDay'

/** "0" not clocked in yet, "1" clocked in, "2" clocked out. */
export type ClockStatus = '0' | '1' | '2'
export const clockStatusOf = ({ startWorkTime, endWorkTime }: Partial<SitePerson> = {}): ClockStatus =>
  endWorkTime ? '2' : startWorkTime ? '1' : '0'

/**
 * Today's leave, in words, and whether it is why nobody waits for him: who comes after lunch, or goes before it, clocks
 * in as ever. `time`: "2027-06-05 09:00".
 */
export function leaveOf(
  person: Partial<SitePerson> | undefined,
  time: string,
): { text: string; isAway: boolean } | undefined {
  const [from, to] = [person?.leaveStartTime, person?.leaveEndTime].map((one) => one?.slice(0, 16) ?? '')
  const [day, begins] = [time.slice(0, 10), `${time.slice(0, 10)} ${person?.attendanceStartTime}`]
  if (!from || !to || from.slice(0, 10) > day || to <= time) return undefined
  const say = (moment: string) =>
    moment.startsWith(day) ? moment.slice(11) : date(+new Date(moment.replace(' ', 'T')), 'M月d日 hh:mm')
  return { text: `${say(from)} 至 ${say(to)}`, isAway: from <= (time > begins ? time : begins) }
}

/** Of yesterday's record only what holds every day. */
export const withoutClocks = (person: SitePerson): SitePerson => ({
  ...person,
  startWorkTime: '',
  endWorkTime: '',
  startClockPosition: '',
  endClockPosition: '',
})

/** Whether somebody is at his site. A site whose place nobody knows is everywhere; "unknown": the phone can't tell. */
export function rangeOf(person?: SitePerson, place?: Place): 'in' | 'out' | 'unknown' {
  if (!person?.lng || !person.lat || !place) return 'in'
  if (!place.fix) return 'unknown'
  return isAtSite({ latitude: Number(person.lat), longitude: Number(person.lng) }, place) ? 'in' : 'out'
}
