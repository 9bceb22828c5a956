/*
 * Tests how uploads of form files recover, using send functions that fail, succeed or never
 * finish. The state is kept by path outside the files, so the tests follow it with sendingOf,
 * while a successful upload writes its code into the file itself.
 */
import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { CallFailure } from '@/api/failure'
import { dropAnswers } from '@/api/renewal'
import { networkIsBack } from '@/lib/online'
import { keepSending, ownFile, sendFiles, sendingOf, textOf } from './own'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))

it('retries uploads without an answer automatically, and refused ones only on request', async () => {
  const lost = ownFile('phone:/a/屋顶.jpg')
  const refused = ownFile('phone:/a/机柜.jpg')
  const send = vi.fn(async (path: string) => {
    if (path === refused.path) throw new CallFailure('图片过大', undefined, true)
    // The current call is already recorded, so a count of 1 means the first attempt. Without the
    // third argument the failure doesn't count as refused, which makes the file eligible for the
    // automatic retry.
    if (send.mock.calls.filter(([one]) => one === path).length === 1) throw new CallFailure('网络连接失败')
    return { code: 'c1', name: '屋顶.jpg', url: '/f?c1' }
  })
  const scope = effectScope()
  scope.run(() => keepSending(() => [lost, refused], send))
  await vi.waitFor(() => expect(sendingOf(lost)?.error).toBe('网络连接失败'))
  expect(sendingOf(refused)).toMatchObject({ error: '图片过大', refused: true })

  networkIsBack()
  await vi.waitFor(() => expect(lost.attachCode).toBe('c1'))
  expect(sendingOf(lost)).toBeUndefined()
  // Two attempts for the lost file and one for the refused one.
  expect(send).toHaveBeenCalledTimes(3)
  expect(textOf([lost])).toBe('[{"attachCode":"c1","url":"/f?c1","name":"屋顶.jpg"}]')
  scope.stop()
})

it('continues interrupted uploads after the next login', async () => {
  const photo = ownFile('phone:/a/楼顶.jpg')
  // This upload never settles. If it stayed registered under its path, the second sendFiles would
  // wait for it forever instead of beginning anew.
  void sendFiles([photo], () => new Promise(() => {}))
  dropAnswers()
  expect(sendingOf(photo)).toBeUndefined()
  expect(await sendFiles([photo], async () => ({ code: 'c2', name: '楼顶.jpg', url: '/f?c2' }))).toBe(true)
  expect(photo.attachCode).toBe('c2')
})
