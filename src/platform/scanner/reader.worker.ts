/*
 * Finds the codes in a picture and answers the one nearest to the middle, with a JPEG of the
 * picture. The library starts loading with the worker, and each message waits for it. Every
 * message gets one answer: the code, undefined for none, or a string for an error.
 */
import { prepareZXingModule, readBarcodes, type ReadResult } from 'zxing-wasm/reader'
import code from 'zxing-wasm/reader/zxing_reader.wasm?url'
import type { Kind, Scanned } from '.'

export interface Asked {
  picture: ImageBitmap | Blob
  kind: Kind
}

// By default the library would fetch its WebAssembly code from a foreign host.
const prepared = prepareZXingModule({ overrides: { locateFile: () => code }, fireImmediately: true })
// Keeps a failed load from counting as an unhandled rejection; the await below still throws it, so
// each request reports it.
prepared.catch(() => {})

const BARS = ['EAN13', 'EAN8', 'UPCA', 'UPCE', 'Codabar', 'Code39', 'Code93', 'Code128', 'ITF'] as const
const SQUARES = ['QRCode', 'Aztec', 'DataMatrix', 'MaxiCode', 'PDF417'] as const
const formats = { all: [...BARS, ...SQUARES], bar: [...BARS], qr: ['QRCode' as const] }

onmessage = async ({ data: { picture, kind } }: MessageEvent<Asked>) => {
  try {
    await prepared
    const image = picture instanceof Blob ? await createImageBitmap(picture) : picture
    const canvas = new OffscreenCanvas(image.width, image.height)
    const pen = canvas.getContext('2d', { willReadFrequently: true })!
    pen.drawImage(image, 0, 0)
    image.close()
    const found = await readBarcodes(pen.getImageData(0, 0, canvas.width, canvas.height), {
      formats: formats[kind],
      maxNumberOfSymbols: 8,
    })
    // Of several codes the one nearest to the middle is meant.
    const [best] = found.sort((one, other) => fromMiddle(one, canvas) - fromMiddle(other, canvas))
    if (!best) return postMessage(undefined)
    postMessage({
      text: best.text,
      format: best.format,
      corners: cornersOf(best).map(({ x, y }) => ({ x: x / canvas.width, y: y / canvas.height })),
      picture: await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.85 }),
    } satisfies Scanned)
  } catch (error) {
    postMessage(String(error))
  }
}

/**
 * The order runs around the code from its top left, and the answer's corners keep it.
 */
const cornersOf = ({ position: { topLeft, topRight, bottomRight, bottomLeft } }: ReadResult) => [
  topLeft,
  topRight,
  bottomRight,
  bottomLeft,
]

/**
 * Measures from the average of the four corners to the picture's middle, in pixels. In a picture
 * of 640 by 480, a code with corners from (100, 100) to (300, 200) has its middle at (200, 150),
 * which is 120 and 90 away from (320, 240), so the distance is 150.
 */
function fromMiddle(code: ReadResult, { width, height }: OffscreenCanvas): number {
  const corners = cornersOf(code)
  const middle = (side: 'x' | 'y') => corners.reduce((sum, corner) => sum + corner[side], 0) / 4
  return Math.hypot(middle('x') - width / 2, middle('y') - height / 2)
}
