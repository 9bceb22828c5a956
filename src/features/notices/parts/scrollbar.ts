/** What a scrolling box shows of its place: fades where more text hides, and a thumb. */
export interface ScrollMarks {
  topFade: boolean
  bottomFade: boolean
  thumbHeight: number
  thumbOffset: number
}

/** All in pixels. A text that fits has no marks. */
export function scrollMarks(visible: number, content: number, offset: number): ScrollMarks {
  const fits = content <= visible || visible <= 0
  const thumbHeight = fits ? 0 : Math.max(24, Math.trunc((visible * visible) / content))
  const track = visible - thumbHeight
  const thumbOffset = fits ? 0 : Math.floor((track * offset) / (content - visible) + 0.5)
  return {
    topFade: offset > 2,
    bottomFade: offset + visible < content - 2,
    thumbHeight,
    thumbOffset: Math.min(Math.max(0, thumbOffset), fits ? 0 : track),
  }
}
