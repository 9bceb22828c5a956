/*
 * Checks the calendar's date arithmetic, including leap years and turns of the year, and the
 * choice of a day's dot.
 */
import { expect, it } from 'vitest'
import { daysBetween, monthGrid, monthsLater, toneOf } from './month'

it('a month stands below its weekdays', () => {
  const grid = monthGrid('2027-08') // begins on a Sunday
  expect([grid[0], grid.length]).toEqual(['2027-08-01', 31])
  // February 2028 begins on a Tuesday, so two blanks precede it and the 29th has index 2 + 28 =
  // 30.
  expect(monthGrid('2028-02').indexOf('2028-02-29')).toBe(30)
  expect([monthsLater('2026-12', 1), monthsLater('2027-01', -1)]).toEqual(['2027-01', '2026-12'])
})

it.each([
  ['2027-06-08', '2027-06-06', ['2027-06-06', '2027-06-07', '2027-06-08']],
  ['2026-12-31', '2027-01-01', ['2026-12-31', '2027-01-01']],
  ['2027-06-08', '2027-06-08', ['2027-06-08']],
])('from %s to %s', (one, other, days) => expect(daysBetween(one, other)).toEqual(days))

// A mark without `info` counts as normal unless it has a `dayType`, which alone gives no dot.
it('only days with something to tell have a dot', () => {
  const day = { date: '2027-06-05' }
  const marks = [
    undefined,
    day,
    { ...day, dayType: '休' },
    { ...day, dayType: '班', info: 3 },
    { ...day, info: 6 },
  ]
  expect(marks.map((mark) => toneOf(mark as never))).toEqual([
    undefined,
    'success',
    undefined,
    'success',
    'primary',
  ])
})
