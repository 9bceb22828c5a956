/*
 * Checks which rows are drawn at a scroll position, and that the room of the others keeps the
 * table's full height.
 */
import { expect, it } from 'vitest'
import { nearRows } from './nearRows'

const whole = ({ from, to, above, below }: ReturnType<typeof nearRows>, height = 40) =>
  above + (to - from) * height + below

// Unmeasured parts count as 800 px. At 20,000 with 600 visible, parts touching 19,400 to 21,200
// are drawn: 24 to 26, so rows 480 to 540.
it.each([
  ['a short table', 60, 0, [0, 60]],
  ['the start', 1000, 0, [0, 40]],
  ['the middle', 1000, 20_000, [480, 540]],
  ['the end', 1000, 39_400, [960, 1000]],
  ['beyond the end, after rows have gone', 1000, 90_000, [960, 1000]],
])('draws what is near: %s', (_says, count, top, [from, to]) => {
  const near = nearRows(count, [], top, 600)
  expect([near.from, near.to]).toEqual([from, to])
  if (count > 60) expect(whole(near)).toBe(40_000)
})

it('keeps the room of rows as high as they were', () => {
  const near = nearRows(100, [1600, 1600], 3000, 500)
  expect([near.from, near.above]).toEqual([20, 1600])
})
