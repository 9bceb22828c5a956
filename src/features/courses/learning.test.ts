/*
 * Checks how unsent learning time and video positions are kept per user, with the sending endpoint
 * replaced by a mock. The mock logs its calls in `calls` and takes its outcomes from `answers`;
 * both are emptied before each test, as is the storage.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { User } from '@/api/records/account'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { keepPlace, placeIn, sendLearned, spend, unsent } from './learning'

const calls: { attachId: string; learnTime: number; requestId: string }[] = []
let answers: ('lost' | 'there')[] = []
vi.mock('@/api/courses', () => ({
  addAttachLearnTime: (
    data: { attachId: string; learnTime: number },
    { requestId }: { requestId: string },
  ) => {
    calls.push({ ...data, requestId })
    // With `answers` empty the call succeeds, so a test lists only its failures.
    return answers.shift() === 'lost' ? Promise.reject(new Error('no answer')) : Promise.resolve({ ok: true })
  },
}))

const as = (id: string) => void (session.user = { ...session.user, id } as User)
beforeEach(() => {
  for (const key of storage.keys()) storage.remove(key)
  calls.length = 0
  answers = []
  as('1')
})

it('learning time from a phone without a network arrives later, once, and for the right user', async () => {
  spend('film', 8.4)
  answers = ['lost']
  await sendLearned()
  spend('film', 4)
  expect(unsent('film')).toBeCloseTo(12.4)
  as('2')
  await sendLearned()
  expect([unsent('film'), calls.length]).toEqual([0, 1])

  as('1')
  await sendLearned()
  await sendLearned()
  // Of 8.4 seconds, 8 are sent and lost, then repeated under the same id; the 4 added meanwhile go
  // out separately, leaving about 0.4.
  expect(calls.map(({ learnTime }) => learnTime)).toEqual([8, 8, 4])
  expect(calls[1]!.requestId).toBe(calls[0]!.requestId)
  expect(calls[2]!.requestId).not.toBe(calls[0]!.requestId)
  expect(unsent('film')).toBeLessThan(1)
})

it('stores the positions of the last videos', () => {
  keepPlace('first', 12)
  expect(placeIn('first')).toBe(12)
  as('2')
  expect(placeIn('first')).toBe(0)
  as('1')
  for (let film = 0; film < 70; film++) keepPlace(`film ${film}`, 5)
  // Each write cuts the oldest entries, so 70 newer films push out `first`, which then reads as 0.
  expect([placeIn('first'), placeIn('film 69')]).toEqual([0, 5])
})
