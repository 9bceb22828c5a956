type Time = number | string

/**
 * Writes a time by a pattern of "yyyy", "MM", "dd", "hh", "mm" and "ss"; one letter leaves out the leading zero.
 * Ten digits are seconds, as some endpoints send them; everything else is milliseconds.
 */
export function date(time: Time, pattern = 'yyyy-MM-dd hh:mm:ss'): string {
  const number = Number.parseInt(String(time), 10)
  const moment = new Date(String(time).length === 10 ? number * 1000 : number)
  const written = pattern.replace(/y+/, (run) => String(moment.getFullYear()).slice(-run.length))
  return write(written, moment, (value, run) => (run.length > 1 ? pad(value) : String(value)))
}

export const dateHHMMSS = (time: Time, pattern = 'hh:mm:ss') => date(time, pattern)

/**
 * The date format of the order screens: always milliseconds, "YYYY" as well as "yyyy", two digits even for one
 * letter, "q" for the quarter and "S" for the milliseconds.
 */
export function dateFormat(time: Time, pattern?: string): string {
  const moment = new Date(Number.parseInt(String(time), 10))
  const written = (pattern || 'yyyy-MM-dd hh:mm:ss').replace(/y+/i, (run) =>
    String(moment.getFullYear()).slice(-run.length),
  )
  return write(written, moment, pad)
    .replace(/q+/, (run) => shorten(Math.floor(moment.getMonth() / 3) + 1, run))
    .replace(/S+/, (run) => shorten(moment.getMilliseconds(), run))
}

/** Only the first run of a letter counts, and only in its own case: "DD" and "HH" stay as they are. */
function write(pattern: string, moment: Date, put: (value: number, run: string) => string): string {
  return pattern
    .replace(/M+/, (run) => put(moment.getMonth() + 1, run))
    .replace(/d+/, (run) => put(moment.getDate(), run))
    .replace(/h+/, (run) => put(moment.getHours(), run))
    .replace(/m+/, (run) => put(moment.getMinutes(), run))
    .replace(/s+/, (run) => put(moment.getSeconds(), run))
}

const pad = (value: number) => String(value).padStart(2, '0')
const shorten = (value: number, run: string) => (run.length > 1 ? `00${value}`.slice(-2) : String(value))
