/** The units of `DateTimePicker`'s wheels, from the largest on. */
export const UNITS = ['year', 'month', 'day', 'hour', 'minute', 'second'] as const
export type Unit = (typeof UNITS)[number]

/** A moment as a list of numbers, the largest unit first: `[2027, 6, 5, 14, 30]`. Shorter lists are less exact. */
type Moment = number[]

/** The first and the last moment that can be chosen, equally exact. */
export interface Bounds {
  min: Moment
  max: Moment
}

/** The defaults of units that aren't given. */
const FIRST: Moment = [2000, 1, 1, 0, 0, 0]
const pad = (value: number, length = 2) => String(value).padStart(length, '0')
const daysIn = (year: number, month: number) => new Date(year, month, 0).getDate()

/**
 * Parses a moment in any notation; undefined when it is none, as "null" or "". Missing units are those of the
 * beginning of the day or month or, for `last`, of its end.
 */
export function readMoment(
  text: string | null | undefined,
  from: Unit = 'year',
  last = false,
): Moment | undefined {
  const numbers = (text?.match(/\d+/g) ?? []).slice(0, UNITS.length - UNITS.indexOf(from)).map(Number)
  const whole = [...FIRST.slice(0, UNITS.indexOf(from)), ...numbers]
  const [theYear = 0, theMonth = 12] = whole
  const open = last ? [0, 12, daysIn(theYear, theMonth), 23, 59, 59] : FIRST
  const moment = [...whole, ...open.slice(whole.length)]
  const [year, month, day, hour, minute, second] = moment as [number, number, number, number, number, number]
  const isReal =
    numbers.length > 0 &&
    (from !== 'year' || year > 999) &&
    month >= 1 &&
    month <= 12 &&
    day >= 1 &&
    day <= daysIn(year, month) &&
    hour < 24 &&
    minute < 60 &&
    second < 60
  return isReal ? moment : undefined
}

export const momentOf = (time: number): Moment => {
  const date = new Date(time)
  return [
    date.getFullYear(),
    date.getMonth() + 1,
    date.getDate(),
    date.getHours(),
    date.getMinutes(),
    date.getSeconds(),
  ]
}

/** Formats a moment as the app writes it: "2027-06-05 14:30", "2027-06", "14:30". */
export function writeMoment(moment: Moment, from: Unit, to: Unit): string {
  const [year, month, day, ...clock] = moment
  const date = [pad(year!, 4), pad(month!), pad(day!)].slice(0, UNITS.indexOf(to) + 1).join('-')
  const time = clock.slice(0, Math.max(0, UNITS.indexOf(to) - 2)).map((value) => pad(value))
  return [from === 'year' ? date : '', time.join(':')].filter(Boolean).join(' ')
}

function isBefore(one: Moment, other: Moment): boolean {
  const at = one.findIndex((value, index) => value !== other[index])
  return at >= 0 && one[at]! < other[at]!
}

/**
 * Rounds the bounds to the precision of the wheels. Nothing before `min` is offered: without seconds, 14:30:20
 * becomes 14:31. A day or a month is offered when any part of it lies within.
 */
export function boundsOf(min: Moment, max: Moment, to: Unit): Bounds | undefined {
  const length = UNITS.indexOf(to) + 1
  const first = min.slice(0, length)
  const rest = min.slice(length)
  if (length > 3 && rest.some(Boolean)) first[length - 1]!++
  const [year, month, ...others] = first as [number, number]
  const bounds = {
    min: momentOf(+new Date(year, month - 1, ...others)).slice(0, length),
    max: max.slice(0, length),
  }
  return isBefore(bounds.max, bounds.min) ? undefined : bounds
}

/** The range of a wheel, which depends on the values of those before it. */
function reach(before: Moment, { min, max }: Bounds): [low: number, high: number] {
  const at = before.length
  const natural = [9999, 12, daysIn(before[0]!, before[1]!), 23, 59, 59]
  const along = (bound: Moment) => before.every((value, index) => value === bound[index])
  return [along(min) ? min[at]! : FIRST[at]!, along(max) ? max[at]! : natural[at]!]
}

/** The nearest moment that can be chosen: the 31st becomes the 30th in a shorter month. */
export function fit(moment: Moment, bounds: Bounds): Moment {
  const fitted: Moment = []
  for (const value of moment.slice(0, bounds.min.length)) {
    const [low, high] = reach(fitted, bounds)
    fitted.push(Math.min(Math.max(value, low), high))
  }
  return fitted
}

/** The values of each wheel from `from` on, for this moment. */
export const wheelsOf = (moment: Moment, bounds: Bounds, from: Unit): number[][] =>
  moment.slice(UNITS.indexOf(from)).map((_, index) => {
    const [low, high] = reach(moment.slice(0, UNITS.indexOf(from) + index), bounds)
    return Array.from({ length: high - low + 1 }, (__, step) => low + step)
  })
