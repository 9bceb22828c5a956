export { date } from './date'

/** In milliseconds. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR
export const WEEK = 7 * DAY

let shift = 0

/** The time by this phone's clock, in milliseconds. A desk can move the clock, so nothing asks `Date` itself. */
export const now = (): number => Date.now() + shift

export function moveClock(by: number): void {
  shift = by
}
