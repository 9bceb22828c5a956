/** 61 → "01:01", an hour and more → "01:00:01"; null for none. */
export function convertSecondsToTime(seconds?: number | null): string | null {
  if (!seconds) return null
  const two = (part: number) => (part < 10 ? `0${part}` : String(part))
  const hours = Math.floor(seconds / 3600)
  const minutes = Math.floor((seconds % 3600) / 60)
  return `${hours ? `${two(hours)}:` : ''}${two(minutes)}:${two(seconds % 60)}`
}

/** The length of a film, always with its hours: 307 → "00:05:07". */
export function duringStr(seconds = 0): string {
  const parts = [seconds / 3600, (seconds % 3600) / 60, seconds % 60]
  return parts.map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')
}
