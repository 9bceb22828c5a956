export { date } from './date'

/** In milliseconds. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR
export const WEEK = 7 * DAY

let shift = 0

/** The current time in milliseconds. A desk can move the phone's clock, so all code calls this in place of `Date`. */
export const now = (): number => Date.now() + shift

export function moveClock(by: number): void {
  shift = by
}
