/*
 * Checks how a document's kind follows from its name, and how appended extensions are removed from
 * addresses.
 */
import { expect, test } from 'vitest'
import { kindOf, plainAddress } from './kind'

test.each([
  ['规程.PDF', 'pdf'],
  ['说明.docx', 'word'],
  ['旧说明.doc', 'old'],
  ['现场.JPG', 'picture'],
  ['2027.01.01 现场记录', undefined],
])('%s is shown as %s', (name, kind) => {
  expect(kindOf(name)).toBe(kind)
})

// Only "&.pdf" or an extension after the value of `attachCode` or `fileId` goes; dots in a path
// stay.
test.each([
  ['https://files/download?attachCode=c0de&.pdf', 'https://files/download?attachCode=c0de'],
  ['https://files/download?attachCode=c0de.pdf', 'https://files/download?attachCode=c0de'],
  ['https://files/plans/a.v2.pdf', 'https://files/plans/a.v2.pdf'],
  ['phone:/temp/a&b.pdf', 'phone:/temp/a&b.pdf'],
])('%s is loaded from %s', (address, plain) => {
  expect(plainAddress(address)).toBe(plain)
})
