/*
 * Brings an order from the last sign-out to its payment. The answers to `signOut` and
 * `workordercomplete` are both lost on purpose, and the phone has to get on without doing either
 * twice. From then on the server plays the maker's side, including one return.
 */
import { expect } from 'vitest'
import { workordercomplete } from '../src/api/workorders'
import { signOut } from '../src/api/attendance'
import { atWork, prove } from './atWork'
import { journey } from './journey'

journey(
  'an order ends once, whatever answers get lost, and the maker plays it on to its payment',
  async ({ phone, server }) => {
    const { orderCode, workOrderCode, networkName } = await atWork(server)
    // Asks the server itself, as the phone may not know what became of a request whose answer was
    // lost.
    const held = () => server.turn('work', { work: workOrderCode })
    const site = new RegExp(networkName)
    server.troubled = true
    // The day ends with the log, whose last answer gets lost; the order's own page goes on from there.
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(site)
    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.tap('施工中')
    await phone.type('今日施工内容', '全部完成')
    await phone.losesAnswer(signOut)
    await phone.tap('提交并签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await expect.poll(() => server.heard('signOut')).toHaveLength(1)
    await phone.back()
    await prove(orderCode, server)
    await phone.back()
    await phone.tap(site)
    await phone.sees('100%')

    await phone.losesAnswer(workordercomplete)
    await phone.tap('完成任务')
    // The first request must have arrived before the second tap, which then meets an order already
    // completed.
    await expect.poll(() => server.heard('workordercomplete')).toHaveLength(1)
    await phone.tap('完成任务')
    await phone.sees('请客户使用微信扫码评价')
    await phone.tap('关闭')
    await phone.isAt('pages/page/suborder/list/index')
    // Arrays in `toMatchObject` must agree in length, so `[{}]` stands for exactly one visit and
    // one log.
    expect(await held()).toMatchObject({ workStatus: 10, order: '待反馈', visits: [{}], logs: [{}] })

    const step = (name: string, more = {}) => server.turn('step', { step: name, record: orderCode, ...more })
    await step('feedback')
    await step('branchAccept')
    await step('returnAcceptance', { reason: '铭牌照片不清晰' })
    await phone.tap(site)
    await phone.sees('退回原因：铭牌照片不清晰')
    // After the return the order goes through feedback and the branch's acceptance again before
    // the office accepts it.
    for (const name of ['feedback', 'branchAccept', 'officeAccept']) await step(name)
    await server.turn('settle', { order: orderCode, to: '付款完成' })
    expect(await held()).toMatchObject({ order: '已完成' })
  },
  120,
)
