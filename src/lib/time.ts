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

/** When the day of a time began. */
export const midnight = (time: number): number => new Date(time).setHours(0, 0, 0, 0)

/**
 * Whether two times belong to different working days. Past midnight it is still the same one: until five in the
 * morning, and for whoever began less than twelve hours ago until eight. So a night shift is one day.
 */
export function isAnotherWorkday(time: number, other = now()): boolean {
  const [first, last] = [time, other].sort((a, b) => a - b) as [number, number]
  const days = Math.round((midnight(last) - midnight(first)) / DAY)
  const nightEnds = last - first < 12 * HOUR ? 8 : 5
  return days > 1 || (days === 1 && new Date(last).getHours() >= nightEnds)
}
