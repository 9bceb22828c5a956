/*
 * Runs `useVisits` against the dev server's seeded sign-ins, with a stubbed page address and one
 * login made before the tests. One test scrolls through the longest order to its end and compares
 * the rows with the server's own store. The other reads the server's log to count the requests
 * behind a single day.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { date } from '@/lib/date'
import { logIn } from '@/session'
import { entries } from '../../../../dev-server/log'
import { visits as stored } from '../../../../dev-server/modules/attendance/records'
import { playServer } from '../../../../dev-server/testing'
import { useVisits, type Days } from './useVisits'

vi.mock('@/platform/pages')

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
})

/** The seeded order with the most sign-ins, over several weeks. */
function longOrder() {
  const counts = new Map<string, number>()
  for (const { orderCode } of stored.all()) counts.set(orderCode, (counts.get(orderCode) ?? 0) + 1)
  return [...counts].sort((a, b) => b[1] - a[1])[0]!
}
const dayOf = (time: number) => date(time, 'yyyy-MM-dd')

test.each(['known', 'unknown'])(
  'all sign-ins are loaded in several steps, with the days %s beforehand',
  async (dates) => {
    const [orderCode, count] = longOrder()
    const mine = stored.filter((one) => one.orderCode === orderCode)
    // With the days given, each further request spans at most ten of them; with undefined, the
    // second request reaches back to 2000-01-01 at once.
    const signDates = dates === 'known' ? [...new Set(mine.map((one) => dayOf(one.in.time)))] : undefined
    const all: Days = { startTime: '', endTime: '' }
    const { visits } = useVisits(
      orderCode,
      () => [],
      () => all,
      () => signDates,
    )
    await vi.waitFor(() => expect(visits.loaded).toBe(true))
    // The first page must leave something over, or the loop below would test nothing.
    expect(visits.rows.length).toBeLessThan(count)
    while (!visits.ended) await visits.next()
    expect(new Set(visits.rows.map(({ id }) => id)).size).toBe(count)
    const days = visits.rows.flatMap(({ signDate }) => signDate ?? [])
    // Each day may head only one row, newest first, even where a day's rows were split between
    // pages.
    expect(days).toEqual([...new Set(days)].sort().reverse())
  },
)

test('a single day is requested alone', async () => {
  const [orderCode] = longOrder()
  const last = stored.filter((one) => one.orderCode === orderCode).at(-1)!
  const signDate = dayOf(last.in.time)
  // The login and earlier cases have left entries in the log, so it is emptied before the request
  // that is counted.
  entries().length = 0
  const { visits } = useVisits(
    orderCode,
    () => [last.userId],
    () => ({ signDate }),
    () => undefined,
  )
  await vi.waitFor(() => expect(visits.ended).toBe(true))
  expect(visits.rows[0]).toMatchObject({ signDate })
  expect(entries().filter(({ names }) => names.includes('newsignLog'))).toHaveLength(1)
})
