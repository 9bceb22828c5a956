import { getCurrentScope, hasInjectionContext, inject, onScopeDispose } from 'vue'
import { pageLife } from './again'
import { MINUTE, now } from './time'

/** News that come together make one renewal. */
const SOON = 300
/** Between two renewals, in milliseconds. */
const PAUSE = 4000

interface Reader {
  /** Without keys it concerns everybody. */
  hear: (keys?: readonly unknown[]) => void
  acted: () => void
  touched: () => void
}
const readers = new Set<Reader>()

/** Others have changed the records with these keys; without any, nobody knows what they changed. */
export function newsCame(keys?: readonly unknown[]): void {
  for (const { hear } of readers) hear(keys)
}

/** The user has done something: what lies below may show it, too. */
export function hasActed(): void {
  for (const { acted } of readers) acted()
}

// ---- Nothing moves under a finger ----

let isDown = false
let waiting: (() => void)[] = []
const lifted = () => isDown && new Promise<void>((resolve) => waiting.push(resolve))

/** For whatever hears the screen: a finger came down, or has left and its tap is through. */
export function fingerIs(down: boolean): void {
  isDown = down
  if (down) return
  const all = waiting
  waiting = []
  for (const go of all) go()
  for (const { touched } of readers) touched()
}

// ---- Nothing changes under what is being written ----

const holds = new WeakMap<object, (() => unknown)[]>()

/** As long as `isBegun` says so, no news renews what was loaded in the same setup. */
export function holdNews(isBegun: () => unknown): void {
  const scope = getCurrentScope()
  if (scope) holds.set(scope, [...(holds.get(scope) ?? []), isBegun])
}

const namesRecord = (field: string) => /^id$|(Code|No|Id)$/.test(field)

/** What `whenNews` is to hear of, where the page's query doesn't say it. */
export type About = string | false

/** To see whether an answer brings something new, whatever the page has made of the last one. */
export function textOf(answer: unknown): unknown {
  try {
    return JSON.stringify(answer)
  } catch {
    return {}
  }
}

export interface News {
  /** When it was last asked for. Whoever asks says so here, and saves a second request. */
  asked: number
  /** Settles when an answer may take the place of what is shown; false if it may not, since somebody writes there. */
  mayShow: () => Promise<boolean>
}

/**
 * Calls `renew` when others have changed what the page shows: at once if it is on top, else when it shows again. It
 * also does so there after an act of the user's (`hasActed`), and after a minute, and at the first touch after a minute. What
 * concerns the page its query says: one of the values must be among the news, unless none names a record. Where
 * that is wrong, `about` is the key; '' stands for everything, `false` for nothing.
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
  /** When it had been asked for as the news came, and as the user acted: they count until it is asked for again. */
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
  // After all that the page itself loads in that moment.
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
