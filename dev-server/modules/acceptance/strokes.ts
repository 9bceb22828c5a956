/*
 * Renders a name as slanted italic text on a canvas of 640 by 240 and returns it as PNG, loading
 * sharp only when a signature is needed.
 */
import { escaped } from '../../html'

/** A handwritten name as a picture, for seeds. */
export async function strokes(name: string): Promise<Buffer> {
  const { default: sharp } = await import('sharp')
  return sharp(
    Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="640" height="240">
      <text x="320" y="160" text-anchor="middle" font-size="120" font-style="italic" fill="#1A1A1A"
        font-family="Noto Serif CJK SC, STKaiti, serif" transform="rotate(-5 320 120)">${escaped(name)}</text></svg>`),
  )
    .png()
    .toBuffer()
}
