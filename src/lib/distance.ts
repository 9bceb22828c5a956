export interface Point {
  latitude: number
  longitude: number
}

const EARTH = 6_371_000
const radians = (degrees: number) => (degrees * Math.PI) / 180

/** The distance between two points in metres, along the ground. */
export function distance(a: Point, b: Point, radius = EARTH): number {
  const up = Math.sin(radians(b.latitude - a.latitude) / 2) ** 2
  const across = Math.sin(radians(b.longitude - a.longitude) / 2) ** 2
  const half = up + Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * across
  return 2 * radius * Math.atan2(Math.sqrt(half), Math.sqrt(1 - half))
}

/** The earth's radius that the resident service calculates with. */
const EQUATOR = 6_378_137
/** How many metres a resident engineer may be away from the centre of his site. */
const SITE = 2000

/** Whether somebody is at the site where he works every day; app and server use the same rule. */
export const isAtSite = (site: Point, place: Point): boolean =>
  Math.round(distance(site, place, EQUATOR) * 10) / 10 <= SITE
