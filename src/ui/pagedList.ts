import { reactive, toRaw } from 'vue'
import { whenOnline } from '@/lib/online'
import { toldInPlace } from '@/lib/inPlace'
import { messageOf } from '@/lib/load'
import { textOf, whenNews, type About } from '@/lib/news'
import { now as time } from '@/lib/time'

/** The answer to a paged request: the rows themselves, or a record with `list` and perhaps `total`. */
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
  /** Why the last request has failed, as a text for the user; empty if it hasn't. */
  error: string
  /** The server has refused the request, so it isn't a problem with the network. */
  refused?: boolean
  /** There are no further rows. */
  ended: boolean
  /** The first page has been loaded. */
  loaded: boolean
  /**
   * Starts again from page 1. The old rows stay until the new ones are there, unless `clear` removes them because they
   * don't match the new request, as after a change of a filter.
   */
  reload: (options?: { clear?: boolean }) => Promise<void>
  /** Loads the next page. After an error it repeats the last request. */
  next: () => Promise<void>
  /** Loads all visible rows again in one request and keeps the scroll position, as after coming back to the page. */
  renew: () => Promise<void>
}

/**
 * Loads a list page by page (pagination), for `PagedList`. `request` gets the page number, from 1, and its size. The
 * number rises only when a page has arrived, and an answer that a newer request has overtaken is dropped. A request
 * without an answer is retried when the network is back or the page shows again, and the rows are refreshed when
 * others change them (`whenNews`, which explains `about`).
 */
export function usePagedList<T>(
  request: (page: number, size: number) => Promise<Answer<T>>,
  { size = 10, now = true, about }: { size?: number; now?: boolean; about?: About } = {},
): Pages<T> {
  let newest = 0
  let last: Promise<void>
  let unanswered = false
  /** The last request was for all visible rows, not for the next page. */
  let whole = true
  let textsOf = new WeakMap<object, unknown>()
  const load = (page: number, count: number, quietly?: boolean) => (last = fetchRows(page, count, quietly))
  const allShown = () => Math.max(1, Math.ceil(pages.rows.length / size)) * size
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
    renew: () => load(1, allShown()),
  }) as Pages<T>

  async function hearNews(hasActed = false): Promise<void> {
    // Waits for a running request: if this one replaced it, an error that the user is waiting for would not be shown.
    while (pages.loading) await last
    // After an action of the user, the page may already show the expected result, so all rows are taken from the server again.
    if (hasActed) textsOf = new WeakMap()
    if (pages.loaded && !unanswered) await load(1, allShown(), true)
  }
  const news = whenNews(hearNews, about)

  /**
   * `quietly`: a refresh in the background. It shows no errors, and rows that haven't changed keep the page's own
   * changes.
   */
  async function fetchRows(page: number, count: number, quietly = false): Promise<void> {
    const mine = ++newest
    whole = page === 1
    if (whole) news.asked = time()
    if (!quietly) {
      pages.loading = true
      unanswered = false
    }
    try {
      const ask = () => request(page, count)
      // The error is shown in the list, or at its end.
      const answer = await (quietly || page > 1 || !pages.rows.length ? toldInPlace(ask) : ask())
      const counts = !quietly || (answer.ok && (await news.mayShow()))
      if (mine !== newest) return quietly && !whole ? last.then(() => hearNews()) : last
      if (!counts) return
      pages.error = answer.ok ? '' : answer.message || answer.msg || '加载失败'
      pages.refused = !answer.ok
      if (!answer.ok) return
      const { data } = answer
      const before = toRaw(pages.rows) as T[]
      const known = new Map(quietly ? before.map((row) => [textsOf.get(row as object), row]) : [])
      const came = ((Array.isArray(data) ? data : data?.list) ?? []).map((row) => {
        const text = textOf(row)
        if (typeof row === 'object' && row) textsOf.set(row, text)
        return known.get(text) ?? row
      })
      const total = Array.isArray(data) ? undefined : data?.total
      const rows = page === 1 ? came : before.concat(came)
      if (rows.length !== before.length || rows.some((row, at) => row !== before[at])) pages.rows = rows
      // Without a total, a page that isn't full must be the last one.
      pages.ended = !came.length || (total == null ? rows.length % size > 0 : rows.length >= +total)
      pages.loaded = true
    } catch (error) {
      if (mine !== newest) return last
      if (quietly) return
      pages.error = messageOf(error)
      pages.refused = false
      unanswered = true
    } finally {
      if (mine === newest) pages.loading = false
    }
  }

  whenOnline(() => void (unanswered && pages.next()))
  if (now) void load(1, size)
  return pages
}
