/** The indicators of a scrolling box: faded edges where there is more text, and a scrollbar. */
export interface ScrollMarks {
  topFade: boolean
  bottomFade: boolean
  thumbHeight: number
  thumbOffset: number
}

/** All values are in px. A text that fits has no indicators. */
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
