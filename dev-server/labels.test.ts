/*
 * Registers labels of three kinds, fetches each as drawn on its box and reads it back with a
 * barcode reader, which must find the same text.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import sharp from 'sharp'
import { expect, it } from 'vitest'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { labels, type Label } from './labels'
import { web } from './web'

const code = createRequire(import.meta.url).resolve('zxing-wasm/reader/zxing_reader.wasm')
prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync(code)).buffer } })

const some: Label[] = [
  { text: 'QV2100-000123', title: '四百万像素全彩筒型网络摄像机（含支架与防水盒）' },
  { text: 'https://example.com/?a=1&b=二', title: '产品二维码', kind: 'QRCode' },
  { text: 'DM<7>', title: '主板', kind: 'DataMatrix' },
]
labels('测试', () => some)

it.each(some)('a camera reads the label $text', async ({ text }) => {
  const drawing = await web.request(`/dev/boxed/${encodeURIComponent(text)}`)
  const picture = sharp(Buffer.from(await drawing.arrayBuffer()))
    .resize(1600)
    .ensureAlpha()
  // Takes the bare pixels, four bytes each, as image data needs them; hence the alpha channel
  // above.
  const { data, info } = await picture.raw().toBuffer({ resolveWithObject: true })
  const image = {
    data: new Uint8ClampedArray(data),
    width: info.width,
    height: info.height,
    colorSpace: 'srgb',
  }
  // An empty list of formats lets the reader look for every kind, as it isn't told which one was
  // drawn.
  const [found] = await readBarcodes(image as unknown as ImageData, { formats: [] })
  expect(found?.text).toBe(text)
})
