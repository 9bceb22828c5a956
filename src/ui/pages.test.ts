/*
 * Plays through the order in which requests and answers can cross while a list is loaded page by
 * page. `server` keeps each request open until the test answers it, so answers can come late, out
 * of order or as a refusal. The list asks for its first page as soon as it is created, which makes
 * that request `waiting[0]`. The tests then compare the rows, the error and the pages that were
 * asked for.
 */
import { expect, test, vi } from 'vitest'
import { networkIsBack } from '@/lib/online'
import { useLoad } from '@/lib/load'
import { usePagedList } from './pagedList'

const rows = (from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from) }, (_, index) => ({ id: from + index }))

/** A server with `count` records, which answers only when the test says so. */
function server(count: number, told: { total?: boolean } = {}) {
  const waiting: { page: number; size: number; answer: (ok?: boolean) => Promise<void> }[] = []
  const list = usePagedList<{ id: number }>(
    (page, size) =>
      new Promise((resolve) =>
        waiting.push({
          page,
          size,
          answer(ok = true) {
            const found = rows((page - 1) * size, Math.min(count, page * size))
            resolve({ ok, data: told.total ? { list: found, total: count } : found, message: '系统繁忙' })
            // `setImmediate` fires after the pending promise callbacks, so the list has taken in
            // the answer before the test goes on.
            return new Promise((heard) => setImmediate(heard))
          },
        }),
      ),
  )
  return { list, waiting, asked: () => waiting.map(({ page, size }) => [page, size]) }
}

// Ten rows without a total need a second request: a full page may have a successor, and the empty
// page 2 ends the list. With a total of 10, page 1 is enough.
test.each([
  { count: 3, total: false, pages: 1 },
  { count: 10, total: false, pages: 2 },
  { count: 10, total: true, pages: 1 },
  { count: 25, total: true, pages: 3 },
  { count: 0, total: false, pages: 1 },
])('$count rows (total told: $total) end after $pages requests', async ({ count, total, pages }) => {
  const { list, waiting } = server(count, { total })
  for (let page = 0; page < pages; page++) {
    expect(list.ended).toBe(false)
    await waiting[page]!.answer()
    void list.next()
  }
  expect(list.ended).toBe(true)
  expect(waiting).toHaveLength(pages)
  expect(list.rows).toEqual(rows(0, count))
})

// The page number comes from the rows that are there, so after a refusal 10 rows lead to page 2
// again.
test('a refused page is asked for again, and nothing is skipped', async () => {
  const { list, waiting, asked } = server(30)
  await waiting[0]!.answer()
  void list.next()
  await waiting[1]!.answer(false)
  expect([list.rows.length, list.error, list.loading]).toEqual([10, '系统繁忙', false])
  void list.next()
  await waiting[2]!.answer()
  expect(asked()).toEqual([
    [1, 10],
    [2, 10],
    [2, 10],
  ])
  expect([list.rows, list.error]).toEqual([rows(0, 20), ''])
})

test('what got no answer comes by itself when the network is back, and what was refused waits for a tap', async () => {
  const settled = () => new Promise((resolve) => setImmediate(resolve))
  const tries = vi
    .fn()
    .mockRejectedValueOnce({ errMsg: '访问失败' })
    .mockResolvedValueOnce({ ok: false, message: '没有权限' })
  // The order matters: the list takes the first reply, the rejection, and `one` the refusal.
  const [list, one] = [usePagedList<object>(tries), useLoad<object>(tries)]
  await settled()
  expect([list.error, one.error]).toEqual(['访问失败', '没有权限'])
  tries.mockResolvedValue({ ok: true, data: [{}] })
  networkIsBack()
  await settled()
  expect([list.error, list.rows, one.error]).toEqual(['', [{}], '没有权限'])
  networkIsBack()
  await settled()
  // Two first requests and one repetition by the list; the second return of the network finds
  // nothing unanswered.
  expect(tries).toHaveBeenCalledTimes(3)
})

test('an answer that a newer request has overtaken is dropped', async () => {
  const { list, waiting } = server(30)
  await waiting[0]!.answer()
  // `next` does nothing while a request runs, but `reload` goes ahead. The late page 2 would
  // otherwise append rows 10 to 19.
  void list.next()
  void list.reload()
  await waiting[2]!.answer()
  await waiting[1]!.answer()
  expect(list.rows).toEqual(rows(0, 10))
})

test('whoever waits for an answer that was overtaken waits for the newest one', async () => {
  const answers: ((data: number) => void)[] = []
  const one = useLoad<number>(
    () => new Promise((resolve) => answers.push((data) => resolve({ ok: true, data }))),
  )
  const waited = one.load().then(() => one.data)
  void one.load()
  answers[1]!(1)
  answers[0]!(0)
  await new Promise((heard) => setImmediate(heard))
  expect(one.data).toBeUndefined()
  answers[2]!(2)
  expect(await waited).toBe(2)

  const { list, waiting } = server(30)
  // With no rows yet, `renew` asks for one page. Its refusal leaves no error since `reload` is
  // newer, and its promise settles with the answer to that one.
  const renewed = list.renew().then(() => list.rows.length)
  void list.reload()
  await waiting[1]!.answer(false)
  await waiting[2]!.answer()
  expect([await renewed, list.error]).toEqual([10, ''])
})

test('renewing asks for all that is shown, and paging goes on behind it', async () => {
  const { list, waiting, asked } = server(45)
  await waiting[0]!.answer()
  void list.next()
  await waiting[1]!.answer()
  void list.renew()
  await waiting[2]!.answer()
  void list.next()
  await waiting[3]!.answer()
  // Twenty rows are renewed as a single page of 20, after which paging goes on in tens with page
  // 3.
  expect(asked().slice(2)).toEqual([
    [1, 20],
    [3, 10],
  ])
  expect(list.rows).toEqual(rows(0, 30))
})

test('a whole list that could not be renewed is asked for again', async () => {
  const { list, waiting, asked } = server(3)
  await waiting[0]!.answer()
  void list.renew()
  await waiting[1]!.answer(false)
  expect([list.rows.length, list.error]).toEqual([3, '系统繁忙'])
  // The list has ended, so `next` asks again merely because there is an error. Once that is gone,
  // another `next` sends nothing.
  void list.next()
  await waiting[2]!.answer()
  expect([asked().length, list.error]).toEqual([3, ''])
  void list.next()
  expect(asked()).toHaveLength(3)
})
