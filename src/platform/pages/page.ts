/*
 * Builds the object through which a component reads its page's query, registers hooks, changes the
 * title bar and closes the page. It keeps no state of its own: it reads and writes the page's
 * entry, and closing goes through the stack. Hooks and event subscriptions made inside a Vue scope
 * end with that scope.
 */
import { getCurrentInstance, getCurrentScope, onMounted, onScopeDispose } from 'vue'
import { listen } from '../events'
import { hear, type Hook, type HookName, useEntry } from './entry'
import { painted } from './front'
import { listenNearest } from './nearest'
import { close, closeFrom, pagesOpen } from './stack'
import type { Address, Page, QueryOf, ResultOf } from './types'

/** Gives a component access to the page that it stands on: its query, lifecycle hooks and title bar. */
export function usePage<A extends Address>(_address: A): Page<QueryOf<A>, ResultOf<A>> {
  const entry = useEntry()
  const hook = (name: HookName) => (listener: Hook) => {
    const stop = hear(entry, name, listener)
    if (getCurrentScope()) onScopeDispose(stop)
  }

  return {
    address: entry.address,
    query: entry.query as QueryOf<A>,
    opener: entry.line.opened,
    // Nearest page first: with a, b, c open, c gets b, a. Without Math.max, a page outside the
    // stack, at index -1, would get all pages but the last.
    get below() {
      const pages = pagesOpen()
      return pages
        .slice(0, Math.max(0, pages.indexOf(entry)))
        .map(({ address }) => address)
        .reverse()
    },
    get scroller() {
      return entry.scroller
    },
    setTitle: (title) => void (entry.title = title),
    setBar: (look) => void (entry.bar = look),
    // Assigns a new list, so that the entry's property itself changes; what look leaves out keeps
    // its former value.
    setButton(index, look) {
      const buttons = [...entry.buttons]
      buttons[index] = { ...buttons[index], ...look }
      entry.buttons = buttons
    },
    close: (result) => close(entry, result),
    closeWithAbove: () => closeFrom(entry),
    onReady: hook('ready'),
    onShow(listener) {
      hook('show')(listener)
      // A component that is mounted while the page shows is called right after mounting.
      if (entry.shown) void (getCurrentInstance() ? onMounted(listener) : listener())
    },
    onHide: hook('hide'),
    onUnload: hook('unload'),
    onPullDown(listener) {
      hook('pullDown')(listener)
      // Pull to refresh is set up after the first paint.
      void painted(300).then(() => (entry.pulls = entry.hooks.has('pullDown')))
    },
    onReachBottom: hook('bottom'),
    onScroll: hook('scroll'),
    onBack: hook('back'),
    onButton: hook('button'),
    onSearch: hook('search'),
    onRenewed: hook('renewed'),
    on(event, listener, { nearest = false, once = false } = {}) {
      const hear: typeof listener = (payload) => {
        // Unsubscribing comes first, so that a listener that throws is still called just once.
        if (once) stop()
        listener(payload)
      }
      const end = nearest ? listenNearest(entry, event, hear) : listen(event, hear)
      const stop = () => {
        end()
        entry.ends.delete(stop)
      }
      // A call outside a scope, for example after an await, has no scope to end it, so the entry
      // records stop as well.
      entry.ends.add(stop)
      if (getCurrentScope()) onScopeDispose(stop)
      return stop
    },
    scrollTo: (top, smooth = false) =>
      entry.scroller?.scrollTo({ top, behavior: smooth ? 'smooth' : 'instant' }),
    tabBar: (look) => void (entry.tabBar = { ...entry.tabBar, ...look }),
  }
}
