/*
 * Converts every icon to a path and lists the names of those with characters that path data can't
 * contain, such as a leftover "undefined".
 */
import { expect, it } from 'vitest'
import * as core from './core'
import * as more from './more'
import { outline } from './outline'

it('every icon consists of shapes that can be drawn in one stroke', () => {
  const drawn = /^[MmLlHhVvCcSsQqTtAaZz\d\s.,e-]+$/
  const icons = Object.entries({ ...core, ...more })
  expect(icons.filter(([, drawing]) => !drawn.test(outline(drawing))).map(([name]) => name)).toEqual([])
})
