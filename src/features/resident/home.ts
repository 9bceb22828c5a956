import type { SitePerson } from '@/api/records/resident'
import { date } from '@/lib/date'
import { isAtSite } from '@/lib/distance'
import type { Place } from '@/platform/location'

/** The cache key of the engineer's record of today: see `session/cache`. */
export const SITE_DAY = 'siteDay'

/** "0" not clocked in yet, "1" clocked in, "2" clocked out. */
export type ClockStatus = '0' | '1' | '2'
export const clockStatusOf = ({ startWorkTime, endWorkTime }: Partial<SitePerson> = {}): ClockStatus =>
  endWorkTime ? '2' : startWorkTime ? '1' : '0'

/**
 * Today's leave as a text. `isAway`: he needn't clock in. Whoever only comes later or leaves earlier clocks in as
 * usual. `time` is "2027-06-05 09:00".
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

/** Yesterday's record without its clock-ins, for a new day that isn't loaded yet. */
export const withoutClocks = (person: SitePerson): SitePerson => ({
  ...person,
  startWorkTime: '',
  endWorkTime: '',
  startClockPosition: '',
  endClockPosition: '',
})

/**
 * Whether somebody is at his site. If the site has no position, everywhere counts as "in". "unknown": the phone has no
 * position.
 */
export function rangeOf(person?: SitePerson, place?: Place): 'in' | 'out' | 'unknown' {
  if (!person?.lng || !person.lat || !place) return 'in'
  if (!place.fix) return 'unknown'
  return isAtSite({ latitude: Number(person.lat), longitude: Number(person.lng) }, place) ? 'in' : 'out'
}
