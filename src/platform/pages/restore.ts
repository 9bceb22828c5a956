import { phoneName } from '../phone'
import { line } from './channel'
import { build, create, isKnown, preload, type Entry } from './entry'
import { go, pagesOpen, relaunch, topPage } from './stack'
import type { Address } from './types'

/** What of a page outlives a reload. */
interface Kept extends Pick<Entry, 'address' | 'query' | 'title' | 'scrollTop'> {
  received: Entry['line']['received']
}

const place = 'pages'
/** What the window left when it went; asked for once, since the browser takes a while to answer. */
let left: { phone: string; pages: Kept[] } | undefined

/**
 * Keeps the stack for a reload of this window. Written as the window goes, so that moving between pages costs
 * nothing. A page that was to hand something back is left out with all above it: its opener no longer waits.
 */
function keep(phone: string) {
  const pages = pagesOpen()
  // Reloaded before they were back.
  if (!pages.length && left) return sessionStorage.setItem(place, JSON.stringify(left))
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

/** With which page the next start will begin, as far as one knew when the app went. */
const BEGUN = 'begun'

/** The first page is mostly known before the storage has opened, and its code is fetched meanwhile. */
export function preloadKept(): void {
  const text = sessionStorage.getItem(place)
  sessionStorage.removeItem(place)
  if (!text || !isReload()) {
    const begun = localStorage.getItem(BEGUN)
    return begun ? void preload([begun]) : undefined
  }
  try {
    left = JSON.parse(text)
    void preload([left!.pages.at(-1)!.address])
  } catch {
    left = undefined
  }
}

function keptOn(phone: string): Kept[] {
  return left?.phone === phone ? left.pages.filter(({ address }) => isKnown(address)) : []
}

/** Whoever types the address anew starts the app anew. On a desk, phone and window reload each by itself. */
function isReload(): boolean {
  const windows: Window[] = window.frameElement ? [window, window.parent] : [window]
  return windows.some(({ performance }) => {
    const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    return visit?.type !== 'navigate'
  })
}

/**
 * Begins with the pages that a reload of this window left, else with the one that `first` names. Its code comes
 * before anything is drawn, which so happens once; on a bad line the shell comes first.
 */
export async function startPages(first: () => Address): Promise<void> {
  const phone = await phoneName
  const leave = () => {
    keep(phone)
    localStorage.setItem(BEGUN, first())
  }
  window.addEventListener('pagehide', leave)
  document.addEventListener('visibilitychange', () => document.hidden && leave())

  const kept = keptOn(phone)
  const address = kept.at(-1)?.address ?? first()
  await Promise.race([preload([address]), new Promise((resolve) => setTimeout(resolve, 800))])
  left = undefined
  // A login that began or ended meanwhile has opened its own.
  if (topPage()) return
  if (!kept.length) return relaunch(address as Address)
  const pages = kept.map(({ address, query, received, ...rest }) =>
    create(address, query, { ...rest, line: line(received) }),
  )
  go(pages, { motion: 'none', duration: 0 })
  // The pages below come back while nobody waits for them: they may hear what the one on top says.
  const idle = globalThis.requestIdleCallback ?? setTimeout
  for (const entry of pages.slice(0, -1).reverse()) idle(() => void build(entry))
}
