/** A guided tour of a page, shown once on each phone. */
export interface Guide {
  /** The storage key that is set when the tour was shown. */
  name: string
  guideList: GuideStep[]
}

interface GuideStep {
  /** The CSS selector of the highlighted element. */
  el: string
  /** The index among the elements that match. */
  index?: number
  tips: string
  /** Further styles for the highlight. */
  style?: string
  /** Doesn't scroll the page to the element. */
  noScroll?: boolean
}

interface Box {
  left: number
  top: number
  width: number
  height: number
}

const TIP = 200
const EDGE = 10

/**
 * Positions the highlight and its tip on a page of this size: the tip keeps off the edges, below or above the
 * highlight.
 */
export function lightOn(target: Box, page: Pick<Box, 'width' | 'height'>) {
  const left = target.left || EDGE
  const room = page.width - left
  return {
    light: {
      left,
      top: target.top,
      width: Math.min(target.width, page.width - 2 * EDGE),
      height: target.height,
    },
    /** How far the tip is moved to the left, so that it stays within the page. */
    shift: room < TIP ? room - TIP - EDGE : 0,
    above: target.top + target.height >= page.height / 2,
  }
}
