import { reactive, toRaw } from 'vue'
import { toldInPlace } from './inPlace'
import { DISCONNECTED, whenBetter } from './again'
import { textOf, whenNews, type About } from './news'
import { now } from './time'

/** What a loading function may answer: a server's reply, of which `data` is taken, or the thing itself. */
interface Answer<T> {
  ok: boolean
  data: T
  message?: string
  msg?: string
}

export interface Load<T> {
  /** The last good answer; it stays while loading again and after a failure. */
  data: T | undefined
  loading: boolean
  /** Why the last try failed, in words for the user; empty when it didn't. */
  error: string
  /** The server has answered, and won't give it: a dead network isn't why. */
  refused?: boolean
  /** Asks anew, and settles with the newest request's answer. It never throws: look at `error` afterwards. */
  load: () => Promise<void>
}

/**
 * Keeps what a request answers, with its state for the template: a first load shows a skeleton, a failure
 * its words and "重试". An answer that is no longer the newest request's is dropped. What got no answer is tried
 * again by itself, when the network is back or the page shows again; what others have changed comes by itself, too
 * (`whenNews`, which explains `about`).
 */
export function useLoad<T>(
  request: () => Promise<Answer<T>>,
  options: { now?: boolean; about?: About } = {},
): Load<T> {
  let newest = 0
  let last: Promise<void>
  let unanswered = false
  /** What came last, and the same as text, whatever the page has made of it. */
  let own: unknown
  let text: unknown
  const load = () => (last = ask())
  const state = reactive({ data: undefined, loading: false, error: '', load }) as Load<T>

  const news = whenNews(async (hasActed) => {
    // Whoever waits for a load must hear of its failure, so this one doesn't overtake it.
    while (state.loading) await last
    // After an act the page may show what it expects of the server.
    if (hasActed) text = undefined
    if (state.data != null && !unanswered) await (last = ask(true))
  }, options.about)

  /**
   * `quietly`: nobody waits for it. What is still the same stays as the page has it, and a dead network changes
   * nothing; a refusal stands in `error`, since the record may be the user's no more.
   */
  async function ask(quietly = false) {
    const mine = ++newest
    news.asked = now()
    if (!quietly) {
      state.loading = true
      unanswered = false
    }
    try {
      // With something to show, the page goes on showing that, and the failure is told over it.
      const answer = await (quietly || state.data == null ? toldInPlace(request) : request())
      const counts = !quietly || (await news.mayShow())
      if (mine !== newest) return last
      if (!counts) return
      if (answer.ok) {
        const before = text
        text = options.about !== false && textOf(answer.data)
        if (!quietly || text !== before || toRaw(state.data) !== own) state.data = own = answer.data
      }
      state.error = answer.ok ? '' : answer.message || answer.msg || '加载失败'
      state.refused = !answer.ok
    } catch (error) {
      if (mine !== newest) return last
      if (quietly) return
      state.error = messageOf(error)
      const { code } = (error ?? {}) as { code?: unknown }
      state.refused = typeof code === 'number' && code !== DISCONNECTED
      unanswered = !state.refused
    } finally {
      if (mine === newest) state.loading = false
    }
  }

  whenBetter(() => void (unanswered && load()))
  if (options.now !== false) void load()
  return state
}

/** The words of a failure, whatever threw it. */
export function messageOf(error: unknown, fallback = '加载失败'): string {
  const { errMsg, message } = (error ?? {}) as { errMsg?: string; message?: string }
  return errMsg || message || (typeof error === 'string' && error) || fallback
}
