import loadCodec from '@cornerstonejs/codec-libjpeg-turbo-8bit/wasmjs'
import codecAddress from '@cornerstonejs/codec-libjpeg-turbo-8bit/wasm?url'

interface Encoder {
  getDecodedBuffer(frame: {
    width: number
    height: number
    bitsPerSample: 8
    componentCount: 3
    isSigned: false
  }): Uint8Array
  setQuality(quality: number): void
  setProgressive(on: boolean): void
  /** 2: half the colour in both directions, as cameras do. */
  setSubSampling(way: 0 | 1 | 2): void
  encode(): void
  getEncodedBuffer(): Uint8Array<ArrayBuffer>
}

/**
 * The browser's own encoder looks for the best tables for each photo, which takes twice as long and saves a tenth
 * of its size. It steps in where this one can't work.
 */
const encoder: Promise<Encoder> = loadCodec({ locateFile: () => codecAddress }).then(
  ({ JPEGEncoder }: { JPEGEncoder: new () => Encoder }) => {
    const made = new JPEGEncoder()
    made.setQuality(92)
    made.setProgressive(false)
    made.setSubSampling(2)
    return made
  },
)
encoder.catch((error) => console.warn('Photos take longer without their encoder', error))

export const toJpeg = (canvas: OffscreenCanvas): Promise<Blob> =>
  encodeQuickly(canvas).catch(() => canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 }))

/** Kept from photo to photo: getting so much memory takes longer than filling it. */
let pixels = new Uint32Array()

async function encodeQuickly(canvas: OffscreenCanvas): Promise<Blob> {
  const quick = await encoder
  const { width, height } = canvas
  if (pixels.length !== width * height) pixels = new Uint32Array(width * height)
  const frame = new VideoFrame(canvas, { timestamp: 0 })
  const { format } = frame
  await frame.copyTo(pixels).finally(() => frame.close())
  const red = { RGB: 0, BGR: 16 }[format?.slice(0, 3) ?? '']
  if (red === undefined) throw new Error(`Unknown pixels: ${format}`)

  const bytes = quick.getDecodedBuffer({
    width,
    height,
    bitsPerSample: 8,
    componentCount: 3,
    isSigned: false,
  })
  for (let from = 0, to = 0; from < pixels.length; from++) {
    const pixel = pixels[from]!
    bytes[to++] = pixel >> red
    bytes[to++] = pixel >> 8
    bytes[to++] = pixel >> (16 - red)
  }
  quick.encode()
  return new Blob([quick.getEncodedBuffer()], { type: 'image/jpeg' })
}
