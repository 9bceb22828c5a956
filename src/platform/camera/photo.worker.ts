import { cropOf, type Size } from './crop'
import { drawWatermark, type Watermark } from './watermark'

export interface Shot {
  /** The picture, where frames can't be read from the stream; else the newest frame is taken. */
  picture?: ImageBitmap
  /** The size of the preview in points: the photo shows the same part. */
  view: Size
  zoom: number
  water?: Watermark
  logo?: ImageBitmap
  /** Only warms everything up, so that the first photo is as quick as the others. */
  rehearsal?: boolean
}

export interface Photo {
  photo: Blob
  /** A thumbnail of the photo. */
  thumb: Blob
}

/**
 * A source of pictures (frames from the stream, or a port that answers with a picture when asked), a photo to take, or
 * the wish to hold the current picture for the next one.
 */
type Asked = { frames: ReadableStream<VideoFrame> } | { pictures: MessagePort } | { hold: true } | Shot

let newest: VideoFrame | undefined
let pictures: MessagePort | undefined
/** One canvas, reused for all photos: allocating its memory takes longer than drawing. */
const canvas = new OffscreenCanvas(1, 1)
const pen = canvas.getContext('2d', { alpha: false })!

/** A queue: photos share the canvas, so they are processed one after another. */
let last: Promise<unknown> = Promise.resolve()

onmessage = ({ data }: MessageEvent<Asked>) => {
  if ('frames' in data) void follow(data.frames)
  else if ('pictures' in data) pictures = data.pictures
  else if ('hold' in data) last = last.then(hold).catch(() => {})
  else last = last.then(() => answer(data))
}

async function answer(shot: Shot) {
  const photo = await develop(shot).catch(String)
  if (!shot.rehearsal) postMessage(photo)
}

/** Keeps only the newest frame, since a camera has few buffers to give. */
async function follow(frames: ReadableStream<VideoFrame>) {
  const reader = frames.getReader()
  for (;;) {
    const { value, done } = await reader.read()
    newest?.close()
    newest = value
    if (done) return
  }
}

const ask = (port: MessagePort): Promise<ImageBitmap> =>
  new Promise((resolve) => {
    port.onmessage = ({ data }) => resolve(data)
    port.postMessage('picture')
  })

let held: ImageBitmap | undefined
/** As a copy, since a camera has few buffers to give. */
async function hold() {
  held = pictures ? await ask(pictures) : newest && (await createImageBitmap(newest))
}

async function develop({ picture, view, zoom, water, logo }: Shot): Promise<Photo> {
  const taken = picture ?? held ?? (pictures ? await ask(pictures) : newest?.clone())
  held = undefined
  if (!taken) throw new Error('The camera has not sent a picture yet')
  const size =
    'displayWidth' in taken ? { width: taken.displayWidth, height: taken.displayHeight } : (taken as Size)
  const part = cropOf(size, view, zoom)
  if (canvas.width !== part.width || canvas.height !== part.height)
    Object.assign(canvas, { width: part.width, height: part.height })
  pen.drawImage(taken, part.x, part.y, part.width, part.height, 0, 0, part.width, part.height)
  taken.close()
  if (water) drawWatermark(pen, water, { ...part, unit: part.width / view.width }, logo)

  const small = new OffscreenCanvas(160, 160)
  const middle = cropOf(part, small)
  small
    .getContext('2d', { alpha: false })!
    .drawImage(canvas, middle.x, middle.y, middle.width, middle.height, 0, 0, 160, 160)
  const [photo, thumb] = await Promise.all([
    canvas.convertToBlob({ type: 'image/jpeg', quality: 0.88 }),
    small.convertToBlob({ type: 'image/jpeg', quality: 0.8 }),
  ])
  return { photo, thumb }
}

// Tells the page that the worker is ready.
postMessage('ready')
