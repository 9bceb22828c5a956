import { nextTick, ref, shallowReactive } from 'vue'
import { build, clear, create, end, isKnown, isTab, run, type Entry } from './entry'
import { atHome, inFront, onFront } from './front'
import { move, still, type Way } from './motion'
import { readUrl, resolve, sendable } from './query'
import type { Address, Channel, Given, OpenOptions, ResultOf } from './types'

/** All pages, in the order in which they were created: moving an element in the DOM would reset its scroll position. */
export const alive = shallowReactive<Entry[]>([])
/** The navigation stack, from the first page to the one on top. Covered tab pages are kept alive outside of it. */
let stack: readonly Entry[] = []
/** Whether an animation between pages is running. */
export const moving = ref(false)
/** Whether taps are blocked: during the first part of an animation, until the page is almost in place. */
export const tapsWait = ref(false)
const mostly = 0.8

export const pagesOpen = (): readonly Entry[] => stack
/** Whether this is the first page, with none to go back to. */
export const atFirst = (entry: Entry): boolean => stack[0] === entry
export const topPage = (): Entry | undefined => stack.at(-1)
export const topAddress = (): string => topPage()?.address ?? ''

type Interceptor = (address: string) => void
const interceptors: Interceptor[] = []

/**
 * Adds a function that is called with the address of every page that is opened, replaced, begun with or switched to.
 */
export function addInterceptor(interceptor: Interceptor): void {
  interceptors.push(interceptor)
}

function announce(address: string) {
  for (const interceptor of interceptors)
    try {
      interceptor(address)
    } catch (error) {
      console.error('An interceptor failed', error)
    }
}

type ShownListener = (page: { address: string; tab: boolean }) => void
const shownListeners: ShownListener[] = []

/** Adds a listener that is called each time a page comes to the front, after the page's own hooks. */
export function onPageShown(listener: ShownListener): void {
  shownListeners.push(listener)
}

/** Runs the `show` hook of the page on top, and `hide` of the one before, while the app is in the foreground. */
function tellShown() {
  const top = inFront.value ? topPage() : undefined
  for (const entry of Array.from(alive))
    if (entry.shown && entry !== top) {
      entry.shown = false
      run(entry, 'hide')
    }
  if (top?.mounted && !top.shown && top === topPage()) {
    top.shown = true
    run(top, 'show')
    for (const listener of shownListeners) listener({ address: top.address, tab: !!top.route.tab })
  }
}
onFront(tellShown)

/** Called when the page's component has been mounted. */
export function mounted(entry: Entry): void {
  if (entry.mounted || !alive.includes(entry)) return
  entry.mounted = true
  tellShown()
  run(entry, 'ready')
  const { options } = entry
  entry.options = undefined
  options?.success?.({ channel: entry.line.opener })
  options?.complete?.()
}

function bury(entry: Entry) {
  end(entry)
  entry.settle?.(entry.result)
  const { options } = entry
  entry.options = undefined
  options?.fail?.({ errMsg: '页面还没打开就关闭了' })
  options?.complete?.()
}

interface Move {
  gone: Entry[]
  animations: Animation[]
}
let current: Move | undefined

/** Decides which pages are painted: the visible ones, and `also` while it moves. */
export function paint(...also: (Entry | undefined)[]): void {
  const seen = new Set(also)
  for (const entry of stack.toReversed()) {
    seen.add(entry)
    if (entry.route.style?.background !== 'transparent') break
  }
  for (const entry of alive) entry.painted = seen.has(entry)
}

/** Finishes the current animation. */
function settle(done = current) {
  if (!done || done !== current) return
  current = undefined
  moving.value = tapsWait.value = false
  for (const entry of done.gone) alive.splice(alive.indexOf(entry), 1)
  paint()
  for (const animation of done.animations) animation.cancel()
}

function closeKeyboard() {
  if (typeof document !== 'undefined') (document.activeElement as HTMLElement | null)?.blur()
}

const fade: Way = { motion: 'fade-in', duration: 160 }
const none: Way = { motion: 'none', duration: 0 }

/** Changes the stack to `next`: closes and animates pages, and runs their hooks. All navigation goes through this. */
export function go(next: readonly Entry[], way: Way, keepTabs = true): void {
  settle()
  const from = topPage()
  const to = next.at(-1)!
  for (const entry of next) if (!alive.includes(entry)) alive.push(entry)
  const livesOn = (entry: Entry) =>
    next.includes(entry) || (keepTabs && entry.route.tab && entry.address !== to.address)
  const gone = alive.filter((entry) => !livesOn(entry))
  stack = next
  next.forEach((entry, at) => (entry.layer = at))
  if (from && !next.includes(from)) from.layer = way.backwards ? next.length : next.length - 2
  if (from !== to) closeKeyboard()

  const mine: Move = { gone, animations: [] }
  current = mine
  if (!from || from === to || way.motion === 'none' || still()) settle()
  else {
    moving.value = tapsWait.value = true
    paint(from)
    void nextTick(async () => {
      if (current !== mine) return
      const [over, under] = way.backwards ? [from, to] : [to, from]
      if (over.frame) mine.animations = move(over.frame, under.frame, way)
      setTimeout(() => current === mine && (tapsWait.value = false), way.duration * mostly)
      await Promise.allSettled(mine.animations.map((animation) => animation.finished))
      settle(mine)
    })
  }
  void build(to, !from)
  gone.forEach(bury)
  atHome.value = false
  tellShown()
}

function push(address: string, query: object | undefined, options: OpenOptions, asked = false) {
  announce(address)
  const entry = create(address, query, { asked: asked || !!options.events })
  const { motion, duration } = entry.opening
  entry.opening = {
    motion: options.animationType ?? motion,
    duration: options.animationDuration ?? duration,
  }
  const result = new Promise<unknown>((resolve) => (entry.settle = resolve))
  for (const [message, listener] of Object.entries(options.events ?? {}))
    entry.line.opener.on(message as never, listener as never)
  if (entry.known) entry.options = options
  go(entry.route.tab ? [entry] : [...stack, entry], entry.opening)
  if (!entry.known) {
    options.fail?.({ errMsg: `没有这个页面：${address}` })
    options.complete?.()
  }
  return { channel: entry.line.opener, result }
}

export function open<A extends Address>(
  address: A,
  ...[query, options = {}]: Given<A, [options?: OpenOptions]>
): { channel: Channel; result: Promise<ResultOf<A> | undefined> } {
  return push(address, query, options) as never
}

/** Opens a page and waits for its result; undefined when the user leaves it without one. */
export function openForResult<A extends Address>(
  address: A,
  ...[query, options = {}]: Given<A, [options?: OpenOptions]>
): Promise<ResultOf<A> | undefined> {
  return push(address, query, options, true).result as never
}

/** Opens an address with a query string, as notices and web pages send them. It may be relative to the page on top. */
export function openUrl(url: string, options: OpenOptions = {}): void {
  const { path, query } = readUrl(url)
  const address = isKnown(path) ? path : resolve(path, topAddress())
  if (isTab(address) && !Object.keys(query).length) switchTab(address as Address)
  else push(address, query, options)
}

/**
 * Goes back to an open page with these values in its query, in place of opening it a second time. Answers whether
 * there was one.
 */
export function bringForward(address: string, query: object = {}): boolean {
  const wanted = Object.entries(sendable(query))
  const at = stack.findLastIndex(
    (entry) =>
      entry.address === address &&
      !entry.route.tab &&
      wanted.every(([field, value]) => JSON.stringify(entry.query[field]) === JSON.stringify(value)),
  )
  const there = stack[at]
  // A page above waits for a result, which would be lost.
  if (!there || stack.slice(at + 1).some(({ asked }) => asked)) return false
  go([...stack.filter((entry) => entry !== there), there], there.opening)
  return true
}

/** Replaces the page on top. */
export function replace<A extends Address>(address: A, ...[query]: Given<A>): void {
  announce(address)
  const entry = create(address, query)
  go(entry.route.tab ? [entry] : [...stack.slice(0, -1), entry], fade)
}

/** Closes all pages, also tabs, and opens this one. */
export function relaunch<A extends Address>(address: A, ...[query]: Given<A>): void {
  announce(address)
  go([create(address, query)], fade, false)
}

/** Closes all pages but the tabs, and shows this tab with its state. */
export function switchTab<A extends Address>(address: A): void {
  announce(address)
  const living = alive.find((entry) => entry.address === address && entry.route.tab)
  go([living ?? create(address)], topPage()?.route.tab ? none : fade)
}

function leave(next: readonly Entry[]) {
  const { opening } = topPage()!
  go(next, { ...opening, duration: opening.duration * 0.85, backwards: true })
}

/** Goes back some pages, at most to the first. */
export function back(delta = 1): void {
  if (stack.length > 1 && delta > 0) leave(stack.slice(0, Math.max(1, stack.length - delta)))
}

/** Goes back to the nearest open page with this address. Answers whether there was one. */
export function backTo<A extends Address>(address: A): boolean {
  const at = stack.slice(0, -1).findLastIndex((entry) => entry.address === address)
  if (at >= 0) leave(stack.slice(0, at + 1))
  return at >= 0
}

/** The page on which the user was when he opened this one, to open it anew; nothing where that was a tab. */
export function pageBelow<A extends Address>(
  address: A,
): { address: Address; query: Record<string, unknown> } | undefined {
  const below = stack[stack.findIndex((entry) => entry.address === address) - 1]
  return below && !below.route.tab ? { address: below.address as Address, query: below.query } : undefined
}

/** Closes one page, wherever it lies in the stack. */
export function close(entry: Entry, result?: unknown): void {
  const at = stack.indexOf(entry)
  if (at < 1) return
  entry.result = result
  if (entry === topPage()) back()
  else go(stack.toSpliced(at, 1), none)
}

/** Closes a page and all above it. */
export function closeFrom(entry: Entry): void {
  const at = stack.indexOf(entry)
  if (at > 0) leave(stack.slice(0, at))
}

/** After a token refresh: lets the page on top load again. */
export function renewTopPage(): void {
  run(topPage(), 'renewed')
}

/** After a change of user or role: covered tab pages are rebuilt when they next show. */
export function renewTabs(): void {
  for (const entry of Array.from(alive)) if (entry.route.tab && entry !== topPage()) clear(entry)
}
