/*
 * Checks in tables how withdrawal amounts are worked out and formatted, and from which moment tax
 * counts as withheld.
 */
import { expect, test } from 'vitest'
import { arrived, arriving, isWithheld } from './amounts'

// Without an amount after tax, 100 − 8 gives 92.00; a given 88.5 takes precedence, and -1 becomes
// 0.00.
test.each([
  [100, 120, 0, '0.00'],
  [100, 8, undefined, '92.00'],
  [100, 8, 88.5, '88.50'],
  ['—', '2', -1, '0.00'],
])('of %s less %s (%s) arrives %s', (amount, tax, after, arrives) =>
  expect(arriving(amount, tax, after)).toBe(arrives),
)

// The sign is dropped, and an `afterTaxAmount` of 0 counts as given.
test.each([
  [{ withdrawAmount: -100, tax: 8 }, '92.00'],
  [{ withdrawAmount: -100, tax: 8, afterTaxAmount: -50 }, '50.00'],
  [{ withdrawAmount: 100, tax: 8, afterTaxAmount: 0 }, '0.00'],
])('of the withdrawal %j arrived %s', (withdrawal, came) => expect(arrived(withdrawal)).toBe(came))

test.each([
  ['2026-11-19 00:00:00', true],
  ['2026-11-18 23:59:59', false],
  ['', false],
])('tax was withheld at "%s": %s', (time, withheld) => expect(isWithheld(time)).toBe(withheld))
