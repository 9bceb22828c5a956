/*
 * Checks, with a stubbed send, that a robot isn't asked while its question is unsent, and that
 * askRobot can later work from the failed message alone, because the mention travels in its
 * serverExtension.
 */
import { expect, it, vi } from 'vitest'
import { teamAitRobot } from '@/api/im'
import type { Message } from '@/api/records/im'
import { qx_sendMessage } from '@/features/im'
import type { Room } from './room'
import { askRobot, sendWords } from './sending'

vi.mock('@/api/im', () => ({ teamAitRobot: vi.fn(async () => ({ ok: true })) }))
vi.mock('@/features/im', () => ({ imInfo: { account: 'im01' }, qx_sendMessage: vi.fn() }))
vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn() }))
vi.mock('./calls', () => ({}))
vi.mock('./orderCard', () => ({}))

it('a robot is asked once its question has been sent, also after a retry', async () => {
  const room = { conversationId: 'im01|2|7', target: '7', kind: 2, dutyAccount: '' } as Room
  const robot = { name: '晓问', accountId: 'im900006', isRobot: true }
  let lost!: Message
  vi.mocked(qx_sendMessage).mockImplementation(async (message, conversationId, onShown) => {
    lost = { ...message, conversationId }
    onShown!()
    throw { success: false, data: {} }
  })
  await sendWords(room, '@晓问 红灯常亮', [robot])
  // sendWords settles when onShown runs, not when the send ends, so one timer turn lets deliver
  // finish with the failure first. Without it, the next check could pass too early.
  await new Promise((resolve) => setTimeout(resolve))
  expect(teamAitRobot).not.toHaveBeenCalled()

  await askRobot(room, lost)
  expect(vi.mocked(teamAitRobot).mock.calls).toMatchObject([[{ tid: '7', robotAccountId: 'im900006' }, {}]])
})
