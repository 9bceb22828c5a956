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
 * of its size. It steps in as long as this one isn't there, and where it can't work.
 */
let quick: Encoder | undefined
loadCodec({ locateFile: () => codecAddress }).then(
  ({ JPEGEncoder }: { JPEGEncoder: new () => Encoder }) => {
    quick = new JPEGEncoder()
    quick.setQuality(88)
    quick.setProgressive(false)
    quick.setSubSampling(2)
  },
  (error: unknown) => console.warn('Photos take longer without their encoder', error),
)

export async function toJpeg(canvas: OffscreenCanvas): Promise<Blob> {
  const photo = quick && (await encode(canvas, quick).catch(() => undefined))
  return photo ?? canvas.convertToBlob({ type: 'image/jpeg', quality: 0.88 })
}

/** Kept from photo to photo: getting so much memory takes longer than filling it. */
let pixels = new Uint32Array()

async function encode(canvas: OffscreenCanvas, encoder: Encoder): Promise<Blob> {
  const { width, height } = canvas
  if (pixels.length !== width * height) pixels = new Uint32Array(width * height)
  const frame = new VideoFrame(canvas, { timestamp: 0 })
  const { format } = frame
  await frame.copyTo(pixels).finally(() => frame.close())
  const red = { RGB: 0, BGR: 16 }[format?.slice(0, 3) ?? '']
  if (red === undefined) throw new Error(`Unknown pixels: ${format}`)

  const bytes = encoder.getDecodedBuffer({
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
  encoder.encode()
  return new Blob([encoder.getEncodedBuffer()], { type: 'image/jpeg' })
}
