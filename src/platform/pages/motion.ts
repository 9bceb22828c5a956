import type { Motion } from './types'

const swift = 'cubic-bezier(0.32, 0.72, 0, 1)'

/** The transform and shade of the page below at the end of the animation. */
const aside = 'translateX(-28%)'
const dimmed = 0.12

const starts: Record<Exclude<Motion, 'none'>, Keyframe> = {
  'slide-in-right': { transform: 'translateX(100%)' },
  'slide-in-left': { transform: 'translateX(-100%)' },
  'slide-in-bottom': { transform: 'translateY(100%)' },
  'fade-in': { opacity: 0 },
}

export interface Way {
  motion: Motion
  duration: number
  /** The page on top closes. */
  backwards?: boolean
  /** Follows a finger, without easing. */
  linear?: boolean
}

export const still = (): boolean =>
  typeof document === 'undefined' ||
  !document.body.animate ||
  document.hidden ||
  matchMedia('(prefers-reduced-motion: reduce)').matches

/**
 * Animates a page sliding in over another, or out again. It uses only transform and opacity, which the compositor
 * animates without the main thread.
 */
export function move(over: HTMLElement, under: HTMLElement | undefined, way: Way): Animation[] {
  if (way.motion === 'none' || still()) return []
  const timing: KeyframeAnimationOptions = {
    duration: way.duration,
    easing: way.linear ? 'linear' : swift,
    fill: 'both',
  }
  const play = (element: Element, away: Keyframe, there: Keyframe) =>
    element.animate(way.backwards ? [there, away] : [away, there], timing)

  const start = starts[way.motion]
  const fades = 'opacity' in start
  const animations = [play(over, start, fades ? { opacity: 1 } : { transform: 'none' })]
  if (!under || fades) return animations
  if (way.motion === 'slide-in-right')
    animations.push(play(under, { transform: 'none' }, { transform: aside }))
  const shade = under.querySelector(':scope > .shade')
  if (shade) animations.push(play(shade, { opacity: 0 }, { opacity: dimmed }))
  return animations
}
