/** A line drawn by hand; its points are a flat list: x, y, x, y. All measures are in the screen's pixels. */
export interface Line {
  color: string
  size: number
  points: number[]
}

/** A text box; its text wraps within its width. */
export interface Words {
  text: string
  color: string
  left: number
  top: number
}

export interface Marks {
  /** The screen's pixels for one of the picture's. */
  scale: number
  lines?: Line[]
  texts?: Words[]
}

/** Font size and text box, in the screen's pixels. */
export const LETTERS = { size: 16, height: 21, width: 100, margin: 10 }
export const letterFont = `${LETTERS.size}px 'Noto Sans CJK SC', 'PingFang SC', 'HarmonyOS Sans SC', 'Noto Sans SC', system-ui, sans-serif`

type Pen = Pick<CanvasRenderingContext2D, 'measureText' | 'fillText' | 'fillStyle' | 'font' | 'fontKerning'>

/** Wraps a text into lines that are no wider than the box. */
export function wrap(text: string, widthOf: (sign: string) => number, width: number): string[] {
  const lines = ['']
  let taken = 0
  for (const sign of text) {
    const more = sign === '\n' ? 0 : widthOf(sign)
    if (sign === '\n' || taken + more > width) {
      lines.push('')
      taken = 0
    }
    if (sign === '\n') continue
    lines[lines.length - 1] += sign
    taken += more
  }
  return lines
}

export function drawText(pen: Pen, { text, color, left, top }: Words): void {
  const { height, width, margin } = LETTERS
  pen.font = letterFont
  // The text box on the screen has no kerning either.
  pen.fontKerning = 'none'
  pen.fillStyle = color
  const lines = wrap(text, (sign) => pen.measureText(sign).width, width)
  for (const [index, line] of lines.entries())
    pen.fillText(line, left + margin, top + margin + height * (index + 1))
}

export function drawLine(
  pen: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D,
  { color, size, points }: Line,
  from = 0,
): void {
  if (points.length < from + 4) return
  Object.assign(pen, { strokeStyle: color, lineWidth: size, lineJoin: 'round', lineCap: 'round' })
  pen.beginPath()
  pen.moveTo(points[from]!, points[from + 1]!)
  for (let at = from + 2; at < points.length; at += 2) pen.lineTo(points[at]!, points[at + 1]!)
  pen.stroke()
}

/** Draws marks into a picture in full resolution, in a worker. */
export interface Marker {
  /** Answers the picture with these marks and all earlier ones. When it fails, the picture stays as it was. */
  burn: (marks: Marks) => Promise<Blob>
  end: () => void
}

export function openMarker(picture: Blob): Marker {
  const worker = new Worker(new URL('./marks.worker.ts', import.meta.url), { type: 'module' })
  worker.postMessage(picture)
  return {
    burn: (marks) =>
      new Promise((resolve, reject) => {
        worker.onmessage = ({ data }: MessageEvent<Blob | string>) =>
          typeof data === 'string' ? reject(new Error(data)) : resolve(data)
        worker.onerror = ({ message }) => reject(new Error(message))
        worker.postMessage(marks)
      }),
    end: () => worker.terminate(),
  }
}
