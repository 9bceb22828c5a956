import { date } from '@/lib/date'

/** The mark of a day in a `MonthCalendar`. */
export interface DayMark {
  /** "2027-06-05" */
  date: string
  /** 1 leave, 2 something missing, late or early, 3 normal, 4 late and early, 6 made up. */
  info?: 1 | 2 | 3 | 4 | 6
  dayType?: '休' | '班' | ''
}

/** The day that was tapped. */
export interface ChosenDay {
  fulldate: string
  year: number
  month: number
  date: number
  extraInfo?: DayMark
  /** Every day from the first to the last, once both ends of a range are there. */
  range: { data: string[] }
}

export type Tone = 'primary' | 'warning' | 'danger' | 'success'
const TONES: Record<number, Tone> = { 1: 'primary', 6: 'primary', 2: 'warning', 4: 'danger' }

/** The colour of a day's dot; undefined for a day that is only marked as a rest or work day. */
export const toneOf = (mark?: DayMark): Tone | undefined =>
  !mark || (!mark.info && mark.dayType) ? undefined : (TONES[mark.info ?? 3] ?? 'success')

const NAMES: Record<number, string> = { 1: '请假', 2: '异常', 3: '正常', 4: '迟到早退', 6: '补卡' }
/** The name of a day's mark, for screen readers. */
export const markNameOf = (mark?: DayMark): string =>
  mark ? [mark.dayType, mark.info ? NAMES[mark.info] : ''].filter(Boolean).join('，') || '有记录' : ''

const partsOf = (day: string) => day.split('-').map(Number) as [number, number, number]

/** The grid of a month ("2027-06"), with weeks from Sunday on; undefined for the cells before the first. */
export function monthGrid(month: string): (string | undefined)[] {
  const [year, number] = partsOf(month)
  const count = new Date(year, number, 0).getDate()
  const blanks = new Date(year, number - 1, 1).getDay()
  return [
    ...Array.from({ length: blanks }, () => undefined),
    ...Array.from({ length: count }, (_, at) => `${month}-${String(at + 1).padStart(2, '0')}`),
  ]
}

/** Adds a number of months. */
export function monthsLater(month: string, months: number): string {
  const [year, number] = partsOf(month)
  return date(+new Date(year, number - 1 + months, 1), 'yyyy-MM')
}

/** All days between two, in whichever order these are given. */
export function daysBetween(one: string, other: string): string[] {
  const [first, last] = one < other ? [one, other] : [other, one]
  const [year, month, day] = partsOf(first)
  const days: string[] = []
  for (let at = 0; days.at(-1) !== last; at++)
    days.push(date(+new Date(year, month - 1, day + at), 'yyyy-MM-dd'))
  return days
}
