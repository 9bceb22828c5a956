/*
 * Runs the prefetch hooks against a fake clock and counts the calls of `fetch`. The hooks are made
 * once, so their timer, last run and collected keys carry over from test to test; the setup before
 * each test brings them to a known state.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { newsCame } from '@/lib/news'
import { networkIsBack } from '@/lib/online'
import { MINUTE } from '@/lib/time'
import { fetchesAhead } from './ahead'
import { session } from './user'

vi.mock('@/platform/ahead', () => ({ siteKept: Promise.resolve() }))
vi.mock('./user', () => ({ session: { loggedIn: true } }))

const fetch = vi.fn((_changed: ReadonlySet<unknown>) => Promise.resolve())
const hooks = fetchesAhead(fetch)
const keys = () => fetch.mock.calls.map(([changed]) => [...changed])

beforeEach(async () => {
  vi.useFakeTimers()
  hooks.login()
  // The login's fetch runs after 6 s and clears an earlier failure. The rest of the 31 minutes
  // takes that run beyond the 30 that show() demands.
  await vi.advanceTimersByTimeAsync(31 * MINUTE)
  fetch.mockClear()
})

test('it begins at a login, and again when somebody comes back after a while', async () => {
  hooks.login()
  hooks.show()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(fetch).toHaveBeenCalledTimes(1)
  // The last run is 4 s old, so this show() sets no timer. The one after 31 more minutes does.
  hooks.show()
  await vi.advanceTimersByTimeAsync(31 * MINUTE)
  expect(fetch).toHaveBeenCalledTimes(1)
  hooks.show()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(fetch).toHaveBeenCalledTimes(2)
})

test('what a short break of the line ended goes on when the network is back, or after a minute', async () => {
  fetch.mockRejectedValueOnce(new Error('no answer')).mockRejectedValueOnce(new Error('no answer'))
  hooks.login()
  await vi.advanceTimersByTimeAsync(7000)
  // The first try failed at 6 s and set a timer for a minute later. This replaces it with one of 2
  // s: the second try fails at 9 s, the third comes at 69 s.
  networkIsBack()
  await vi.advanceTimersByTimeAsync(3000)
  expect(fetch).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(fetch).toHaveBeenCalledTimes(3)
  networkIsBack()
  await vi.advanceTimersByTimeAsync(5 * MINUTE)
  expect(fetch).toHaveBeenCalledTimes(3)
})

test('what others change is fetched soon, also after a failure, and not again for each change', async () => {
  fetch.mockRejectedValueOnce(new Error('no answer'))
  newsCame(['GD1'])
  newsCame(['GD2'])
  await vi.advanceTimersByTimeAsync(3000)
  expect(keys()).toEqual([['GD1', 'GD2']])
  // The retry's timer is already set, so GD3 just joins the keys that the failure put back.
  newsCame(['GD3'])
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(keys().slice(1)).toEqual([['GD1', 'GD2', 'GD3']])
})

test('nothing is fetched for who is not logged in', async () => {
  // Nothing sets this back, so this test has to stay the last.
  Object.assign(session, { loggedIn: false })
  hooks.show()
  newsCame(['GD1'])
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(fetch).not.toHaveBeenCalled()
})
