/*
 * Checks the fallback to kept answers: a request that succeeds leaves its data under a key for the
 * user logged in, and a later one that fails or is slow shows that data instead. Requests are
 * plain functions that answer, reject or never settle, so no server is needed. The tests share one
 * cache and one session, which is why they use different keys.
 */
import { expect, it, vi } from 'vitest'
import { cameFrom, endpoint } from '@/api/endpoint'
import type { User } from '@/api/records/account'
import { session } from './user'
import { cached, keepCached, orCached, useLoadOrCached, usePagedListOrCached } from './cache'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn() }))
vi.mock('@/platform/pages')

const as = (id: string) => void (session.user = { ...session.user, id } as User)
const says = (data: string, ok = true) => vi.fn(() => Promise.resolve({ ok, data }))
const silence = () => Promise.reject(new Error('no network'))

it('without a network there is what the server said last, to the same user, until it refuses', async () => {
  const show = vi.fn(() => true)
  const look = (ask: () => Promise<{ ok: boolean; data: string }>) => orCached('steps', ask, show)
  as('1')
  await expect(look(silence)).rejects.toThrow()
  await look(says('三道工序'))
  expect(show).not.toHaveBeenCalled()

  // The kept answer is shown, but the failure still reaches the caller.
  await expect(look(silence)).rejects.toThrow()
  expect(show.mock.calls).toEqual([['三道工序']])
  as('2')
  await expect(look(silence)).rejects.toThrow()
  as('1')
  // A refusal, unlike silence, drops what was kept: the next failure has nothing to show, and the
  // count stays at 1.
  await look(says('', false))
  await expect(look(silence)).rejects.toThrow()
  expect(show).toHaveBeenCalledTimes(1)
})

it('what an older version has kept is completed by the present type of its answer', () => {
  const site = { name: '东门' }
  const answer = { data: { name: 'text', photos: ['text'] } } as const
  // Ties the object to an endpoint whose answer has a list of photos. That is how the cache learns
  // that the missing field is to be filled with [].
  cameFrom(site, Object.assign(endpoint('GET', '/site', 'status'), { answer }) as never)
  keepCached('site 1', site)
  expect(cached('site 1')).toEqual({ name: '东门', photos: [] })
  // This object was never tied to an endpoint, yet under the same key it is completed as well.
  keepCached('site 1', { name: '西门' })
  expect(cached('site 1')).toEqual({ name: '西门', photos: [] })
})

it('a slow answer leaves nobody before an empty page', async () => {
  vi.useFakeTimers()
  await orCached('slow', says('旧'), () => true)
  const shown: string[] = []
  const later = new Promise((resolve) => setTimeout(resolve, 5000))
  const asked = orCached(
    'slow',
    () => later.then(says('新')),
    (last) => !!shown.push(last),
  )
  // The answer needs 5 s. After 3 s the old one must already be on view, and the new one still
  // comes through at the end.
  await vi.advanceTimersByTimeAsync(3000)
  expect(shown).toEqual(['旧'])
  await vi.advanceTimersByTimeAsync(3000)
  expect((await asked).data).toBe('新')
  vi.useRealTimers()
})

it('who has gone on to the next record never sees the last one under its name', async () => {
  vi.useFakeTimers()
  keepCached('log 1', '一号日志')
  let id = 1
  const log = useLoadOrCached<string>(
    () => `log ${id}`,
    () => new Promise(() => {}),
  )
  // From here on the key is 'log 2', under which nothing is kept. When the wait for the answer
  // runs out, the text of 'log 1' must not fill the gap.
  id = 2
  void log.load()
  await vi.advanceTimersByTimeAsync(3000)
  expect(log.data).toBeUndefined()
  vi.useRealTimers()
})

it('what he has done since the last answer is there without a network, too', async () => {
  const order = useLoadOrCached(
    () => 'order',
    async () => ({ ok: true, data: { site: '一号机房', isSign: 0 } }),
    { now: false },
  )
  await order.load()
  // Merges the change into the data on view and into the kept copy, which the second loader then
  // finds under the same key.
  order.updateCached({ isSign: 1 })
  const anew = useLoadOrCached<object>(() => 'order', silence, { now: false })
  await anew.load()
  expect([order.data, anew.data]).toEqual([
    { site: '一号机房', isSign: 1 },
    { site: '一号机房', isSign: 1 },
  ])
})

it('a list that was seen empty is no failure without a network', async () => {
  let ask = () => Promise.resolve({ ok: true, data: { list: [] as string[] } })
  const look = async () => {
    const rows = usePagedListOrCached(
      () => 'notices',
      () => ask(),
      { now: false },
    )
    await rows.reload()
    return [rows.loaded, rows.error]
  }
  await look()
  // The wrapper above calls whatever `ask` holds at the time, so the second look fails. An empty
  // list that was kept differs from nothing kept: it counts as loaded, without an error.
  ask = silence
  expect(await look()).toEqual([true, ''])
})
