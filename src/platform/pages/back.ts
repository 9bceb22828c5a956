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
  /** The page that it belongs to; without one it lies over the whole app. */
  entry?: Entry
  hear: () => boolean | void
  open?: Readonly<Ref<unknown>>
}
const listeners = shallowReactive(new Set<Listener>())

/**
 * For what lies over a page, such as an open sheet: hears the back key before the page does, the newest
 * listener first; answer true to stay on the page. Ends with the returned function or the control. What stands there
 * closed, too, hears it only while it is `open`.
 */
export function onBackKey(hear: () => boolean | void, open?: Readonly<Ref<unknown>>): () => void {
  const entry = hasInjectionContext() ? inject(entryKey, undefined) : undefined
  const listener: Listener = { entry, hear, open }
  listeners.add(listener)
  const end = () => void listeners.delete(listener)
  if (getCurrentScope()) onScopeDispose(end)
  return end
}

/** What lies over the page on top, the newest first. */
const over = () =>
  [...listeners]
    .reverse()
    .filter(({ entry, open }) => (!entry || entry === topPage()) && (!open || open.value))

/** Whether something over the page, or the page itself, keeps the user there. */
export const staysHere = (): boolean =>
  over().some(({ hear }) => hear() === true) || run(topPage(), 'back').includes(true)

/**
 * The phone's back key, and every arrow that means it. What lies over the page closes first. On the first page
 * and on tab pages the app goes to the back.
 */
export function pressBack(): void {
  if (atHome.value || staysHere()) return
  if (pagesOpen().length > 1) back()
  else if (atDesk) atHome.value = true
  else leaveApp()
}

/** Whether the back key may have something to do in the app. Where it hasn't, a phone leaves the app by itself. */
const isWanted = (): boolean =>
  atDesk || pagesOpen().length > 1 || over().length > 0 || !!topPage()?.hooks.get('back')?.size

/**
 * The browser's back button is the phone's back key. As long as the app wants to hear it, the window rests on the last
 * of three entries, so that a press lands on one below and can be answered; else it rests on the first. Addresses stay
 * as they are: queries hold persons, which have no place there.
 */
const last = 2
let at = 0
/** The entries above the first are there. They are used again: a browser skips those that came without a tap. */
let laid = false
/** Where the window takes itself just now. */
let heading: number | undefined
let missing: ReturnType<typeof setTimeout> | undefined
/** The user is on his way out. */
let leaving = false

function rest(): void {
  const place = isWanted() && !leaving ? last : 0
  if (place === at || heading !== undefined) return
  if (!laid) return lay()
  heading = place
  history.go(place - at)
  // A web page in a frame may have put steps of its own in their place.
  missing = setTimeout(lay, 500)
}

function lay(): void {
  heading = undefined
  while (at < last) history.pushState({ key: ++at }, '')
  laid = true
}

/**
 * Goes where the user came from. An installed app came from nowhere, and no page can close itself there: only the next
 * press, with nothing of ours below it any more, takes him out. Who stays and touches the app is back in it.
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
    // Nobody else hears it: the kit would close what has just been opened.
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
  // A page says only while it is built that it hears the key.
  onPageShown(rest)
  watch(() => [alive.length, isWanted()], rest, { immediate: true })
}
