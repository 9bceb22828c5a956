/*
 * Drives `askBeforeLeaving` with a stub page whose back hook is captured, so back key and cancel
 * button can be tried on the same question.
 */
import { expect, it, vi } from 'vitest'
import { confirmBox } from '@/platform/feedback'
import { askBeforeLeaving } from './leaving'

vi.mock('@/platform/feedback', () => ({ confirmBox: vi.fn() }))

it('asks once before it gives up what was entered', async () => {
  const close = vi.fn()
  let back: () => boolean | void = () => {}
  let entered = false
  const cancel = askBeforeLeaving({ close, onBack: (hook) => void (back = hook) }, () => entered)
  expect(back()).toBe(false)

  entered = true
  vi.mocked(confirmBox).mockResolvedValueOnce({ confirm: false, cancel: true })
  // The first call opens the question and the second finds it open; both hold the page, though
  // `confirmBox` is called once.
  expect([back(), back()]).toEqual([true, true])
  await cancel()
  expect(confirmBox).toHaveBeenCalledOnce()
  expect(close).not.toHaveBeenCalled()

  vi.mocked(confirmBox).mockResolvedValueOnce({ confirm: true, cancel: false })
  await cancel()
  expect(close).toHaveBeenCalledOnce()
})
