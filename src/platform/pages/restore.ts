import { phoneName } from '../phone'
import { line } from './channel'
import { build, create, isKnown, load, type Entry } from './entry'
import { go, pagesOpen, relaunch, topPage } from './stack'
import type { Address } from './types'

/** The state of a page that survives a reload. */
interface Kept extends Pick<Entry, 'address' | 'query' | 'title' | 'scrollTop'> {
  received: Entry['line']['received']
}

const place = 'pages'
/** The pages that were open before the reload, until they are restored. */
let left: { phone: string; pages: Kept[] } | undefined

/**
 * Saves the open pages in the session storage when the window closes, so that navigating costs nothing. A page opened
 * by `ask` is left out with all above it, since its opener no longer waits for a result.
 */
function keep(phone: string) {
  const pages = pagesOpen()
  // The window was reloaded before its pages had been restored.
  if (!pages.length && left) return sessionStorage.setItem(place, JSON.stringify(left))
  const asked = pages.findIndex((entry) => entry.asked)
  const kept: Kept[] = (asked < 0 ? pages : pages.slice(0, asked)).map((entry) => ({
    address: entry.address,
    query: entry.query,
    title: entry.title,
    scrollTop: entry.scrollTop,
    received: entry.line.received,
  }))
  // When the storage is too small, the topmost pages are dropped.
  for (; kept.length; kept.pop())
    try {
      return sessionStorage.setItem(place, JSON.stringify({ phone, pages: kept }))
    } catch {
      sessionStorage.removeItem(place)
    }
}

/** The storage key of the page with which the next start will probably begin: `index.html` fetches its files. */
const BEGUN = 'begun'

/** Reads which pages were open before a reload. */
function readLeft(): typeof left {
  const text = sessionStorage.getItem(place)
  sessionStorage.removeItem(place)
  if (!text || !isReload()) return undefined
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

function keptOn(phone: string): Kept[] {
  return left?.phone === phone ? left.pages.filter(({ address }) => isKnown(address)) : []
}

/**
 * Whether the window was reloaded. An address that was typed anew restarts the app. On a desk, phone and window
 * reload separately.
 */
function isReload(): boolean {
  const windows: Window[] = window.frameElement ? [window, window.parent] : [window]
  return windows.some(({ performance }) => {
    const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    return visit?.type !== 'navigate'
  })
}

/**
 * Opens the pages that were open before a reload, else the one that `first` names. Its code is loaded before the
 * first paint, except on a slow network, where the shell is drawn first.
 */
export async function startPages(first: () => Address): Promise<void> {
  left = readLeft()
  const phone = await phoneName
  const leave = () => {
    keep(phone)
    localStorage.setItem(BEGUN, first())
  }
  window.addEventListener('pagehide', leave)
  document.addEventListener('visibilitychange', () => document.hidden && leave())

  const kept = keptOn(phone)
  const address = kept.at(-1)?.address ?? first()
  await Promise.race([load(address).catch(() => {}), new Promise((resolve) => setTimeout(resolve, 800))])
  left = undefined
  // A login or logout meanwhile has opened its own page.
  if (topPage()) return
  if (!kept.length) return relaunch(address as Address)
  const pages = kept.map(({ address, query, received, ...rest }) =>
    create(address, query, { ...rest, line: line(received) }),
  )
  go(pages, { motion: 'none', duration: 0 })
  // The pages below are restored when the browser is idle, since they may have to hear events of the one on top.
  const idle = globalThis.requestIdleCallback ?? setTimeout
  for (const entry of pages.slice(0, -1).reverse()) idle(() => void build(entry))
}
