import { getCurrentScope, hasInjectionContext, inject, onScopeDispose } from 'vue'
import { atDesk } from '../desk'
import { entryKey, run, type Entry } from './entry'
import { atHome } from './front'
import { back, pagesOpen, topPage } from './stack'

interface Listener {
  /** The page that it belongs to; without one it lies over the whole app. */
  entry?: Entry
  hear: () => boolean | void
}
const listeners = new Set<Listener>()

/**
 * For what lies over a page, such as an open sheet: hears the back key before the page does, the newest
 * listener first; answer true to stay on the page. Ends with the returned function or the control.
 */
export function onBackKey(hear: () => boolean | void): () => void {
  const listener: Listener = { entry: hasInjectionContext() ? inject(entryKey, undefined) : undefined, hear }
  listeners.add(listener)
  const end = () => void listeners.delete(listener)
  if (getCurrentScope()) onScopeDispose(end)
  return end
}

/** Whether something over the page, or the page itself, keeps the user there. */
export function staysHere(): boolean {
  const top = topPage()
  for (const { entry, hear } of [...listeners].reverse())
    if ((!entry || entry === top) && hear() === true) return true
  return tapsBeside(top?.frame) || run(top, 'back').includes(true)
}

/** The kit's own pop-ups don't know the back key. They do know a tap beside them. */
function tapsBeside(frame?: HTMLElement): boolean {
  const shown = [...(frame?.querySelectorAll<HTMLElement>('.van-overlay') ?? [])].filter(
    ({ style, className }) => style.display !== 'none' && !className.includes('-leave-'),
  )
  shown.at(-1)?.click()
  return shown.length > 0
}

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

const last = 2
/** The user is on his way out, and the window rests on its first entry. */
let leaving = false

/**
 * Goes where the user came from. An installed app came from nowhere, and no page can close itself there: only the next
 * press, with nothing of ours below it any more, takes him out. Who stays and touches the app is back in it.
 */
function leaveApp(): void {
  if (leaving) return
  leaving = true
  const { key } = history.state as { key: number }
  history.go(-key - 1)
  const staying = setTimeout(() => {
    history.go(-key)
    if (/Android/.test(navigator.userAgent))
      void import('../feedback').then(({ showOnlyText }) => showOnlyText('再按一次返回键退出'))
  }, 300)
  const stay = () => {
    clearTimeout(staying)
    leaving = false
    const now = (history.state as { key: number }).key
    if (now < last) history.go(last - now)
  }
  addEventListener('pointerdown', stay, { capture: true, once: true })
}

/**
 * The browser's back button is the phone's back key. The window keeps two entries of its own below the present
 * one, so that a press lands on one of them and can be answered; then it returns to where it was. Addresses
 * stay as they are: queries hold persons, which have no place there.
 */
export function hearBrowserBack(): void {
  let at: number = history.state?.key ?? -1
  if (at < 0) {
    history.replaceState({ key: 0 }, '')
    for (let key = 1; key <= last; key++) history.pushState({ key }, '')
    at = last
  }
  const hear = (event: PopStateEvent) => {
    // Nobody else hears it: the kit would close what has just been opened.
    event.stopImmediatePropagation()
    const now: number = event.state?.key ?? last
    const pressed = now < at
    at = now
    if (pressed && !leaving) pressBack()
    if (now < last && !leaving) history.go(last - now)
  }
  window.addEventListener('popstate', hear, true)
}
