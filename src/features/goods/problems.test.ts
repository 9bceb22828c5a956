/*
 * Checks that the fourth part of a label is taken, where an empty line counts as a part.
 */
import { expect, it } from 'vitest'
import { serialOnLabel } from './problems'

it.each([
  ['枪式摄像机\r\nLT-C420\r\n2026-11\r\nLT2611037', 'LT2611037'],
  ['枪式摄像机  LT-C420  2026-11  LT2611037', 'LT2611037'],
  ['枪式摄像机\n\nLT-C420 (4MP)\n2026-11\nLT2611037', '2026-11'],
  ['LT2611037', ''],
])('finds the serial number of %j', (label, serial) => expect(serialOnLabel(label)).toBe(serial))
