import {
  getCurrentScope,
  hasInjectionContext,
  inject,
  onScopeDispose,
  shallowReactive,
  watch,
  type Ref,
} from 'vue'
import { atDesk } from '../desk'
import { entryKey, run, type Entry } from './entry'
import { atHome } from './front'
import { alive, back, onPageShown, pagesOpen, topPage } from './stack'

interface Listener {
  /** The page that the layer belongs to; without one it lies over the whole app. */
  entry?: Entry
  hear: () => boolean | void
  open?: Readonly<Ref<unknown>>
}
const listeners = shallowReactive(new Set<Listener>())

/**
 * Registers a handler for the back key, for layers over a page such as an open sheet: the newest one is called first,
 * and the page last. A handler answers true to stay on the page. It ends with the returned function or the component.
 * A layer that stays mounted while it is closed passes `open`.
 */
export function onBackKey(hear: () => boolean | void, open?: Readonly<Ref<unknown>>): () => void {
  const entry = hasInjectionContext() ? inject(entryKey, undefined) : undefined
  const listener: Listener = { entry, hear, open }
  listeners.add(listener)
  const end = () => void listeners.delete(listener)
  if (getCurrentScope()) onScopeDispose(end)
  return end
}

/** The layers over the page on top, the newest first. */
const over = () =>
  [...listeners]
    .reverse()
    .filter(({ entry, open }) => (!entry || entry === topPage()) && (!open || open.value))

/** Whether a layer over the page, or the page itself, handles the back key. */
export const staysHere = (): boolean =>
  over().some(({ hear }) => hear() === true) || run(topPage(), 'back').includes(true)

/**
 * Handles the phone's back key and every back arrow: closes the topmost layer, else the page. On the first page and
 * on tab pages the app goes to the background.
 */
export function pressBack(): void {
  if (atHome.value || staysHere()) return
  if (pagesOpen().length > 1) back()
  else if (atDesk) atHome.value = true
  else leaveApp()
}

/** Whether the app handles the back key now. Where it doesn't, the phone leaves the app. */
const isWanted = (): boolean =>
  atDesk || pagesOpen().length > 1 || over().length > 0 || !!topPage()?.hooks.get('back')?.size

/**
 * Maps the browser's back button to the back key. While the app handles the key, the window stands on the last of
 * three history entries, so that a press leads to one below and raises `popstate`; else it stands on the first. The
 * URL never changes: queries contain personal data, which doesn't belong into the browser's history.
 */
const last = 2
let at = 0
/**
 * Whether the history entries above the first exist. They are reused, since a browser skips entries that were added
 * without a tap.
 */
let laid = false
/** The history entry to which the window is going just now. */
let heading: number | undefined
let missing: ReturnType<typeof setTimeout> | undefined
/** The user is leaving the app. */
let leaving = false

function rest(): void {
  const place = isWanted() && !leaving ? last : 0
  if (place === at || heading !== undefined) return
  if (!laid) return lay()
  heading = place
  history.go(place - at)
  // A web page in a frame may have replaced these history entries by its own.
  missing = setTimeout(lay, 500)
}

function lay(): void {
  heading = undefined
  while (at < last) history.pushState({ key: ++at }, '')
  laid = true
}

/**
 * Leaves the app: goes back to where the user came from. An installed app came from nowhere and can't close itself.
 * There the window goes to its first history entry, from which the user's next press leaves the app. If he touches the
 * app instead, it handles the back key again.
 */
function leaveApp(): void {
  if (leaving) return
  leaving = true
  history.go(-at - 1)
  const staying = setTimeout(() => {
    rest()
    if (/Android/.test(navigator.userAgent))
      void import('../feedback').then(({ showOnlyText }) => showOnlyText('再按一次返回键退出'))
  }, 300)
  const stay = () => {
    clearTimeout(staying)
    leaving = false
    rest()
  }
  addEventListener('pointerdown', stay, { capture: true, once: true })
}

export function hearBrowserBack(): void {
  at = history.state?.key ?? 0
  laid = at > 0
  history.replaceState({ key: at }, '')
  const hear = (event: PopStateEvent) => {
    // Other listeners don't get the event: the UI kit would close a pop-up that has just been opened.
    event.stopImmediatePropagation()
    const before = at
    at = event.state?.key ?? last
    const isOwn = heading === 0 || leaving
    heading = undefined
    clearTimeout(missing)
    if (at < before && !isOwn) pressBack()
    rest()
  }
  window.addEventListener('popstate', hear, true)
  // A page registers its own handler only when it is built, so this looks again when one shows.
  onPageShown(rest)
  watch(() => [alive.length, isWanted()], rest, { immediate: true })
}
