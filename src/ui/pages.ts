import { reactive } from 'vue'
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
  /** Whether the first page has ever arrived. */
  loaded: boolean
  /** Starts again from page 1; the old rows stay until the new ones are here. */
  reload: () => Promise<void>
  /** Asks for the next page; after a failure for the same one again. */
  next: () => Promise<void>
}

/**
 * The rows of a paged list. The page number rises only when a page has arrived, and an answer that is no
 * longer the newest request's is dropped.
 */
export function usePages<T>(
  request: (page: number, size: number) => Promise<Answer<T>>,
  { size = 10, now = true }: { size?: number; now?: boolean } = {},
): Pages<T> {
  let page = 0
  let newest = 0
  const pages = reactive({
    rows: [],
    loading: false,
    error: '',
    ended: false,
    loaded: false,
    reload: () => load(1),
    next: async () => {
      if (!pages.loading && !pages.ended) await load(page + 1)
    },
  }) as Pages<T>

  async function load(wanted: number) {
    const mine = ++newest
    pages.loading = true
    try {
      const answer = await request(wanted, size)
      if (mine !== newest) return
      pages.error = answer.ok ? '' : answer.message || answer.msg || '加载失败'
      if (!answer.ok) return
      const { data } = answer
      const rows = (Array.isArray(data) ? data : data?.list) ?? []
      const total = Array.isArray(data) ? undefined : data?.total
      pages.rows = wanted === 1 ? rows : [...pages.rows, ...rows]
      pages.ended = total == null ? rows.length < size : pages.rows.length >= +total || !rows.length
      pages.loaded = true
      page = wanted
    } catch (error) {
      if (mine === newest) pages.error = messageOf(error)
    } finally {
      if (mine === newest) pages.loading = false
    }
  }

  if (now) void load(1)
  return pages
}
