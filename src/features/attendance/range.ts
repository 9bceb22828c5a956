import type { WorkOrderDetail } from '@/api/records/workOrder'
import { distance, type Point } from '@/lib/distance'
import type { Place } from '@/platform/location'

/** Whether the user is near enough to the site to sign in. */
export type Standing =
  /** No distance is checked, or the position of the site isn't known. */
  | { state: 'free'; metres?: number }
  | { state: 'inside' | 'outside'; metres: number }
  /** The position is being determined. */
  | { state: 'searching' }
  /** The distance has to be checked, but there is no fix. */
  | { state: 'lost' }

/** The maximum distance from the site for a sign-in, in kilometres; 0 where none is set. */
export const signInRangeOf = ({ signInConfigRes }: Pick<WorkOrderDetail, 'signInConfigRes'>): number =>
  String(signInConfigRes?.openState) === '1' ? Number(signInConfigRes!.signInRange) || 0 : 0

const coordinate = (value: unknown) => (value === '' || value === null || value === undefined ? NaN : +value)

/** The position of the site, as the order has it. */
export function siteOf({ gpsX, gpsY }: Pick<WorkOrderDetail, 'gpsX' | 'gpsY'>): Point | undefined {
  const [latitude, longitude] = [coordinate(gpsY), coordinate(gpsX)]
  return Number.isFinite(latitude) && Number.isFinite(longitude) ? { latitude, longitude } : undefined
}

/**
 * Where a range is set, only a distance measured from a real fix counts. Where none is set, the position must have been
 * requested all the same.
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

/** "120米", "3.2公里". Rounded up, so that nobody who is just out of range reads that he is within it. */
export function sayDistance(metres: number): string {
  if (metres < 1000) return `${Math.ceil(metres)}米`
  return `${metres < 100_000 ? Math.ceil(metres / 10) / 100 : Math.ceil(metres / 1000)}公里`
}
