import { thisMinute } from '@/lib/day'
import { MINUTE } from '@/lib/time'

/** Parses a local time such as "2024-05-06 14:30", with or without leading zeros and seconds, into milliseconds. */
export function momentOf(text: string): number {
  const [year, month, day, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return +new Date(year!, month! - 1, day, hour, minute, second)
}

/**
 * The time if it isn't over, else an empty text, since nobody can agree on a time in the past. The last half hour still
 * counts: an engineer at the door chooses "now", and then needs some time for the rest of the form.
 */
export const stillAhead = (text: string | undefined): string =>
  text && momentOf(text) > thisMinute() - 30 * MINUTE ? text.slice(0, 16) : ''
