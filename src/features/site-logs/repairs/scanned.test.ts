/*
 * Checks that only the first piece of a scanned code counts, and that empty brackets give an empty
 * text.
 */
import { expect, test } from 'vitest'
import { serialOf } from './scanned'

test.each([
  ['LT2611037', 'LT2611037'],
  ['LT2611037(V2)\r\nLT-C420', 'LT2611037'],
  ['LT2611037  LT-C420', 'LT2611037'],
  ['(LT2611037)', 'LT2611037'],
  ['()\r\n', ''],
])('%j is the serial number %s', (scanned, serial) => expect(serialOf(scanned)).toBe(serial))
