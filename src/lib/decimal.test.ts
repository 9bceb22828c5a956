/*
 * Checks sums, products, rounding and the written forms of amounts against exact results, so a
 * floating point remainder such as 0.30000000000000004 fails.
 */
import { expect, it } from 'vitest'
import { money, round, sum, times, yuan } from './decimal'

// Null counts as 0 but undefined is skipped, so a list without numbers gives undefined.
it.each([
  [[0.1, 0.2], 0.3],
  [['1.25', 2], 3.25],
  [[1e-7, 1], 1.0000001],
  [['', null], 0],
  [['三', 4.5, undefined], 4.5],
  [['三', undefined], undefined],
  [Array(1000).fill(0.01), 10],
])('adds %j', (values, total) => expect(sum(values)).toBe(total))

it('multiplies and rounds as told', () => {
  // 1.005 and 1.115 are stored slightly below the half and go down; 0.125 is exact and goes up.
  expect(times(1.1, 3)).toBe(3.3)
  expect(times(0.007, 1000)).toBe(7)
  expect([round(1.005), round(0.125), round(1.115)]).toEqual([1, 0.13, 1.11])
})

it.each([
  [828210, '¥828,210.00', '+¥828,210.00', '828,210', '+828,210'],
  ['-150.5', '-¥150.50', '-¥150.50', '-150.50', '-150.50'],
  ['1334.00', '¥1,334.00', '+¥1,334.00', '1,334.00', '+1,334.00'],
  [0, '¥0.00', '¥0.00', '0', '0'],
  [undefined, '¥0.00', '¥0.00', '', ''],
  ['未报价', '¥0.00', '¥0.00', '未报价', '未报价'],
])('writes %j yuan as %s, as a change %s; before the unit as %s and %s', (amount, ...texts) =>
  expect([yuan(amount), yuan(amount, '+'), money(amount), money(amount, '+')]).toEqual(texts),
)
