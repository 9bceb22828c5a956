import { expect, test } from 'vitest'
import { untouchedCount } from './counted'

test.each([
  ['a first count begins with what should be there', null, 14, undefined, 14],
  ['one was handed out since all were there', 14, 13, 14, 13],
  ['one was handed out since two were missing', 12, 13, 14, 11],
  ['three came since one was found too many', 15, 17, 14, 18],
  ['nobody knows what was expected then', 14, 13, undefined, 13],
  ['nobody knows it, and two are missing', 12, 14, undefined, 12],
])('%s', (_, remainingCount, expectedCount, then, count) => {
  expect(untouchedCount({ remainingCount, expectedCount }, then)).toBe(count)
})
