const width = (unit: string) => (unit.charCodeAt(0) > 255 ? 2 : 1)

/** How wide a text is, a Chinese character counting two. */
export function bytesLength(text: string): number {
  let length = 0
  for (let at = 0; at < text.length; at++) length += width(text[at]!)
  return length
}

/** The beginning of a text that is at most so wide. */
export function subChar(text: string, most: number): string {
  let length = 0
  for (let at = 0; at < text.length; at++) {
    length += width(text[at]!)
    if (length > most) return text.slice(0, at)
  }
  return text
}
