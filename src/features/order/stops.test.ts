/*
 * Runs the check before the end of a work order against the play server, with quantities as the
 * open item. Each round logs in as another engineer, creates an order for him, asks for its
 * quantities and passes the fresh record to `nothingLeft`.
 */
import { expect, it, vi } from 'vitest'
import { subOrderDetail } from '@/api/workorders'
import { codeLogin } from '@/api/accounts'
import { confirmBox } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { logIn } from '@/session'
import { playServer, turn } from '../../../dev-server/testing'
import { nothingLeft } from './stops'

// `confirmBox` always confirms here, so a question that leads to a page opens it at once.
vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  hideLoading: vi.fn(),
  confirmBox: vi.fn(async () => ({ confirm: true, cancel: false })),
  withLoading: (_words: string, work: () => unknown) => work(),
}))
vi.mock('@/platform/pages')

it('open quantities lead an engineer to their page, a temporary one to his administrator', async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  for (const [digits, words, opened] of [
    ['01', '当前工单需要进行工量反馈，是否进行反馈？', 1],
    ['09', '工量反馈未完成，请联系管理员反馈后提交', 1],
  ] as const) {
    const phone = `139000000${digits}`
    logIn((await codeLogin({ phone, verificationCode: '246810' })).data, 'code')
    const site = `提醒门店${digits}`
    const codes = (await turn('order', { site, engineer: phone, helpers: [], proven: true })) as {
      orderCode: string
      workOrderCode: string
    }
    await turn('step', { step: 'askQuantities', record: codes.orderCode, required: ['end'] })
    const { data: record } = await subOrderDetail({ ...codes, id: codes.workOrderCode })
    const ending = { record, id: record.id, businessCategoryCode: '20' }
    expect(await nothingLeft(ending, async () => {})).toBe(false)
    expect(confirmBox).toHaveBeenLastCalledWith(expect.objectContaining({ content: words }))
    // The calls add up over both rounds, as nothing clears the mock. The first round opens the
    // page; the second must leave the count at 1, since a temporary engineer only gets a message.
    expect(open).toHaveBeenCalledTimes(opened)
  }
})
