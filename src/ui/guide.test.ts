/*
 * Checks the highlight and its tip on a page of 360 by 780 px, each case comparing just the values
 * it names. The last box ends at 400, below the middle at 390.
 */
import { expect, it } from 'vitest'
import { lightOn } from './guide'

const page = { width: 360, height: 780 }
it.each([
  [
    'at the left edge',
    { left: 0, top: 100, width: 80, height: 40 },
    { light: { left: 10 }, shift: 0, above: false },
  ],
  ['as wide as the page', { left: 0, top: 100, width: 360, height: 40 }, { light: { width: 340 } }],
  ['at the right edge', { left: 300, top: 100, width: 50, height: 40 }, { shift: -150 }],
  ['in the lower half', { left: 20, top: 360, width: 50, height: 40 }, { above: true }],
])('lights a thing %s', (_, target, place) => expect(lightOn(target, page)).toMatchObject(place))
