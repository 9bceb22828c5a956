import { completeAnswer } from '@/api/complete'
import { schemaOf, sourceOf } from '@/api/endpoint'
import { whenOnline } from '@/lib/online'
import { toldInPlace } from '@/lib/inPlace'
import { useLoad, type Load } from '@/lib/load'
import type { About } from '@/lib/news'
import { now } from '@/lib/time'
import { showOnlyText } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { usePagedList, type Pages } from '@/ui/pagedList'
import { SEEN as beginning, session } from './user'

interface Kept<T> {
  data: T
  time: number
  /** The call whose answer it is, where it is stored as it came. */
  source?: string
}

const keyOf = (of: string) => `${beginning}${session.user.id} ${of}`

/** Reads a cached answer. It is stored as text, so that it is parsed only when it is needed. */
function read<T>(key: string): Kept<T> | undefined {
  const kept = storage.get<string | Kept<T>>(key)
  return typeof kept === 'string' ? (JSON.parse(kept) as Kept<T>) : kept
}

/**
 * Reads a cached answer to show it. One that an older version of the app has kept lacks what is new in its type, so it
 * is completed like an answer of the server.
 */
function copyOf<T>(key: string): Kept<T> | undefined {
  const kept = read<T>(key)
  const schema = kept?.source && schemaOf(kept.source)
  if (schema) completeAnswer(schema, kept as never, { wrong: new Set() })
  return kept
}

/** The limit for each kind of answer, so that many answers of one kind don't push out those of another. */
const most = 60
const patience = 2000

/**
 * An offline cache: when the answer is slow or doesn't come, `show` gets the last one that the phone has kept. It
 * returns whether it showed it, which it doesn't when the page already has something newer. `of` is the cache key; it
 * begins with the kind.
 */
export async function orCached<A extends { ok: boolean; data: unknown }>(
  of: string,
  ask: () => Promise<A>,
  show: (last: A['data']) => boolean,
): Promise<A> {
  const key = keyOf(of)
  const last = copyOf<A['data']>(key)
  const waiting = last && setTimeout(() => show(last.data), patience)
  try {
    const answer = await ask()
    if (answer.ok) keep(key, answer.data)
    else storage.remove(key)
    return answer
  } catch (error) {
    if (last && show(last.data)) showOnlyText('没有网络，这里是上次的内容')
    throw error
  } finally {
    clearTimeout(waiting)
  }
}

/** Reads the last answer from the offline cache, for a page that shows it first and then loads. */
export const cached = <T>(of: string): T | undefined => copyOf<T>(keyOf(of))?.data

/** Whether the cache has an answer that is younger than so many milliseconds. */
export const isFresh = (of: string, within: number): boolean =>
  now() - (read(keyOf(of))?.time ?? -Infinity) < within

/** Like `useLoad`, but begins with the cached answer (stale-while-revalidate), for data that seldom changes. */
export function useCached<T>(
  of: string,
  request: () => Promise<{ ok: boolean; data: T }>,
  options?: { now?: boolean; about?: About },
): Load<T> {
  const last = copyOf<T>(keyOf(of))
  let fresh = !last
  const load = useLoad(
    async () => {
      const ask = () => orCached(of, request, () => !fresh)
      const answer = await (fresh ? ask() : toldInPlace(ask))
      fresh ||= answer.ok
      return answer
    },
    { now: false, about: options?.about },
  )
  load.data = last?.data
  if (options?.now !== false) void load.load()
  return load
}

export interface Seen<T> extends Load<T> {
  /**
   * Applies an optimistic update: it shows at once, and is also written to the cached copy that the phone uses
   * without a signal.
   */
  updateCached: (change: Partial<NonNullable<T>>) => void
}

/**
 * Like `useLoad`, with the cached answer as a fallback when the network is slow or gone. For a page that acts on its
 * data, and therefore says itself when this is an old copy.
 */
export function useLoadOrCached<T>(
  of: () => string,
  request: () => Promise<{ ok: boolean; data: T; message?: string }>,
  options?: { now?: boolean; about?: About },
): Seen<T> {
  const load: Load<T> = useLoad(() => {
    const asked = of()
    return orCached(asked, request, (last) => {
      // The page may show another record by now.
      if (of() === asked) load.data ??= last
      return false
    })
  }, options)
  const updateCached = (change: Partial<NonNullable<T>>) => {
    const known = load.data ?? cached<T>(of())
    if (known) keepCached(of(), (load.data = { ...known, ...change }))
  }
  return Object.assign(load, { updateCached })
}

/**
 * Like `usePagedList`, with the cached first page as a fallback when the network is slow or gone. `of` names the filters,
 * too, since cached rows must suit them; without a name nothing is cached.
 */
export function usePagedListOrCached<T>(
  of: () => string | undefined,
  request: (page: number, size: number) => Promise<{ ok: boolean; data: { list: T[] }; message?: string }>,
  options?: { size?: number; now?: boolean; about?: About },
): Pages<T> {
  /** The cached list was empty, which isn't a failure either. */
  let wasEmpty = false
  const pages: Pages<T> = usePagedList((page, size) => {
    const ask = () => request(page, size)
    const asked = page > 1 ? undefined : of()
    wasEmpty = false
    if (!asked) return ask()
    return orCached(asked, ask, ({ list }) => {
      if (pages.rows.length || of() !== asked) return false
      wasEmpty = !list.length
      pages.rows = list
      return true
    }).catch((error: unknown) => {
      if (!wasEmpty) throw error
      return { ok: true, data: { list: [] } }
    })
  }, options)
  whenOnline(() => void (wasEmpty && !pages.loading && pages.renew()))
  return pages
}

/** Puts what a list knows of a record into the cache, for its page, which hasn't been opened yet. */
export const keepCached = (of: string, data: unknown) => keep(keyOf(of), data)

const kindOf = (key: string) => key.slice(beginning.length).split(' ')[1]

function keep(key: string, data: unknown): void {
  // What the user has changed is still of the type in which it came.
  const source = sourceOf(data) ?? read(key)?.source
  storage.set(key, JSON.stringify({ data, time: now(), source } satisfies Kept<unknown>))
  const all = storage.keys().filter((one) => one.startsWith(beginning) && kindOf(one) === kindOf(key))
  if (all.length <= most) return
  const timeOf = (one: string) => read(one)?.time ?? 0
  for (const old of all.sort((a, b) => timeOf(b) - timeOf(a)).slice(most / 2)) storage.remove(old)
}
