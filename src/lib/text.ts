const width = (unit: string) => (unit.charCodeAt(0) > 255 ? 2 : 1)

/** The width of a text in characters, a Chinese one counting two. */
export function bytesLength(text: string): number {
  let length = 0
  for (let at = 0; at < text.length; at++) length += width(text[at]!)
  return length
}

/** Cuts a text off at a maximum width. */
export function subChar(text: string, most: number): string {
  let length = 0
  for (let at = 0; at < text.length; at++) {
    length += width(text[at]!)
    if (length > most) return text.slice(0, at)
  }
  return text
}
