/** A guided tour of a page, shown once on each phone. */
export interface Guide {
  /** The storage key that says it has been shown. */
  name: string
  guideList: GuideStep[]
}

interface GuideStep {
  /** Selects what is shown, on its page. */
  el: string
  /** Which of those that match, counted from 0. */
  index?: number
  tips: string
  /** More style for the light around it. */
  style?: string
  /** The page stays where it is. */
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
    /** How far the tip is moved to the left, so that all of it can be read. */
    shift: room < TIP ? room - TIP - EDGE : 0,
    above: target.top + target.height >= page.height / 2,
  }
}
