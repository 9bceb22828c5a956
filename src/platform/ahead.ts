import { MINUTE } from '@/lib/time'

// What the phone loads ahead must take nothing from the line while the user waits.

/** The lock that the app holds while the user waits. The service worker takes it for each download. */
const WAITING = 'user waits'
/**
 * Milliseconds for what follows: a page that is there asks for its data next. Where it took longer than `SLOW` the line
 * is bad, and he gets the time to look and to tap again.
 */
const PAUSE = 500
const SLOW = 1000
const LONG_PAUSE = 3000

let waits = 0
let end: (() => void) | undefined

/** Marks that the user waits for this. It holds up nothing but the files that the service worker brings. */
export function waitedFor<T>(work: Promise<T>): Promise<T> {
  if (!waits++) {
    const over = new Promise<void>((resolve) => (end = resolve))
    void globalThis.navigator?.locks?.request(WAITING, () => over).catch(() => {})
  }
  const begun = performance.now()
  let isOver = false
  const settled = () => {
    if (isOver) return
    isOver = true
    const pause = performance.now() - begun > SLOW ? LONG_PAUSE : PAUSE
    setTimeout(() => --waits || end!(), pause)
  }
  work.then(settled, settled)
  // What takes so long isn't helped by a free line.
  setTimeout(settled, MINUTE)
  return work
}

const marks: Partial<Record<'site' | 'all', () => void>> = {}
const until = (what: 'site' | 'all') => new Promise<void>((resolve) => (marks[what] = resolve))

/**
 * Settles when what a site needs is on this phone: from then on, loading that code ahead takes nothing from the line. It
 * is a second after the start, and after the very first one on a bad line a minute later.
 */
export const siteKept = until('site')
/** The same for all of the app. Both also settle where it can't be kept. */
export const filesKept = until('all')
export const areKept = (what: 'site' | 'all'): void => marks[what]!()
