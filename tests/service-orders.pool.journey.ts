/*
 * Follows someone who works alone from the pool to the handed-in result, and from a notice to the
 * order it offers. What the phone shows is tested by taps; the work between, such as appointment,
 * arrival and proofs, goes straight to the server through `asker` and the helpers of `atWork`. The
 * order's code links the two sides.
 */
import { expect } from 'vitest'
import { appointment, orderProjectDetail } from '../src/api/orders'
import { subTaskList, workordercomplete } from '../src/api/workorders'
import { arrive, asker, prove } from './atWork'
import { journey } from './journey'

const alone = '13900000005'

journey(
  'who works alone takes an order from the pool once he is the first, and hands in its result',
  async ({ phone, server }) => {
    await phone.logIn('05')
    await phone.tap('服务单')
    // Looked up anew at each tap, so after one order is lost the same locator leads to the next.
    const first = phone.page.locator('.order', { hasText: '维护' }).first()
    const opened = async () => {
      // The count from before the tap is needed because an earlier opening is in the record too;
      // without waiting for a further call, `at(-1)` could still give the previous order's number.
      const before = (await server.heard('viewOrderTaskFn')).length
      await first.tap()
      await expect.poll(async () => (await server.heard('viewOrderTaskFn')).length).toBeGreaterThan(before)
      await phone.sees('抢单')
      return String((await server.heard('viewOrderTaskFn')).at(-1)!.data.taskNo)
    }

    // Nobody can take anything; then somebody else is faster.
    await server.turn('pool', { paused: true, text: '系统维护中\n请稍后再来' })
    const lost = await opened()
    await phone.tap('抢单')
    await phone.sees('请稍后再来')
    await phone.tap('好的')
    await server.turn('pool', { paused: false })
    await server.turn('step', { step: 'grabbed', record: lost })
    await phone.tap('抢单')
    await phone.sees('该订单已被抢走')
    await phone.tap('看看其他订单')

    const orderCode = await opened()
    expect(orderCode).not.toBe(lost)
    await phone.tap('抢单')
    await phone.sees(/^待/)
    await phone.sees('服务工单')

    // He does the work.
    const { ask } = await asker(server, alone)
    await ask(appointment, { orderCode, confirmVisitTime: Date.now(), description: '', roleCode: '' })
    // The appointment answers no work order here, so its code is looked up in the list by the
    // order's code; arrival and completion need both.
    const { list } = await ask(subTaskList, { current: 1, pageSize: 50 })
    const { workOrderCode } = list.find((one) => one.orderCode === orderCode)!
    await arrive(ask, { orderCode, workOrderCode })
    await prove(orderCode, server, alone)
    await (await asker(server, alone)).ask(workordercomplete, { orderCode, workOrderCode })

    // Before he can hand it in, the agreement has to be signed again.
    await server.turn('step', { step: 'signAgain', record: '100005' })
    await phone.logIn('05')
    await phone.tap('服务单')
    await phone.tap('我的服务单')
    await phone.page.locator('.order', { hasText: '待反馈' }).first().tap()
    await phone.tap('反馈提交')
    await phone.tap('去签署')
    await phone.tap('同意')
    // A finger inside a web page doesn't see that the page around it still moves.
    await phone.isAt('pages/page/webView/webView')
    const partner = phone.page.frameLocator('iframe')
    await partner.getByText('同意并签署').tap()
    // Going back before the partner's page says that it is done could leave the agreement
    // unsigned, and 反馈提交 would not lead to the form.
    await partner.getByText('签署完成').waitFor()
    await phone.back()
    await phone.tap('反馈提交')
    await phone.type('特殊情况说明', '已处理')
    await phone.tap('提交')
    await phone.sees(/^待验收$/)
  },
  120,
)

journey('the notice of an order for one alone leads to where he takes it', async ({ phone, server }) => {
  const site = '专属推荐便利店'
  const { orderCode } = await server.order(site)
  const { ask } = await asker(server, '13900000000')
  // The first order serves only to learn the number of its site's network; the one offered to him
  // is the new order made there. He is logged in before the offer, so the notice reaches an open
  // app.
  const { networkNo } = await ask(orderProjectDetail, { orderCode })
  const record = await server.turn('step', { step: 'newOrder', record: networkNo, taskType: '2300' })
  await phone.logIn('05')
  await server.turn('step', { step: 'offerToPool', record, exclusiveTo: '100005' })
  await phone.tap('为您专属推荐的订单')
  await phone.sees(site)
  await phone.tap('抢单')
  await phone.sees('服务工单')
})
