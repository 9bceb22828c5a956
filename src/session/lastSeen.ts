import { whenBetter } from '@/lib/again'
import { toldInPlace } from '@/lib/inPlace'
import { useLoad, type Load } from '@/lib/load'
import type { About } from '@/lib/news'
import { now } from '@/lib/time'
import { showOnlyText } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { usePages, type Pages } from '@/ui/pages'
import { SEEN as beginning, session } from './user'

interface Kept<T> {
  data: T
  time: number
}

const keyOf = (of: string) => `${beginning}${session.user.id} ${of}`

/** Kept as text, which costs a start nothing until somebody wants it. */
function read<T>(key: string): Kept<T> | undefined {
  const kept = storage.get<string | Kept<T>>(key)
  return typeof kept === 'string' ? (JSON.parse(kept) as Kept<T>) : kept
}

/** Of each kind, so that who reads a lot keeps the steps of his orders. */
const most = 60
const patience = 2000

/**
 * Where the signal is weak or gone, one goes on by what the server said last: `show` is given that when the answer
 * keeps one waiting or doesn't come, and says whether the page had nothing better. `of` names what is asked for, its
 * kind first.
 */
export async function orLastSeen<A extends { ok: boolean; data: unknown }>(
  of: string,
  ask: () => Promise<A>,
  show: (last: A['data']) => boolean,
): Promise<A> {
  const key = keyOf(of)
  const last = read<A['data']>(key)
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

/** What the server said last, for a page that begins with it and asks anew. */
export const lastSeen = <T>(of: string): T | undefined => read<T>(keyOf(of))?.data

/** Whether the phone has heard of it within so many milliseconds. */
export const isFresh = (of: string, within: number): boolean =>
  now() - (read(keyOf(of))?.time ?? -Infinity) < within

/** Like `useLoad`, but begins with what the server said last, for what looks the same from one visit to the next. */
export function useSeen<T>(
  of: string,
  request: () => Promise<{ ok: boolean; data: T }>,
  options?: { now?: boolean; about?: About },
): Load<T> {
  const last = read<T>(keyOf(of))
  let fresh = !last
  const load = useLoad(
    async () => {
      const ask = () => orLastSeen(of, request, () => !fresh)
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
  /** What the user has just done counts at once, also in the copy by which his phone goes on without a signal. */
  mend: (change: Partial<NonNullable<T>>) => void
}

/**
 * Like `useLoad`, with what the server said last where its answer keeps one waiting or doesn't come: for a page that
 * acts on what it shows, and says itself that this is from before.
 */
export function useLoadOrSeen<T>(
  of: () => string,
  request: () => Promise<{ ok: boolean; data: T; message?: string }>,
  options?: { now?: boolean; about?: About },
): Seen<T> {
  const load: Load<T> = useLoad(() => {
    const asked = of()
    return orLastSeen(asked, request, (last) => {
      // The page may show something else by now.
      if (of() === asked) load.data ??= last
      return false
    })
  }, options)
  const mend = (change: Partial<NonNullable<T>>) => {
    const known = load.data ?? lastSeen<T>(of())
    if (known) keepSeen(of(), (load.data = { ...known, ...change }))
  }
  return Object.assign(load, { mend })
}

/**
 * Like `usePages`, with the first rows that the server said last where its answer keeps one waiting or doesn't come.
 * `of` names the filters too, for rows that came late may not suit them any more; without a name nothing is kept.
 */
export function usePagesOrSeen<T>(
  of: () => string | undefined,
  request: (page: number, size: number) => Promise<{ ok: boolean; data: { list: T[] }; message?: string }>,
  options?: { size?: number; now?: boolean; about?: About },
): Pages<T> {
  /** There was nothing when he last looked, which isn't a failure either. */
  let wasEmpty = false
  const pages: Pages<T> = usePages((page, size) => {
    const ask = () => request(page, size)
    const asked = page > 1 ? undefined : of()
    wasEmpty = false
    if (!asked) return ask()
    return orLastSeen(asked, ask, ({ list }) => {
      if (pages.rows.length || of() !== asked) return false
      wasEmpty = !list.length
      pages.rows = list
      return true
    }).catch((error: unknown) => {
      if (!wasEmpty) throw error
      return { ok: true, data: { list: [] } }
    })
  }, options)
  whenBetter(() => void (wasEmpty && !pages.loading && pages.renew()))
  return pages
}

/** For a page that hasn't been open yet, what a list has already told of its record. */
export const keepSeen = (of: string, data: unknown) => keep(keyOf(of), data)

const kindOf = (key: string) => key.slice(beginning.length).split(' ')[1]

function keep(key: string, data: unknown): void {
  storage.set(key, JSON.stringify({ data, time: now() } satisfies Kept<unknown>))
  const all = storage.keys().filter((one) => one.startsWith(beginning) && kindOf(one) === kindOf(key))
  if (all.length <= most) return
  const timeOf = (one: string) => read(one)?.time ?? 0
  for (const old of all.sort((a, b) => timeOf(b) - timeOf(a)).slice(most / 2)) storage.remove(old)
}
