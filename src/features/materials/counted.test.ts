/*
 * Checks the count that a stock-take row begins with. The last count moves by the change of the
 * expected number: 12 counted, with 14 expected then and 13 now, gives 11.
 */
import { expect, test } from 'vitest'
import { untouchedCount } from './counted'

test.each([
  ['the first count begins with the expected number', null, 14, undefined, 14],
  ['none was missing, and one was handed out since then', 14, 13, 14, 13],
  ['two were missing, and one was handed out since then', 12, 13, 14, 11],
  ['there was one too many, and three arrived since then', 15, 17, 14, 18],
  ['the number that was expected then is unknown', 14, 13, undefined, 13],
  ['it is unknown, and two are missing', 12, 14, undefined, 12],
])('%s', (_, remainingCount, expectedCount, then, count) => {
  expect(untouchedCount({ remainingCount, expectedCount }, then)).toBe(count)
})
