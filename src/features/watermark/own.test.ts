/*
 * Checks that unsent changes are kept per user: one user's failed upload survives another user's
 * session and goes out once its owner is back.
 */
import { expect, test, vi } from 'vitest'
import { insertWmTemplate, insertWmTemplateApplyLog } from '@/api/camera'
import { session } from '@/session'
import { saveTemplate, send, useTemplate } from './own'
import type { WaterInfo } from './record'

vi.mock('@/api/camera', () => ({ insertWmTemplate: vi.fn(), insertWmTemplateApplyLog: vi.fn() }))

test('a template that was changed without a network is still sent after somebody else has used the phone', async () => {
  vi.mocked(insertWmTemplate).mockRejectedValue({ errMsg: '请确认网络连接' })
  vi.mocked(insertWmTemplateApplyLog).mockRejectedValue({ errMsg: '请确认网络连接' })
  const logIn = (id: string) => void (session.user = { ...session.user, id, userAccount: id })
  const water = (templateId: string, title: string) =>
    ({ templateId, title, list: [] }) as unknown as WaterInfo
  logIn('a')
  saveTemplate(water('new-1', '甲的水印'))
  // saveTemplate has already started sending, so this call returns the same promise and waits for
  // that attempt to fail.
  await send()
  logIn('b')
  useTemplate(water('7', '乙的水印'))
  await send()

  vi.mocked(insertWmTemplate).mockResolvedValue({ ok: true, data: '8' } as never)
  // Forgets the failed attempts but keeps the new answer, so that only later calls count.
  vi.mocked(insertWmTemplate).mockClear()
  logIn('a')
  await send()
  // The first call has emptied the queue, so this one must send nothing.
  await send()
  expect(insertWmTemplate).toHaveBeenCalledOnce()
  expect(insertWmTemplate).toHaveBeenCalledWith(expect.objectContaining({ id: 'new-1' }), expect.anything())
})
