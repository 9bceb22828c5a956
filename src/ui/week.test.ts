/*
 * Tries the date arithmetic where a year turns; 2027-06-06 is itself a Sunday, so its week begins
 * with it.
 */
import { expect, it } from 'vitest'
import { weekOf, weeksLater } from './week'

it('a week runs from Sunday to Saturday, across months and years', () => {
  const week = weekOf('2025-01-01')
  expect([week[0], week[3], week[6], week.length]).toEqual(['2024-12-29', '2025-01-01', '2025-01-04', 7])
  expect(weekOf('2027-06-06')[0]).toBe('2027-06-06')
  expect(weeksLater('2025-01-01', -1)).toBe('2024-12-25')
})
