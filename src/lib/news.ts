import { getCurrentScope, hasInjectionContext, inject, onScopeDispose } from 'vue'
import { pageLife } from './online'
import { MINUTE, now } from './time'

/** A debounce in milliseconds: changes that come together cause one refresh. */
const SOON = 300
/** The minimum time between two refreshes, in milliseconds (throttle). */
const PAUSE = 4000

interface Reader {
  /** Without keys the change concerns everybody. */
  hear: (keys?: readonly unknown[]) => void
  acted: () => void
  touched: () => void
}
const readers = new Set<Reader>()

/** Reports that others have changed the records with these keys; without keys nobody knows which. */
export function newsCame(keys?: readonly unknown[]): void {
  for (const { hear } of readers) hear(keys)
}

/** Listens for changes by others outside of pages. */
export const onNews = (hear: Reader['hear']): void => void readers.add({ hear, acted() {}, touched() {} })

/** Reports that the user has changed something: the pages below are refreshed when they show again. */
export function hasActed(): void {
  for (const { acted } of readers) acted()
}

// ---- No refresh while a finger is on the screen ----

let isDown = false
let waiting: (() => void)[] = []
const lifted = () => isDown && new Promise<void>((resolve) => waiting.push(resolve))

/** Called by the touch tracking when a finger touches the screen, and when it has left and its click is handled. */
export function fingerIs(down: boolean): void {
  isDown = down
  if (down) return
  const all = waiting
  waiting = []
  for (const go of all) go()
  for (const { touched } of readers) touched()
}

// ---- No refresh of what is being edited ----

const holds = new WeakMap<object, (() => unknown)[]>()

/** While `isBegun` answers true, changes by others don't refresh what was loaded in the same component. */
export function holdNews(isBegun: () => unknown): void {
  const scope = getCurrentScope()
  if (scope) holds.set(scope, [...(holds.get(scope) ?? []), isBegun])
}

const namesRecord = (field: string) => /^id$|(Code|No|Id)$/.test(field)

/** The record that a page depends on, where its query doesn't name it. */
export type About = string | false

/** An answer as JSON, to compare it with the next one, whatever the page has made of it. */
export function textOf(answer: unknown): unknown {
  try {
    return JSON.stringify(answer)
  } catch {
    return {}
  }
}

export interface News {
  /** The time of the last request. The loader sets it, which saves a second request. */
  asked: number
  /** Settles when the answer may replace what is shown: true, or false while the user is editing it. */
  mayShow: () => Promise<boolean>
}

/**
 * Refreshes a page's data: calls `renew` when others have changed it, at once if the page is on top, else when it
 * shows again. It also does so when the page shows after an act of the user's (`hasActed`) or after a minute, and at
 * the first touch after a minute. The page's query says which changes matter: one of its values must be among the
 * changed keys, unless none of them names a record. Where that is wrong, `about` is the key; '' stands for every
 * change, `false` for none.
 */
export function whenNews(renew: (hasActed: boolean) => unknown, about?: About): News {
  const page = hasInjectionContext() ? inject(pageLife, undefined) : undefined
  const scope = getCurrentScope()
  const isFree = () => !(scope && holds.get(scope)?.some((isBegun) => isBegun()))
  const news: News = {
    asked: now(),
    async mayShow() {
      await lifted()
      if (isFree()) return true
      heard = news.asked
      return false
    },
  }
  /**
   * The time of the last request when a change, or an act of the user's, was reported: it counts until the next
   * request.
   */
  let heard = 0
  let acted = 0
  let renewed = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  if (!page || about === false) return news

  const concerns = (keys: readonly unknown[]) => {
    if (about !== undefined) return !about || keys.includes(about)
    const given = Object.entries(page.query)
    return given.some(([, value]) => keys.includes(value)) || !given.some(([field]) => namesRecord(field))
  }
  const isOld = () => Math.abs(now() - news.asked) > MINUTE
  let waits = false
  async function go() {
    if (waits) return
    waits = true
    await lifted()
    waits = false
    timer = undefined
    if (!readers.has(reader) || !page!.shown() || !isFree()) return
    const hasActed = acted === news.asked
    renewed = news.asked = now()
    renew(hasActed)
  }
  const reader: Reader = {
    hear(keys) {
      if (keys && !concerns(keys)) return
      heard = news.asked
      if (!page.shown()) return
      const pause = Math.min(PAUSE, renewed + PAUSE - now())
      timer ??= setTimeout(() => (heard === news.asked ? go() : (timer = undefined)), Math.max(SOON, pause))
    },
    acted: () => void (acted = news.asked),
    touched: () => void (!timer && page.shown() && (heard === news.asked || isOld()) && go()),
  }
  readers.add(reader)
  // Runs after the page's own requests of that moment.
  const stop = page.onShow(
    () =>
      void Promise.resolve().then(() => ([heard, acted].includes(news.asked) || isOld() ? go() : undefined)),
  )
  if (scope)
    onScopeDispose(() => {
      readers.delete(reader)
      stop()
      clearTimeout(timer)
    })
  return news
}
