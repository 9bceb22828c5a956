/*
 * Runs the daily award against a faked clock and a mocked `addPoints`, and counts the requests
 * that go out. The steps build on each other, because the stored award times carry over from one
 * to the next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { addPoints } from '@/features/social'
import { session } from '@/session'
import { addPointsByFirstLogin } from './firstLogin'

vi.mock('@/features/social', () => ({ addPoints: vi.fn() }))
const asked = vi.mocked(addPoints)

beforeEach(() => {
  vi.useFakeTimers()
  asked.mockReset()
  session.user.userAccount = '13900000001'
})

test('points are awarded once per day and account, and a failed request is repeated', async () => {
  const start = async (time: string, award: unknown) => {
    vi.setSystemTime(new Date(time))
    // An answer that no request fetches stays queued for the next one, which does no harm as the
    // later answers are all true.
    asked.mockResolvedValueOnce(award)
    await addPointsByFirstLogin()
    return asked.mock.calls.length
  }
  // The failed award at 08:00 stores no time, so 09:00 asks again. That success blocks 23:59, and
  // 00:01 is past the next midnight.
  expect(await start('2027-03-01T08:00', false)).toBe(1)
  expect(await start('2027-03-01T09:00', true)).toBe(2)
  expect(await start('2027-03-01T23:59', true)).toBe(2)
  expect(await start('2027-03-02T00:01', true)).toBe(3)
  session.user.userAccount = '13900000002'
  expect(await start('2027-03-02T00:02', true)).toBe(4)
  session.user.userAccount = ''
  expect(await start('2027-03-03T08:00', true)).toBe(4)
})
