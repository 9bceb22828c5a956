/** Lengths of time in seconds, as clocks show them. */

const two = (part: number) => String(Math.floor(part)).padStart(2, '0')

/** 307 → "05:07"; more than an hour stays in minutes. */
export const inMinutes = (seconds: number): string => `${two(seconds / 60)}:${two(seconds % 60)}`

/** 307 → "5:07", where there is little room. */
export const inFewSigns = (seconds: number): string => `${Math.floor(seconds / 60)}:${two(seconds % 60)}`

/** With its hours if there are any, and with parts of a second: 61 → "01:01", 3601 → "01:00:01"; null for none. */
export function convertSecondsToTime(seconds?: number | null): string | null {
  if (!seconds) return null
  const whole = Math.floor(seconds)
  const text = whole < 3600 ? inMinutes(whole) : duringStr(whole)
  return text + String(seconds).slice(String(whole).length)
}

/** Always with its hours: 307 → "00:05:07". */
export const duringStr = (seconds = 0): string =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(two).join(':')
