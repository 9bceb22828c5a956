/** Formats durations, given in seconds. */

const two = (part: number) => String(Math.floor(part)).padStart(2, '0')

/** 307 → "05:07"; more than an hour stays in minutes. */
export const inMinutes = (seconds: number): string => `${two(seconds / 60)}:${two(seconds % 60)}`

/** 307 → "5:07", where there is little room. */
export const inFewSigns = (seconds: number): string => `${Math.floor(seconds / 60)}:${two(seconds % 60)}`

/** "01:01" for 61, "01:00:01" for 3601: hours only if there are any, and parts of a second; null for no value. */
export function convertSecondsToTime(seconds?: number | null): string | null {
  if (!seconds) return null
  const whole = Math.floor(seconds)
  const text = whole < 3600 ? inMinutes(whole) : duringStr(whole)
  return text + String(seconds).slice(String(whole).length)
}

/** Always with hours: 307 → "00:05:07". */
export const duringStr = (seconds = 0): string =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(two).join(':')
