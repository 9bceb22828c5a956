import type { InjectionKey } from 'vue'
import { painted } from '@/platform/pages'

/** The number of rows that are drawn or removed together. */
export const PART = 10

type Listener = (near: boolean, height: number) => void
export interface Sight {
  /** Tells whether an element is nearly in sight, now and whenever that changes. */
  observe(element: Element, listener: Listener): void
  leave(element: Element): void
  stop(): void
}
export const sightKey: InjectionKey<Sight> = Symbol('sight')

/** Finds the scrolling ancestor of an element; null for the window itself. */
export function scrollerOf(element: Element): Element | null {
  for (let above = element.parentElement; above; above = above.parentElement)
    if (/auto|scroll/.test(getComputedStyle(above).overflowY)) return above
  return null
}

/** Observes which parts of a list are near the screen, within `screens` screens of the visible area. */
export function watchSight(list: () => Element, screens: number): Sight {
  const listeners = new Map<Element, Listener>()
  let observer: IntersectionObserver | undefined
  let starting = false
  /** Done later, since looking for the scrolling element would force a layout of a page that is still being built. */
  async function start() {
    starting = true
    await painted(100)
    if (!listeners.size) return void (starting = false)
    observer = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting, boundingClientRect, rootBounds } of entries)
          // A hidden page has no size; its list stays as it is.
          if (rootBounds?.height) listeners.get(target)?.(isIntersecting, boundingClientRect.height)
      },
      { root: scrollerOf(list()), rootMargin: `${screens * 100}% 0px` },
    )
    for (const element of listeners.keys()) observer.observe(element)
  }
  return {
    observe(element, listener) {
      listeners.set(element, listener)
      if (observer) observer.observe(element)
      else if (!starting) void start()
    },
    leave(element) {
      listeners.delete(element)
      observer?.unobserve(element)
    },
    stop() {
      listeners.clear()
      observer?.disconnect()
    },
  }
}
