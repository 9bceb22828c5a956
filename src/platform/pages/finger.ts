import { fingerIs } from '@/lib/news'

// Tracks whether a finger is on the screen, from the import of this module on.

/** A tap's click event follows the end of the touch after some milliseconds. */
const TAP = 50
/** A timeout for touches whose end was never reported, since their target was removed. */
const MOST = 10_000

let timer: ReturnType<typeof setTimeout> | undefined
function leaves(after: number): void {
  clearTimeout(timer)
  timer = setTimeout(() => fingerIs(false), after)
}
function hear(names: string[], heard: (event: Event) => void): void {
  for (const name of names) addEventListener(name, heard, { capture: true, passive: true })
}

hear(['pointerdown'], () => {
  fingerIs(true)
  leaves(MOST)
})
// While the user scrolls, browsers send touch events only.
hear(['pointerup', 'touchend', 'touchcancel'], (event) => {
  if (!(event as TouchEvent).touches?.length) leaves(TAP)
})
