import { reactive, toRaw } from 'vue'
import { whenBetter } from '@/lib/again'
import { toldInPlace } from '@/lib/inPlace'
import { messageOf } from '@/lib/load'

/** What a paged request answers: the rows themselves, or a record with `list` and perhaps `total`. */
type PageOf<T> = T[] | { list?: T[] | null; total?: number | string | null } | null
interface Answer<T> {
  ok: boolean
  data: PageOf<T>
  message?: string
  msg?: string
}

export interface Pages<T> {
  rows: T[]
  loading: boolean
  /** Why the last try failed, in words for the user; empty when it didn't. */
  error: string
  /** Nothing comes after the rows. */
  ended: boolean
  /** Whether a first page has arrived. */
  loaded: boolean
  /**
   * Starts again from page 1. The old rows stay until the new ones are here, unless `clear` says that they
   * don't answer what is asked now, as after another filter.
   */
  reload: (options?: { clear?: boolean }) => Promise<void>
  /** Asks for the next page; after a failure for the same one again, or anew for all where none comes. */
  next: () => Promise<void>
  /** Brings everything shown up to date in one request and keeps the place, as on return to the page. */
  renew: () => Promise<void>
}

/**
 * The rows of a paged list, for `PagedList`. `request` is given the page, from 1, and its size. The page number
 * rises only when a page has arrived, and an answer that is no longer the newest request's is dropped. What got no
 * answer is asked for again by itself, when the network is back or the page shows again.
 */
export function usePages<T>(
  request: (page: number, size: number) => Promise<Answer<T>>,
  { size = 10, now = true }: { size?: number; now?: boolean } = {},
): Pages<T> {
  let newest = 0
  let last: Promise<void>
  let unanswered = false
  const load = (page: number, count: number) => (last = fetchRows(page, count))
  const pages = reactive({
    rows: [],
    loading: false,
    error: '',
    ended: false,
    loaded: false,
    reload({ clear = false } = {}) {
      if (clear) Object.assign(pages, { rows: [], ended: false, loaded: false })
      return load(1, size)
    },
    async next() {
      if (pages.loading) return
      if (!pages.loaded) await load(1, size)
      else if (!pages.ended) await load(Math.floor(pages.rows.length / size) + 1, size)
      else if (pages.error) await pages.renew()
    },
    renew: () => load(1, Math.max(1, Math.ceil(pages.rows.length / size)) * size),
  }) as Pages<T>

  async function fetchRows(page: number, count: number) {
    const mine = ++newest
    pages.loading = true
    unanswered = false
    try {
      const ask = () => request(page, count)
      // The words of a failure stand in the list's place, or at its end.
      const answer = await (page > 1 || !pages.rows.length ? toldInPlace(ask) : ask())
      if (mine !== newest) return last
      pages.error = answer.ok ? '' : answer.message || answer.msg || '加载失败'
      if (!answer.ok) return
      const { data } = answer
      const came = (Array.isArray(data) ? data : data?.list) ?? []
      const total = Array.isArray(data) ? undefined : data?.total
      const rows = page === 1 ? came : (toRaw(pages.rows) as T[]).concat(came)
      pages.rows = rows
      // Without a total, a page that isn't full is the last one.
      pages.ended = !came.length || (total == null ? rows.length % size > 0 : rows.length >= +total)
      pages.loaded = true
    } catch (error) {
      if (mine !== newest) return last
      pages.error = messageOf(error)
      unanswered = true
    } finally {
      if (mine === newest) pages.loading = false
    }
  }

  whenBetter(() => void (unanswered && pages.next()))
  if (now) void load(1, size)
  return pages
}
