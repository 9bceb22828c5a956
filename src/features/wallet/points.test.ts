/*
 * Checks how periods are cut into days and milliseconds, and how points get their sign.
 */
import { expect, test } from 'vitest'
import { lastWeek, signed, wholeDays } from './points'

// Months count from 0, so the end is one millisecond before 9 March. Invalid days give 0 and the
// largest safe integer.
test('the last of some days counts whole, by the clock of the place', () => {
  const { days, start, end } = wholeDays('2026-03-02', '2026/03/08')
  expect(days).toEqual(['2026/03/02', '2026/03/08'])
  expect([start, end]).toEqual([+new Date(2026, 2, 2), +new Date(2026, 2, 9) - 1])
  expect(wholeDays('', 'x')).toMatchObject({ start: 0, end: Number.MAX_SAFE_INTEGER })
})

test('a period of its own is the last seven days', () => {
  const now = +new Date(2026, 2, 9, 15, 30)
  expect(lastWeek(now)).toEqual({ days: ['2026/03/02', '2026/03/09'], start: now - 604_800_000, end: now })
})

test.each([
  [0, '+0'],
  [3, '+3'],
  [-2, '-2'],
])('a change of %s reads %s', (points, text) => expect(signed(points)).toBe(text))
