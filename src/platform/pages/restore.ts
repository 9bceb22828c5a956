import { phoneName } from '../phone'
import { storage } from '../storage'
import { line } from './channel'
import { hearBrowserBack } from './back'
import { build, create, isKnown, preload, type Entry } from './entry'
import { go, pagesOpen } from './stack'
import type { Address } from './types'

/** What of a page outlives a reload. */
interface Kept extends Pick<Entry, 'address' | 'query' | 'title' | 'scrollTop'> {
  received: Entry['line']['received']
}

const place = 'pages'

/**
 * Keeps the stack for a reload of this window. Written as the window goes, so that moving between pages costs
 * nothing. A page that was to hand something back is left out with all above it: its opener no longer waits.
 */
function keep(phone: string) {
  const pages = pagesOpen()
  const asked = pages.findIndex((entry) => entry.asked)
  const kept: Kept[] = (asked < 0 ? pages : pages.slice(0, asked)).map((entry) => ({
    address: entry.address,
    query: entry.query,
    title: entry.title,
    scrollTop: entry.scrollTop,
    received: entry.line.received,
  }))
  // What doesn't fit costs the topmost pages, not all.
  for (; kept.length; kept.pop())
    try {
      return sessionStorage.setItem(place, JSON.stringify({ phone, pages: kept }))
    } catch {
      sessionStorage.removeItem(place)
    }
}

function kept(phone: string): Kept[] {
  const text = sessionStorage.getItem(place)
  sessionStorage.removeItem(place)
  if (!text || !isReload()) return []
  try {
    const found = JSON.parse(text) as { phone: string; pages: Kept[] }
    return found.phone === phone ? found.pages.filter(({ address }) => isKnown(address)) : []
  } catch {
    return []
  }
}

declare module '../storage' {
  interface StoredValues {
    /** Where the last start of the app led; the next one most often leads there, too. */
    firstPage: Address
  }
}
export const rememberFirst = (address: Address): void => storage.set('firstPage', address)

/**
 * Fetches the code of the page that will most likely show first, so that it is drawn with the shell around it. A
 * reload knows that page at once, a new window once the storage is `opened`. On a bad line the shell comes first.
 */
export async function preloadKept(opened: Promise<void>): Promise<void> {
  let address: string | undefined
  try {
    address = JSON.parse(sessionStorage.getItem(place) ?? '').pages.at(-1).address
  } catch {
    await opened
    address = storage.get('firstPage')
  }
  if (address) await Promise.race([preload([address]), new Promise((resolve) => setTimeout(resolve, 800))])
}

/** Whoever types the address anew starts the app anew. On a desk, phone and window reload each by itself. */
function isReload(): boolean {
  const windows: Window[] = window.frameElement ? [window, window.parent] : [window]
  return windows.some(({ performance }) => {
    const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    return visit?.type !== 'navigate'
  })
}

/** Begins with the pages that a reload of this window left, else with the first one. */
export async function startPages(first: Address): Promise<void> {
  const phone = await phoneName
  hearBrowserBack()
  window.addEventListener('pagehide', () => keep(phone))
  document.addEventListener('visibilitychange', () => document.hidden && keep(phone))

  const pages = kept(phone).map(({ address, query, received, ...rest }) =>
    create(address, query, { ...rest, line: line(received) }),
  )
  if (!pages.length) return go([create(first, {}, { decides: true })], { motion: 'none', duration: 0 })
  go(pages, { motion: 'none', duration: 0 })
  // The pages below come back while nobody waits for them: they may hear what the one on top says.
  const idle = globalThis.requestIdleCallback ?? setTimeout
  for (const entry of pages.slice(0, -1).reverse()) idle(() => void build(entry))
}
