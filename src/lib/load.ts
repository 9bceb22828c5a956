import { reactive } from 'vue'
import { toldInPlace } from './inPlace'
import { whenBetter } from './again'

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
  /** Asks anew, and settles with the newest request's answer. It never throws: look at `error` afterwards. */
  load: () => Promise<void>
}

/**
 * Keeps what a request answers, with its state for the template: a first load shows a skeleton, a failure
 * its words and "重试". An answer that is no longer the newest request's is dropped. What got no answer is tried
 * again by itself, when the network is back or the page shows again.
 */
export function useLoad<T>(request: () => Promise<Answer<T>>, options: { now?: boolean } = {}): Load<T> {
  let newest = 0
  let last: Promise<void>
  let unanswered = false
  const load = () => (last = ask())
  const state = reactive({ data: undefined, loading: false, error: '', load }) as Load<T>

  async function ask() {
    const mine = ++newest
    state.loading = true
    unanswered = false
    try {
      // With something to show, the page goes on showing that, and the failure is told over it.
      const answer = await (state.data == null ? toldInPlace(request) : request())
      if (mine !== newest) return last
      if (answer.ok) state.data = answer.data
      state.error = answer.ok ? '' : answer.message || answer.msg || '加载失败'
    } catch (error) {
      if (mine !== newest) return last
      state.error = messageOf(error)
      unanswered = true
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
