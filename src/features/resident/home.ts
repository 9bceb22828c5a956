import type { SitePerson } from '@/api/records/resident'
import { isAtSite } from '@/lib/distance'
import type { Place } from '@/platform/location'

/** Under which name the phone keeps what the server said last of the engineer's day: see `lastSeen`. */
export const SITE_DAY = 'siteDay'

/** "0" not clocked in yet, "1" clocked in, "2" clocked out. */
export type ClockStatus = '0' | '1' | '2'
export const clockStatusOf = ({ startWorkTime, endWorkTime }: Partial<SitePerson> = {}): ClockStatus =>
  endWorkTime ? '2' : startWorkTime ? '1' : '0'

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
