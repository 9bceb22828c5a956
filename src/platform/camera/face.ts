/*
 * Draws the face on a canvas every 80 ms and offers the canvas as a camera stream. Later shapes
 * cover earlier ones, so the order in `draw` runs from the shoulders and hair to the features.
 * `close` has to stop both the timer and the tracks.
 */
import type { Camera } from '.'

/** Plays the front camera on a desk: a drawn face that nods and blinks. */
export function openFace(): Camera {
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: 900, height: 1200 })
  const pen = canvas.getContext('2d', { alpha: false })!
  const started = performance.now()
  const oval = (x: number, y: number, wide: number, high: number, colour: string) => {
    pen.fillStyle = colour
    pen.beginPath()
    pen.ellipse(x, y, wide, high, 0, 0, 7)
    pen.fill()
  }
  function draw() {
    const time = (performance.now() - started) / 1000
    const [x, y] = [450 + 8 * Math.sin(time), 560 + 6 * Math.sin(time * 1.7)]
    // The eyes are open for 2.8 s of every 3, then almost flat for 0.2 s, which makes the blink.
    const open = time % 3 < 2.8 ? 24 : 3
    pen.fillStyle = '#dfe8f2'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    oval(x, 1260, 420, 330, '#2f5f9e')
    pen.fillStyle = '#e3b08c'
    pen.fillRect(x - 80, y + 180, 160, 220)
    oval(x, y - 60, 262, 300, '#2b2623')
    oval(x, y, 235, 290, '#f0c4a2')
    for (const side of [-1, 1]) {
      oval(x + side * 90, y - 20, 34, open, '#fff')
      oval(x + side * 90, y - 20, 15, Math.min(open, 15), '#2b2623')
      // The brow takes the dark colour that the `oval` just before has left in the pen.
      pen.fillRect(x + side * 90 - 42, y - 82, 84, 13)
    }
    oval(x, y + 60, 20, 32, '#dfa581')
    oval(x, y + 145, 66, 15, '#b65c50')
    pen.fillStyle = '#46526a'
    pen.font = '34px sans-serif'
    pen.textAlign = 'center'
    pen.fillText('模拟人脸', 450, 1080)
  }
  draw()
  const drawing = setInterval(draw, 80)
  const stream = canvas.captureStream(12)
  return {
    stream,
    light: async () => false,
    close() {
      clearInterval(drawing)
      for (const track of stream.getTracks()) track.stop()
    },
  }
}
