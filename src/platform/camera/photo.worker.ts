import { cropOf, type Size } from './crop'
import { drawWatermark, type Watermark } from './watermark'

export interface Shot {
  /** The picture, where the camera takes one by itself; else the newest frame counts. */
  picture?: ImageBitmap | Blob
  /** How large the preview is, in points: the photo shows the same part. */
  view: Size
  zoom: number
  water?: Watermark
  logo?: ImageBitmap
}

export interface Photo {
  photo: Blob
  /** The same, small enough for a corner of the screen. */
  thumb: Blob
}

type Asked = { frames: ReadableStream<VideoFrame> } | Shot

let newest: VideoFrame | undefined

onmessage = async ({ data }: MessageEvent<Asked>) => {
  if ('frames' in data) return follow(data.frames)
  try {
    postMessage(await develop(data))
  } catch (error) {
    postMessage(String(error))
  }
}

/** Holds the newest frame, and only that: a camera has few to give. */
async function follow(frames: ReadableStream<VideoFrame>) {
  const reader = frames.getReader()
  for (;;) {
    const { value, done } = await reader.read()
    newest?.close()
    newest = value
    if (done) return
  }
}

async function develop({ picture, view, zoom, water, logo }: Shot): Promise<Photo> {
  const taken = picture instanceof Blob ? await createImageBitmap(picture) : (picture ?? newest?.clone())
  if (!taken) throw new Error('The camera has not sent a picture yet')
  const size =
    'displayWidth' in taken ? { width: taken.displayWidth, height: taken.displayHeight } : (taken as Size)
  const part = cropOf(size, view, zoom)
  const canvas = new OffscreenCanvas(part.width, part.height)
  const pen = canvas.getContext('2d', { alpha: false })!
  pen.drawImage(taken, part.x, part.y, part.width, part.height, 0, 0, part.width, part.height)
  taken.close()
  if (water) drawWatermark(pen, water, { ...part, unit: part.width / view.width }, logo)

  const small = new OffscreenCanvas(160, 160)
  const middle = cropOf(part, small)
  small
    .getContext('2d', { alpha: false })!
    .drawImage(canvas, middle.x, middle.y, middle.width, middle.height, 0, 0, 160, 160)
  const [photo, thumb] = await Promise.all([
    canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 }),
    small.convertToBlob({ type: 'image/jpeg', quality: 0.8 }),
  ])
  return { photo, thumb }
}
