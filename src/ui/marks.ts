/** Fills a canvas with a repeated, slanted text. */
export function drawMarks(canvas: HTMLCanvasElement, mark: string): void {
  const { clientWidth: width, clientHeight: height } = canvas
  const pen = canvas.getContext('2d')
  if (!pen || !width || !height) return
  const dots = window.devicePixelRatio
  // Setting the size also empties the canvas and resets its transform, so an empty mark erases the
  // old text and scaling doesn't add up over calls.
  canvas.width = width * dots
  canvas.height = height * dots
  if (!mark.trim()) return
  pen.scale(dots, dots)
  pen.rotate((45 * Math.PI) / 185)
  pen.font = `16px ${getComputedStyle(canvas).fontFamily}`
  pen.fillStyle = 'rgba(169, 169, 169, 0.1)'
  // Turning clockwise leaves the upper right corner bare, which the negative rows fill.
  for (let row = -9; row <= 9; row++)
    for (let column = 0; column <= 9; column++) pen.fillText(mark, 300 * column, 100 * row)
}
