/*
 * Checks which part of a picture a view shows, that a watermark fits into the photo with all its
 * text, and when letters get an edge. The watermark is drawn with a fake pen that records the
 * text, so the tests need no canvas.
 */
import { expect, test } from 'vitest'
import { cropOf } from './crop'
import { drawWatermark, edgeOf, type Watermark } from './watermark'

// For the upright view the scale is the smaller of 4000 / 360 and 3000 / 480, which is 6.25. That
// gives 2250 × 3000, centred at x 875.
test.each([
  ['an upright view', { width: 360, height: 480 }, 1, { x: 875, y: 0, width: 2250, height: 3000 }],
  ['a view lying down', { width: 800, height: 400 }, 1, { x: 0, y: 500, width: 4000, height: 2000 }],
  ['twice as near', { width: 400, height: 300 }, 2, { x: 1000, y: 750, width: 2000, height: 1500 }],
])('a photo shows what %s shows', (_, view, zoom, part) =>
  expect(cropOf({ width: 4000, height: 3000 }, view, zoom)).toEqual(part),
)

/** Every letter as wide as it is high. */
function fakePen() {
  const written: string[] = []
  const pen = {
    font: '',
    // Takes the size from the second word of the font, so a word must stand before it: three
    // letters at `20px` are 60 wide.
    measureText: (text: string) => ({ width: text.length * Number.parseFloat(pen.font.split(' ')[1]!) }),
    fillText: (text: string) => written.push(text),
    fillStyle: '#000000',
  }
  // Names the pen lacks answer a function that does nothing, so other drawing calls pass
  // unnoticed.
  const rest = { get: (own: object, name: string) => (name in own ? Reflect.get(own, name) : () => {}) }
  return { pen: new Proxy(pen, rest) as unknown as OffscreenCanvasRenderingContext2D, written }
}

const water: Watermark = {
  title: '云栖里安防改造',
  content: '施工时间：2026-08-05 09:04\n服务地址：江苏省苏州市吴中区星湖街云栖里商业广场',
  waterOpacity: 10,
  placeLabel: '0',
  sliderSize: 100,
  sliderWidth: 100,
  titleBgColor: '#638ACB',
  titleTxtColor: '#FFFFFF',
  contentBgColor: '#FFFFFF',
  contentTxtColor: '#111111',
}

test.each([
  ['as it comes', {}],
  ['dragged out of sight', { waterX: 9000, waterY: 9000 }],
  ['in the upper right corner', { placeLabel: '3' }],
  ['as large as can be', { sliderSize: 150, sliderWidth: 150 }],
  ['for signing in', { templateType: 30, title: '', clock: '19:30', area: '' }],
  ['under a fixed text', { templateType: 60, heading: '放心交付', content: `放心交付\n${water.content}` }],
  ['far too long', { content: Array.from({ length: 40 }, () => water.content).join('\n') }],
])('a watermark %s stands whole in the photo, and says all it has to say', (_, more) => {
  const { pen, written } = fakePen()
  const asked = { ...water, ...more }
  const box = drawWatermark(pen, asked, { width: 2400, height: 4000, unit: 2400 / 360 })
  expect(Math.min(box.x, box.y)).toBeGreaterThan(0)
  expect(box.x + box.width).toBeLessThan(2400)
  expect(box.y + box.height).toBeLessThan(4000)
  // Sorted letters without spaces: line breaks and the order of drawing don't matter, but a lost
  // or doubled letter does.
  const signs = (text: string) => [...text.replaceAll(/\s/g, '')].sort().join('')
  expect(signs(written.join(''))).toBe(
    signs(asked.title + asked.content + ('clock' in more ? more.clock : '')),
  )
})

test('words keep an edge wherever their ground does not carry them', () => {
  expect(edgeOf('#111111', '#ffffff', 1)).toBeUndefined()
  expect(edgeOf('#111111', '#ffffff', 0)).toMatch(/255 255 255/)
  expect(edgeOf('#ffffff', '#638acb', 0.5)).toMatch(/0 0 0/)
  expect(edgeOf('#ffffff', '#ffffff', 1)).toMatch(/0 0 0/)
})
