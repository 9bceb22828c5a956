import type { WorkOrderDetail } from '@/api/records/workOrder'
import { distance, type Point } from '@/lib/distance'
import type { Place } from '@/platform/location'

/** How the user stands to the site. */
export type Standing =
  /** Signing in goes on wherever he is: nothing is measured, or the site's place isn't known. */
  | { state: 'free'; metres?: number }
  | { state: 'inside' | 'outside'; metres: number }
  /** His place is being looked for. */
  | { state: 'searching' }
  /** It has to be measured, and can't be. */
  | { state: 'lost' }

/** How far from the site signing in is possible, in kilometres; 0 where that isn't asked. */
export const signInRangeOf = ({ signInConfigRes }: Pick<WorkOrderDetail, 'signInConfigRes'>): number =>
  String(signInConfigRes?.openState) === '1' ? Number(signInConfigRes!.signInRange) || 0 : 0

const coordinate = (value: unknown) => (value === '' || value === null || value === undefined ? NaN : +value)

/** Where the order says that the site is. */
export function siteOf({ gpsX, gpsY }: Pick<WorkOrderDetail, 'gpsX' | 'gpsY'>): Point | undefined {
  const [latitude, longitude] = [coordinate(gpsY), coordinate(gpsX)]
  return Number.isFinite(latitude) && Number.isFinite(longitude) ? { latitude, longitude } : undefined
}

/**
 * Only a measured distance within the range counts where one is set: a place that is none never does. Where none is
 * set, the phone must have looked all the same.
 */
export function standingOf({
  signInRange,
  site,
  place,
  searching = false,
}: {
  signInRange: number
  site?: Point
  place?: Pick<Place, 'latitude' | 'longitude' | 'fix'>
  searching?: boolean
}): Standing {
  if (!place) return { state: searching ? 'searching' : 'lost' }
  const metres = site && place.fix ? distance(place, site) : undefined
  if (!signInRange || !site) return { state: 'free', metres }
  if (metres === undefined) return { state: searching ? 'searching' : 'lost' }
  return { state: metres <= 1000 * signInRange ? 'inside' : 'outside', metres }
}

/** "120米", "3.2公里"; rounded up, so that nobody reads that he is where he isn't. */
export function sayDistance(metres: number): string {
  if (metres < 1000) return `${Math.ceil(metres)}米`
  return `${metres < 100_000 ? Math.ceil(metres / 10) / 100 : Math.ceil(metres / 1000)}公里`
}
