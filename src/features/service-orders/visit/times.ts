import { MINUTE, now } from '@/lib/time'

/** "2024-05-06 14:30", with or without its zeros and seconds, as milliseconds of local time. */
export function momentOf(text: string): number {
  const [year, month, day, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return +new Date(year!, month! - 1, day, hour, minute, second)
}

/**
 * A moment to the minute as long as it lies ahead, else nothing: what has passed can't be agreed any more. Who is
 * at the door already agrees on "now", which is over before he has filled in the rest.
 */
export const stillAhead = (text: string | undefined): string =>
  text && momentOf(text) > now() - 30 * MINUTE ? text.slice(0, 16) : ''
