/*
 * Tests how the identity check turns server answers and dialog choices into a result. `answers`
 * fixes what `checkFaceSign` returns and `taps` plays the user's part in a dialog; a test then
 * calls `start` or `checkNeedInputFaceInfo`. The mocked camera never runs the judge it receives,
 * so the retry test takes that function from the recorded call and drives it by hand.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { FaceCheck } from '@/api/records/attendance'
import { checkFaceSign, faceSign } from '@/api/people'
import { askConsent, confirmBox, type Modal } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { checkNeedInputFaceInfo, start } from './identify'
import { openFaceWithFrontCamera, type Judge } from './scan'

vi.mock('@/api/people', () => ({ checkFaceSign: vi.fn(), faceSign: vi.fn() }))
vi.mock('@/platform/feedback', () => ({
  askConsent: vi.fn(),
  confirmBox: vi.fn(),
  showOnlyText: vi.fn(),
  showWaiting: vi.fn(),
  closeWaiting: vi.fn(),
}))
vi.mock('@/features/media', () => ({ openEngineeringCamera: vi.fn() }))
vi.mock('@/platform/pages')
// Role '1' differs from `WT_ARTISAN`, so the photo page is expected with `registerType` 4, not 3.
vi.mock('@/session', () => ({
  session: { user: { userAccount: '13900000001' }, roleKind: '1' },
  UserRole: { WT_ARTISAN: '5' },
}))
vi.mock('./scan', () => ({ openFaceWithFrontCamera: vi.fn() }))

/** A mock dialog in which the user taps the button with this text. */
const taps = (text: string) => async (asked: Modal) => {
  const confirm = (asked.confirmText ?? '确定') === text
  // `left` means closed without a choice: under `taps('好的')`, the review dialog with 知道了 and 重新拍摄
  // matches neither button, so no photo page opens.
  return { confirm, cancel: !confirm, left: ![asked.confirmText ?? '确定', asked.cancelText].includes(text) }
}
const answers = (data: unknown, ok = true) =>
  vi.mocked(checkFaceSign).mockResolvedValue({ ok, data: data as FaceCheck })
const due = { isSupplier: true, isImage: true }

beforeEach(() => {
  // This clears recorded calls but keeps implementations, so the defaults are set again below.
  vi.clearAllMocks()
  for (const key of storage.keys()) storage.remove(key)
  vi.mocked(confirmBox).mockImplementation(taps('好的'))
  vi.mocked(openFaceWithFrontCamera).mockResolvedValue(true)
})

// `false` and `null` differ: `false` means a missing photo and leads to the photo page, while
// `null` only shows a message.
it.each([
  ['the user needs no check', { isSupplier: false, isImage: false }, true, 0],
  ['the user has no photo', false, false, 1],
  ['his photo was not approved', { isSupplier: true, isImage: false }, false, 1],
  ['his photo is in review', { isSupplier: true, isImage: false, isWaiting: true }, false, 0],
  ['the answer is empty', null, false, 0],
])('when %s', async (_, data, passes, photoPages) => {
  answers(data)
  expect(await start()).toBe(passes)
  expect(open).toHaveBeenCalledTimes(photoPages)
  expect(openFaceWithFrontCamera).not.toHaveBeenCalled()
})

it("a failed request doesn't count as a passed check", async () => {
  answers({ isSupplier: false }, false)
  expect(await start()).toBe(false)
})

it('asks for consent until it is given', async () => {
  answers(due)
  const question = vi.mocked(askConsent).mockResolvedValueOnce({ confirm: false, cancel: true })
  expect(await start()).toBe(false)
  expect(storage.get('startTaskRecentPhont')).toBe(false)
  // The stored `false` doesn't settle the question, so the second call asks again; the third finds
  // `true` and doesn't.
  question.mockResolvedValue({ confirm: true, cancel: false })
  expect(await start()).toBe(true)
  expect(await start()).toBe(true)
  expect(question).toHaveBeenCalledTimes(2)
})

it('tries again after a mismatch, and suggests a new photo after the third one', async () => {
  answers(due)
  storage.set('startTaskRecentPhont', true)
  await start()
  // The failure count lives in this closure, so the attempts below must share one judge.
  const judge: Judge = vi.mocked(openFaceWithFrontCamera).mock.calls[0]![0]

  vi.mocked(confirmBox).mockImplementation(taps('重新识别'))
  vi.mocked(faceSign).mockRejectedValueOnce({ errMsg: '访问失败' })
  expect(await judge('data:')).toEqual({ hint: '' })
  vi.mocked(faceSign).mockResolvedValue({ ok: false, data: null, message: '人脸比对不一致' })
  // The rejected request above wasn't counted. The count is compared before it grows: 0 and 1 are
  // below 2, and the third mismatch finds 2.
  for (const offered of [false, false, true]) {
    expect(await judge('data:')).toEqual({ hint: '人脸比对不一致' })
    expect(vi.mocked(confirmBox).mock.lastCall![0]).toMatchObject({
      title: '人脸对比失败',
      showCancel: offered,
    })
  }
  vi.mocked(confirmBox).mockImplementation(taps('人员近照维护'))
  vi.mocked(confirmBox).mockResolvedValueOnce({ confirm: false, cancel: true, left: true })
  expect(await judge('data:')).toBe('left')
  expect(open).not.toHaveBeenCalled()
  vi.mocked(confirmBox).mockResolvedValueOnce({ confirm: false, cancel: true })
  expect(await judge('data:')).toBe('left')
  expect(open).toHaveBeenCalledWith('pages/login/recentPhotos', {
    userAccount: '13900000001',
    registerType: 4,
  })

  vi.mocked(faceSign).mockResolvedValue({ ok: true, data: true })
  expect(await judge('data:')).toBe('passed')
})

it('reminds of a missing photo once', async () => {
  // With `ok` false the account isn't stored, so the next call asks the server again. The third
  // call stops at the stored account, hence two requests.
  answers(false, false)
  await checkNeedInputFaceInfo()
  answers(false)
  await checkNeedInputFaceInfo()
  await checkNeedInputFaceInfo()
  expect(checkFaceSign).toHaveBeenCalledTimes(2)
  expect(open).toHaveBeenCalledOnce()
})
