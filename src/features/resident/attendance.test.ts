/*
 * Checks that the calendar's mark and the summary below it agree on the same attendance record.
 * The table covers finished days, the last test days of rest and the current day.
 */
import { expect, it } from 'vitest'
import type { AttendanceDay } from '@/api/records/resident'
import { markOf, summaryOf } from './attendance'

const schedule = { start: '09:00', end: '18:00' }
/**
 * An empty time becomes null, as for a clock-in that didn't happen. The times are read in the
 * local zone, as `timeOf` reads the schedule, so the results don't depend on where the tests run.
 */
const day = (startType: number | null, endType: number | null, came = '', left = ''): AttendanceDay => ({
  date: '2027-03-05',
  startType,
  endType,
  vacationType: '',
  startWorkTime: came ? +new Date(`2027-03-05T${came}`) : null,
  endWorkTime: left ? +new Date(`2027-03-05T${left}`) : null,
})

// After the record come the mark's number, the joined state texts, the tone and the end of the
// line. With 09:05 to 18:00 only `late` holds, which gives 2; with 09:05 to 17:50 both hold, which
// gives 4.
it.each([
  ['late', day(3, 3, '09:05', '18:00'), 2, '迟到', 'warning', '打卡2次'],
  ['early', day(3, 3, '08:55', '17:50'), 2, '正常早退', 'warning', '打卡2次'],
  ['late and early', day(3, 3, '09:05', '17:50'), 4, '迟到早退', 'warning', '打卡2次'],
  ['to the second', day(3, 3, '09:00', '18:00'), 3, '正常', 'success', '打卡2次'],
  ['on leave, and no clock-out', day(1, 2), 2, '请假', 'warning', '请假'],
  ['on leave', day(1, 1), 1, '请假', 'primary', '请假'],
  ['forgotten', day(3, 2, '08:58'), 2, '缺卡', 'warning', '打卡1次'],
  ['made up in the evening', day(3, 6, '08:58'), 6, '正常', 'success', '打卡1次'],
  ['made up in the morning', day(6, 3, '', '18:02'), 6, '补卡', 'primary', '打卡1次'],
])('a day %s', (_, record, info, text, tone, end) => {
  // The day after the record's date, so that the summary doesn't take the short way for today.
  const summary = summaryOf(record, schedule, '2027-03-06')
  const told = summary.states.map((state) => state.text).join('')
  expect([markOf(record, schedule)?.info, told, summary.tone]).toEqual([info, text, tone])
  expect(summary.line).toBe(`3月5日${end}`)
})

it('a day of rest has no dot, an ordinary one without clocks no mark; today counts when it is over', () => {
  const rest = { ...day(null, null), vacationType: '1' }
  expect(markOf(rest, schedule)).toEqual({ date: '2027-03-05', dayType: '休' })
  expect(markOf(day(null, null), schedule)).toBeUndefined()
  const today = (record: AttendanceDay) => summaryOf(record, schedule, '2027-03-05')
  expect(today(day(3, null, '09:30'))).toMatchObject({ line: '3月5日', states: [{ text: '今天' }] })
  expect(today(day(3, 3, '09:30', '18:00')).line).toBe('3月5日打卡2次')
})
