/*
 * Checks how photos are scaled, how their texts are broken into lines, and where text boxes may
 * stand.
 */
import { expect, it } from 'vitest'
import { wrap } from '@/platform/pictures/marks'
import { fits, getImgScale, raised } from './drawing'

it.each([
  ['as wide as its room', 4000, 3000, 0.09],
  ['as high', 3000, 4000, 0.12],
  ['small, and enlarged', 180, 90, 2],
])('shows a photo %s', (_, width, height, scale) => {
  // A width of 4000 in 360 gives 0.09; 90 by 180 pixels grow twofold, as scales above 1 are
  // allowed.
  expect(getImgScale(width, height, 360, height > width ? 480 : 600)).toBeCloseTo(scale)
})

it.each([
  ['柜门锁损坏需更换锁芯', ['柜门锁损坏需', '更换锁芯']],
  ['A1柜 B2', ['A1柜 B2']],
  ['一\n二', ['一', '二']],
  ['一二三四五六\n七', ['一二三四五六', '七']],
  ['', ['']],
])('breaks %j so that each sign stands in one line', (text, lines) => {
  // Six wide signs take 96 of 100.
  expect(wrap(text, (sign) => (sign < '~' ? 8 : 16), 100)).toEqual(lines)
})

it('keeps words within the photo', () => {
  const area = { width: 360, height: 480 }
  // The limits are 360 - 124 = 236 and 480 - 70 = 410.
  expect([fits(236, 410, area), fits(237, 0, area), fits(0, 411, area), fits(-1, 0, area)]).toEqual([
    true,
    false,
    false,
    false,
  ])
  expect([fits(0, 410, area, 5), raised(410, area, 5)]).toEqual([false, 351])
})
