/*
 * Checks when loaded data is renewed, by running loaders in a fake page and counting the calls to
 * a mock request. Each test reports an event such as `newsCame`, `hasActed` or `fingerIs`, then
 * moves the fake clock past the delay in question. Listeners sit in a set shared by the whole
 * module, so each test ends its page before the next begins.
 */
import { createApp, effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { usePagedList } from '@/ui/pagedList'
import { pageLife } from './online'
import { useLoad } from './load'
import { fingerIs, hasActed, holdNews, newsCame } from './news'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A page of its own, which can be covered by another one. */
function page<T>(query: Record<string, unknown>, setup: () => T) {
  const life = { query, shown: true, hooks: new Set<() => void>() }
  const app = createApp({})
  app.provide(pageLife, {
    query,
    shown: () => life.shown,
    onShow: (hook) => (life.hooks.add(hook), () => life.hooks.delete(hook)),
  })
  // Stands in for a component's scope: disposal callbacks registered in `setup` run at `end`,
  // which takes the page's reader out of the shared set.
  const scope = effectScope()
  return {
    hooks: life.hooks,
    made: app.runWithContext(() => scope.run(setup)!),
    async show(shown: boolean) {
      life.shown = shown
      if (shown) for (const hook of life.hooks) hook()
      await vi.advanceTimersByTimeAsync(0)
    },
    end: () => scope.stop(),
  }
}

const answers = (data: () => unknown) => vi.fn(() => Promise.resolve({ ok: true, data: data() }))
const wait = (time: number) => vi.advanceTimersByTimeAsync(time)

// The last two columns are `about` and the total of requests, the first load included. FW2 ignores
// the news because `orderCode` names a record that isn't among the keys; `status` names none, so
// any news counts.
test.each([
  ['one of its own', { orderCode: 'FW1', type: '2' }, undefined, 2],
  ["somebody else's", { orderCode: 'FW2' }, undefined, 1],
  ['any, for a list', { status: '2' }, undefined, 2],
  ['its own, which the query names otherwise', { sessionId: 'x' }, 'FW1', 2],
  ['any, since it says so', { sessionId: 'x' }, '', 2],
  ['none, since it fills fields', { status: '2' }, false, 1],
] as const)('a page hears news: %s', async (_, query, about, times) => {
  const request = answers(() => Math.random())
  const { end } = page(query, () => useLoad(request, { about }))
  await wait(0)
  newsCame(['FW1', 'GD7'])
  await wait(400)
  expect(request).toHaveBeenCalledTimes(times)
  end()
})

test('many news make two renewals, and some that go on one in four seconds', async () => {
  const request = answers(() => 0)
  const { end } = page({}, () => useLoad(request))
  for (let photo = 0; photo < 24; photo++) {
    newsCame([])
    await wait(60)
  }
  await wait(20_000)
  expect(request).toHaveBeenCalledTimes(3)
  for (let photo = 0; photo < 20; photo++) {
    newsCame([])
    await wait(1000)
  }
  // Three came before. Renewals now start about 0.3, 4.3, 8.3, 12.3 and 16.3 seconds into these
  // twenty, which makes eight; the bound leaves room for one more.
  expect(request.mock.calls.length).toBeLessThanOrEqual(9)
  end()
})

test('a covered page asks when it shows again, if something has happened, and only once', async () => {
  const request = answers(() => 0)
  const { made, hooks, show, end } = page({}, () => useLoad(request))
  const times = async (happens: () => unknown) => {
    await wait(5000)
    request.mockClear()
    await show(false)
    await happens()
    expect(request).toHaveBeenCalledTimes(0)
    await show(true)
    await wait(1000)
    return request.mock.calls.length
  }
  expect(await times(() => {})).toBe(0)
  expect(await times(() => newsCame([]))).toBe(1)
  expect(await times(hasActed)).toBe(1)
  expect(await times(() => wait(61_000))).toBe(1)
  // The page itself asks each time that it shows.
  hooks.add(() => void made.load())
  // The page's own hook loads at once, while the check for news runs a microtask later and finds
  // the report already answered.
  expect(await times(() => newsCame([]))).toBe(1)
  end()
})

test('nothing moves under a finger, nor under what is being written, and a failure changes nothing', async () => {
  let [state, writes] = ['待上门', false]
  const request = answers(() => state)
  const { made, end } = page({}, () => {
    holdNews(() => writes)
    return useLoad(request)
  })
  await wait(0)
  state = '执行中'
  newsCame([])
  // One millisecond short of the 300 ms debounce, so the timer fires with the finger down and the
  // renewal waits for it to lift.
  await wait(299)
  fingerIs(true)
  await wait(5000)
  expect(made.data).toBe('待上门')
  fingerIs(false)
  await wait(0)
  expect([made.data, request.mock.calls.length]).toEqual(['执行中', 2])

  await wait(5000)
  writes = true
  state = '已完成'
  newsCame([])
  await wait(5000)
  expect(made.data).toBe('执行中')
  writes = false
  request.mockRejectedValueOnce({ errMsg: '访问失败' })
  // The news held back while `writes` was true still counts, so lifting the finger starts a
  // renewal, here the one that is rejected.
  fingerIs(true)
  fingerIs(false)
  await wait(0)
  expect([made.data, made.error]).toEqual(['执行中', ''])
  newsCame([])
  await wait(5000)
  expect(made.data).toBe('已完成')
  request.mockResolvedValueOnce({ ok: false, data: null, message: '工单已作废' } as never)
  newsCame([])
  await wait(5000)
  expect([made.data, made.error]).toEqual(['已完成', '工单已作废'])
  end()
})

test('rows that are the same stay the same, with what the page has marked on them', async () => {
  let rows = [{ id: 1 }, { id: 2 }]
  const { made, end } = page({}, () =>
    usePagedList<{ id: number; chosen?: boolean }>(answers(() => rows.map((row) => ({ ...row }))) as never),
  )
  await wait(0)
  made.rows[1]!.chosen = true
  // Row 2 comes back as a new object with equal content, so its mark survives only if the list
  // keeps the old row.
  rows = [{ id: 3 }, { id: 2 }]
  newsCame([])
  await wait(400)
  expect(made.rows).toEqual([{ id: 3 }, { id: 2, chosen: true }])
  end()
})
