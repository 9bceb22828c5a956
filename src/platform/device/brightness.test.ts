/*
 * Checks when a changed screen brightness is put back and when it is left alone.
 */
import { expect, test } from 'vitest'
import { brightnessToRestore } from './brightness'

// In the last row 0.985 is extreme, but only 0.015 from 0.97, within the tolerance of 0.02.
test.each([
  ['the automatic was switched off', [0.5, 1], [1, 0], { value: 0.5, mode: 1 }],
  ['glaring', [0.4, 0], [0.99, 0], { value: 0.4 }],
  ['dark', [0.4, -1], [0, -1], { value: 0.4 }],
  ['the user chose another', [0.4, 0], [0.6, 0], undefined],
  ['always nearly as bright', [0.97, 0], [0.985, 0], undefined],
] as const)('%s: %o, now %o', (_, [value, mode], now, wanted) => {
  expect(brightnessToRestore({ value, mode }, { value: now[0], mode: now[1] })).toEqual(wanted)
})
