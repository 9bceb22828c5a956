import { reactive, toRaw } from 'vue'
import { whenBetter } from '@/lib/again'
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
  /** Why the last try failed, in words for the user; empty when it didn't. */
  error: string
  /** The server has answered, and won't give them: a dead network isn't why. */
  refused?: boolean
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
 * Loads a list page by page (pagination), for `PagedList`. `request` gets the page number, from 1, and its size. The
 * number rises only when a page has arrived, and an answer that a newer request has overtaken is dropped. A request
 * without an answer is retried when the network is back or the page shows again, and the rows are refreshed when
 * others change them (`whenNews`, which explains `about`).
 */
export function usePages<T>(
  request: (page: number, size: number) => Promise<Answer<T>>,
  { size = 10, now = true, about }: { size?: number; now?: boolean; about?: About } = {},
): Pages<T> {
  let newest = 0
  let last: Promise<void>
  let unanswered = false
  /** The newest request was for all that is shown, and not for what comes behind it. */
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
    // Whoever waits for rows must hear of their failure, so this request doesn't overtake theirs.
    while (pages.loading) await last
    // After an act the page may show what it expects of the server.
    if (hasActed) textsOf = new WeakMap()
    if (pages.loaded && !unanswered) await load(1, allShown(), true)
  }
  const news = whenNews(hearNews, about)

  /** `quietly`: nobody waits for it. It tells no failure, and rows that are still the same stay as the page has them. */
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
      // The words of a failure stand in the list's place, or at its end.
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
      // Without a total, a page that isn't full is the last one.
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

  whenBetter(() => void (unanswered && pages.next()))
  if (now) void load(1, size)
  return pages
}
