import { onNews } from '@/lib/news'
import { whenOnline } from '@/lib/online'
import { MINUTE } from '@/lib/time'
import { siteKept } from '@/platform/ahead'
import type { FeatureHooks } from './hooks'
import { session } from './user'

/** The pause before a prefetch begins, in milliseconds: the page on view comes first. */
const FIRST = 6000
const AFTER_NEWS = 2000
/**
 * The code that it takes comes with a site's files. On a bad line it would stand before the pages that he opens first;
 * but his orders are worth as much as the rest of the files.
 */
const codeIsThere = Promise.race([siteKept, new Promise((resolve) => setTimeout(resolve, MINUTE / 2))])

/**
 * The hooks of a feature that prefetches what its user may need where no signal is: once the first page stands, after a
 * login, when somebody comes back to the app after a while, and when others have changed something. `fetch` gets the
 * keys of what they have changed. What a bad line breaks off goes on when the network is back, or after a minute.
 */
export function fetchesAhead(
  fetch: (changed: ReadonlySet<unknown>) => Promise<unknown>,
): Required<Pick<FeatureHooks, 'show' | 'login'>> {
  let last = -Infinity
  let timer: ReturnType<typeof setTimeout> | undefined
  let running = false
  let failed = false
  let changed = new Set<unknown>()

  function begin(wait: number): void {
    clearTimeout(timer)
    timer = setTimeout(run, wait)
  }
  async function run(): Promise<void> {
    timer = undefined
    if (!session.loggedIn) return
    if (running) return begin(AFTER_NEWS)
    const keys = changed
    changed = new Set()
    running = true
    last = performance.now()
    try {
      await codeIsThere
      await fetch(keys)
      failed = false
    } catch {
      failed = true
      for (const key of keys) changed.add(key)
      if (!timer) begin(MINUTE)
    } finally {
      running = false
    }
  }
  function show(): void {
    if (session.loggedIn && !timer && performance.now() - last > 30 * MINUTE) begin(FIRST)
  }

  whenOnline(() => void (failed && !running && begin(AFTER_NEWS)))
  onNews((keys = []) => {
    if (!session.loggedIn) return
    for (const key of keys) changed.add(key)
    // Much may change at once, and again a moment later.
    if (!timer) begin(Math.max(AFTER_NEWS, last + MINUTE / 2 - performance.now()))
  })
  return {
    show,
    login() {
      changed.clear()
      begin(FIRST)
    },
  }
}
