/*
 * Pins down how amounts are cleaned while typing, normalised after editing and multiplied by
 * prices.
 */
import { expect, it } from 'vitest'
import type { QuantityRow } from '@/api/records/quantity'
import { getNumber, amountWhole, moneyOf, rowTotalOf } from './amounts'

it.each([
  ['.', '0.'],
  ['.5', '0.5'],
  ['8.60975', '8.609'],
  ['1234567', '1234567'],
  ['1.2.3', '1.23'],
  ['约12台', '12'],
  ['', ''],
])('%s is typed as %s', (typed, amount) => expect(getNumber(typed)).toBe(amount))

it('is a valid number after editing', () =>
  expect(['', '0.', '007', '2.50'].map(amountWhole)).toEqual(['', '0', '7', '2.5']))

it('calculates prices without rounding errors', () => {
  const rows = [{ unitPrice: 2.35 }, { unitPrice: '0.1' }, { unitPrice: null }] as QuantityRow[]
  expect(rows.map((row) => rowTotalOf(row, '3'))).toEqual(['7.05', '0.30', '0.00'])
  // An empty amount leaves the total blank, unlike a missing price, which gives "0.00".
  expect(rowTotalOf(rows[0]!, '')).toBe('')
  // With 3 of each row: 7.05 + 0.30 + 0 = 7.35.
  expect(moneyOf(rows, () => '3')).toBe('7.35')
})
