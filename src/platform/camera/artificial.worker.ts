/*
 * Paints a moving test picture in a worker, as a stream of small frames and as large photos on
 * request. Messages set the scene, the light and the orientation, and each such change drops the
 * cached backgrounds. The next frame or photo rebuilds them through `build`, and `paint` then adds
 * the moving parts. The message with `frames` starts the loop in `play` and connects the port for
 * photos.
 */
import { cropOf, type Size } from './crop'

type Told =
  | { frames: WritableStream<VideoFrame>; pictures: MessagePort }
  | { scene?: Blob }
  | { upright: boolean }
  | { light: boolean }

const framesPerSecond = 12
const smaller = 4

let upright = true
let light = false
/**
 * Resolves to undefined if the picture can't be decoded; the test card is drawn instead.
 */
let scene: Promise<ImageBitmap | undefined> | undefined
/** The still background of the test picture, and a canvas, both in one size. */
interface Ground {
  still: OffscreenCanvas
  canvas: OffscreenCanvas
}
/** The cached backgrounds; a change of the settings clears them. */
let grounds: Promise<Record<'large' | 'small', Ground>> | undefined

onmessage = ({ data }: MessageEvent<Told>) => {
  if ('frames' in data) {
    data.pictures.onmessage = async () => {
      // The promise itself is cached, so a photo and a frame that ask at the same time share one
      // build.
      const picture = await createImageBitmap(paint((await (grounds ??= build())).large))
      data.pictures.postMessage(picture, [picture])
    }
    return void play(data.frames)
  }
  if ('light' in data) light = data.light
  else if ('upright' in data) upright = data.upright
  else scene = data.scene && createImageBitmap(data.scene).catch(() => undefined)
  grounds = undefined
}

async function build() {
  const seen = await scene
  const [width, height] = upright ? [3000, 4000] : [4000, 3000]
  const still = new OffscreenCanvas(width, height)
  const pen = still.getContext('2d', { alpha: false })!
  if (seen) {
    // A scene of 4000 × 3000 on an upright ground gives the part 2250 × 3000 at x 875, so nothing
    // is stretched.
    const part = cropOf(seen, still)
    pen.drawImage(seen, part.x, part.y, part.width, part.height, 0, 0, width, height)
  } else drawTestCard(pen, still)
  if (light) {
    pen.fillStyle = 'rgb(255 250 225 / 25%)'
    pen.fillRect(0, 0, width, height)
  }
  const small = new OffscreenCanvas(width / smaller, height / smaller)
  small.getContext('2d', { alpha: false })!.drawImage(still, 0, 0, small.width, small.height)
  return { large: groundOf(still), small: groundOf(small) }
}

const groundOf = (still: OffscreenCanvas): Ground => ({
  still,
  canvas: new OffscreenCanvas(still.width, still.height),
})

/** Draws a test card of light and dark, fine and plain areas: a watermark has to be readable on all of them. */
function drawTestCard(pen: OffscreenCanvasRenderingContext2D, { width, height }: Size) {
  const sky = pen.createLinearGradient(0, 0, 0, height)
  sky.addColorStop(0, '#cfe6ff')
  sky.addColorStop(0.5, '#f4f8fc')
  sky.addColorStop(0.5, '#5b6470')
  sky.addColorStop(1, '#262b33')
  pen.fillStyle = sky
  pen.fillRect(0, 0, width, height)
  const side = width / 12
  // Upright, a square is 250 wide and 8 rows fill the lower half; lying down, the fifth row is cut
  // off at the edge.
  for (let row = 0; row * side < height / 2; row++)
    for (let column = 0; column < 12; column++) {
      pen.fillStyle = `hsl(${column * 30} 55% ${30 + ((row + column) % 4) * 15}%)`
      pen.fillRect(column * side + 8, height / 2 + row * side + 8, side - 16, side - 16)
    }
}

/** Paints the current frame: the moving parts over the background. */
function paint({ still, canvas }: Ground): OffscreenCanvas {
  const { width, height } = canvas
  const pen = canvas.getContext('2d', { alpha: false })!
  // The canvas is reused, so without this the shift of each frame would add to the last.
  pen.resetTransform()
  pen.drawImage(still, 0, 0)
  // 30 pixels in the photo and 7.5 in the stream, so both show the same layout.
  const unit = Math.min(width, height) / 100
  const turn = (performance.now() / 3000) * 2 * Math.PI
  pen.translate(width / 2, 8 * unit)
  pen.fillStyle = 'rgb(0 0 0 / 55%)'
  pen.beginPath()
  pen.roundRect(-11 * unit, -2.5 * unit, 22 * unit, 5 * unit, 2.5 * unit)
  pen.fill()
  pen.fillStyle = '#ffdb00'
  pen.beginPath()
  pen.arc(-8 * unit + unit * Math.cos(turn), unit * Math.sin(turn), 0.6 * unit, 0, 7)
  pen.fill()
  pen.fillStyle = '#fff'
  pen.font = `${2.3 * unit}px sans-serif`
  pen.textBaseline = 'middle'
  pen.fillText('模拟相机画面', -5.5 * unit, 0.15 * unit)
  return canvas
}

async function play(frames: WritableStream<VideoFrame>) {
  const writer = frames.getWriter()
  for (;;) {
    const started = performance.now()
    const picture = paint((await (grounds ??= build())).small)
    const frame = new VideoFrame(picture, { timestamp: started * 1000 })
    try {
      await writer.write(frame)
    } catch {
      // The stream was closed meanwhile.
      return frame.close()
    }
    // A frame has about 83 ms: after 30 ms of painting, the loop waits 53. Slow painting still
    // leaves a pause of 10 ms.
    const rest = 1000 / framesPerSecond - (performance.now() - started)
    await new Promise((resolve) => setTimeout(resolve, Math.max(rest, 10)))
  }
}
