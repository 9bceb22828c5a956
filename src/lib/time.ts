export { date } from './date'

let shift = 0

/** The time by this phone's clock, in milliseconds. A desk can move the clock, so nothing asks `Date` itself. */
export const now = (): number => Date.now() + shift

export function moveClock(by: number): void {
  shift = by
}
