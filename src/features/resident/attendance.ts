import { CLOCKED, type AttendanceDay } from '@/api/records/resident'
import type { DayMark, Tone } from '@/ui/month'

/** The working hours at the site, as "09:00". Empty: nobody can be late or leave early. */
export interface Schedule {
  start: string
  end: string
}

const timeOf = (day: string, time: string) =>
  time ? +new Date(`${day}T${time.padStart(5, '0')}`) : Number.NaN

/** Whether the engineer was late or left early. It needs both clock-in and clock-out. */
function punctuality({ date, startWorkTime, endWorkTime }: AttendanceDay, { start, end }: Schedule) {
  return {
    late: !!startWorkTime && startWorkTime > timeOf(date, start),
    early: !!endWorkTime && endWorkTime < timeOf(date, end),
  }
}

const is = (day: AttendanceDay, type: number) =>
  Number(day.startType) === type || Number(day.endType) === type

const DAY_TYPES: Record<string, DayMark['dayType']> = { 1: '休', 0: '班' }

/** The mark of a day in the calendar; undefined for an ordinary day without clock-ins. */
export function markOf(day: AttendanceDay, schedule: Schedule): DayMark | undefined {
  const dayType = DAY_TYPES[day.vacationType ?? ''] ?? ''
  const mark = { date: day.date, dayType }
  const { leave, missing, clocked, madeUp } = CLOCKED
  const type = Number(day.startType)
  if (![leave, missing, clocked, madeUp].includes(type as never)) return dayType ? mark : undefined
  if (is(day, madeUp)) return { ...mark, info: 6 }
  if (is(day, missing)) return { ...mark, info: 2 }
  if (is(day, leave)) return { ...mark, info: 1 }
  // Clocked in, but not out yet.
  if (Number(day.endType) !== clocked) return { ...mark, info: 3 }
  const { late, early } = punctuality(day, schedule)
  return { ...mark, info: late && early ? 4 : late || early ? 2 : 3 }
}

interface State {
  icon: string
  text: string
}

/** The text for a day without clock-ins, by the official calendar. */
const FREE: Record<string, string> = { 1: '休息日', 0: '工作日' }

/** The summary of the chosen day, below the calendar. */
export interface Summary {
  /** "3月5日打卡2次" */
  line: string
  states: State[]
  tone: Tone
  /** The engineer has clocked in or out on this day. */
  clocked: boolean
}

export function summaryOf(day: AttendanceDay, schedule: Schedule, today: string): Summary {
  const { date, startWorkTime, endWorkTime } = day
  const parts = date.split('-')
  const written = parts.length === 3 ? `${Number(parts[1])}月${Number(parts[2])}日` : date
  const count = [startWorkTime, endWorkTime].filter(Boolean).length
  const clocked = count > 0
  if (date === today) {
    const line = written + (endWorkTime ? '打卡2次' : '')
    return { line, states: [{ icon: '', text: '今天' }], tone: 'success', clocked }
  }

  const { leave, missing, madeUp } = CLOCKED
  const { late, early } = punctuality(day, schedule)
  const line = written + (count ? `打卡${count}次` : '')
  if (is(day, leave)) {
    const tone = is(day, missing) ? 'warning' : 'primary'
    return { line: `${line}请假`, states: [{ icon: '假', text: '请假' }], tone, clocked }
  }
  if (is(day, missing)) return { line, states: [{ icon: '缺', text: '缺卡' }], tone: 'warning', clocked }
  if (Number(day.startType) === madeUp)
    return { line, states: [{ icon: '补', text: '补卡' }], tone: 'primary', clocked }
  if (Number(day.startType) !== CLOCKED.clocked) {
    const text = FREE[day.vacationType ?? '']
    return { line, states: text ? [{ icon: '', text }] : [], tone: 'success', clocked }
  }
  const states = [late ? { icon: '迟', text: '迟到' } : { icon: '常', text: '正常' }]
  if (early) states.push({ icon: '退', text: '早退' })
  return { line, states, tone: late || early ? 'warning' : 'success', clocked }
}
