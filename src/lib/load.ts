import { reactive, toRaw } from 'vue'
import { toldInPlace } from './inPlace'
import { DISCONNECTED, whenOnline } from './online'
import { textOf, whenNews, type About } from './news'
import { now } from './time'

/** The result of a loading function: a server's reply, of which `data` is taken, or the data itself. */
interface Answer<T> {
  ok: boolean
  data: T
  message?: string
  msg?: string
}

export interface Load<T> {
  /** The last successful answer. It stays while reloading and after a failure. */
  data: T | undefined
  loading: boolean
  /** The error of the last attempt, in words for the user; "" after a success. */
  error: string
  /** The server has refused the request; retrying when the network is back doesn't help. */
  refused?: boolean
  /** Loads again, and settles with the answer of the newest request. It never rejects: look at `error` afterwards. */
  load: () => Promise<void>
}

/**
 * Loads data and keeps its state for the template: loading (a skeleton), error (a message and "重试"), or data. An
 * answer that a newer request has overtaken is dropped. A request without an answer is retried when the network is
 * back or the page shows again, and the data is refreshed when others change it (`whenNews`, which explains `about`).
 */
export function useLoad<T>(
  request: () => Promise<Answer<T>>,
  options: { now?: boolean; about?: About } = {},
): Load<T> {
  let newest = 0
  let last: Promise<void>
  let unanswered = false
  /** The last answer, and the same as JSON, whatever the page has made of it. */
  let own: unknown
  let text: unknown
  const load = () => (last = ask())
  const state = reactive({ data: undefined, loading: false, error: '', load }) as Load<T>

  const news = whenNews(async (hasActed) => {
    // A refresh waits for a running load, whose caller must learn of its failure.
    while (state.loading) await last
    // After an act of the user's the page may show an optimistic update, which the answer replaces.
    if (hasActed) text = undefined
    if (state.data != null && !unanswered) await (last = ask(true))
  }, options.about)

  /**
   * Sends the request. `quietly` is a refresh in the background: equal data isn't replaced, and a network failure is
   * ignored; a refusal is shown in `error`, since the record may no longer be the user's.
   */
  async function ask(quietly = false) {
    const mine = ++newest
    news.asked = now()
    if (!quietly) {
      state.loading = true
      unanswered = false
    }
    try {
      // When there is data, the page goes on showing it, and the failure appears as a toast.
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

  whenOnline(() => void (unanswered && load()))
  if (options.now !== false) void load()
  return state
}

/** The message of an error, whatever was thrown. The browser's own messages are English: users get the fallback. */
export function messageOf(error: unknown, fallback = '加载失败'): string {
  const { errMsg, message } = (error ?? {}) as { errMsg?: string; message?: string }
  if (error instanceof Error && !errMsg && !/\p{Script=Han}/u.test(error.message)) {
    console.warn(error)
    return fallback
  }
  return errMsg || message || (typeof error === 'string' && error) || fallback
}
