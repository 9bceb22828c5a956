import { fingerIs } from '@/lib/news'

// Hears whether a finger is on the screen, as soon as this file is there.

/** A tap reaches what lies under it a moment after the finger has left. */
const TAP = 50
/** No finger stays longer: what it touched has gone, and nobody told that it left. */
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
// One that scrolls is heard as a touch only.
hear(['pointerup', 'touchend', 'touchcancel'], (event) => {
  if (!(event as TouchEvent).touches?.length) leaves(TAP)
})
