/*
 * Checks the previous month, the sum of grades and the units.
 */
import { expect, test } from 'vitest'
import { lastMonth, totalOf, unitOf } from './quality'

// 31 March must give February although that has no 31st day, and January must go back a year.
test.each([
  [new Date(2026, 2, 31), '2026/02'],
  [new Date(2027, 0, 5), '2026/12'],
])('on %s the last month is %s', (day, month) => expect(lastMonth(+day)).toBe(month))

// 0.1 + 0.2 needs the rounding to come to 0.3.
test.each([
  [[12.5, 20.25], 32.75],
  [[30, 40], 70],
  [[0.1, 0.2], 0.3],
  [[], 0],
])('grades %j come to %s', (grades, total) =>
  expect(totalOf(grades.map((grade) => ({ grade, qualityName: '', qualityValue: 0, qualityType: '' })))).toBe(
    total,
  ),
)

test('units', () => expect(['1', '4', '5', '9'].map(unitOf)).toEqual(['%', '%', '分', '']))
