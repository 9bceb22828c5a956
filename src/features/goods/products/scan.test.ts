/*
 * Covers a bare serial number, one between spaces, a full label and an empty text.
 */
import { expect, test } from 'vitest'
import { serialIn } from './scan'

test.each([
  ['LT2611037', 'LT2611037'],
  [' HJ2206-00871 ', 'HJ2206-00871'],
  ['枪式摄像机 4MP\r\nLT-C420\r\n2026-11\r\nLT2611037', 'LT2611037'],
  ['', ''],
])('%j contains the serial number %s', (label, serial) => expect(serialIn(label)).toBe(serial))
