/*
 * Leads a provider's order from assignment to payment, and then shows what he is told when
 * something holds an order up. The phone acts for the provider, `step` for the maker and the
 * customer, and `ask` for the engineer, whose work is done by calls instead of taps. Each stage
 * relies on the one before it: the order has to be assigned before it can be signed for, and the
 * work completed before its result is handed in.
 */
import { expect } from 'vitest'
import { adminList, feedback } from '../src/api/orders'
import { subTaskList, workordercomplete, subOrderCreate } from '../src/api/workorders'
import { arrive, asker, prove } from './atWork'
import { journey } from './journey'

journey(
  'a provider takes an order from its sign-for to its payment, though answers get lost and the maker returns it',
  async ({ phone, another, server }) => {
    const site = /震泽古镇游客中心/
    const step = (name: string, record: string, more = {}) =>
      server.turn('step', { step: name, record, ...more })
    const orderCode = (await step('newOrder', 'WD0004', { taskType: '2300' })) as string
    await step('assign', orderCode, { supplierId: '80010001' })

    await phone.logIn('00')
    await phone.tap('服务单')
    await phone.tap(site)
    await phone.tap('签收')
    await phone.sees('签收成功')
    await phone.tap('预约')
    await phone.type('备注说明', '走员工通道')
    await phone.reload()
    // Seeing this name first makes sure that the page has loaded again before the field is read,
    // since `inputValue` doesn't wait for a certain text.
    await phone.sees(/费青禾/)
    expect(await phone.field('备注说明').inputValue()).toBe('走员工通道')
    await phone.tap('预约成功')
    await phone.tap('确定')
    await phone.sees('操作成功')

    // The server has sent them, but the phone doesn't hear of it: the next tap sends nobody else.
    await phone.tap('派工')
    await phone.tap('+ 添加执行人')
    await phone.type('工程师名称', '陆远航')
    await phone.page.keyboard.press('Enter')
    // Once this other number is gone the search has taken effect, and the next tap can't hit
    // somebody who was listed before.
    await phone.seesNot('13900000011')
    await phone.tap('指派执行人')
    await phone.tap('+ 添加协助人')
    await phone.type('工程师名称', '吴大勇')
    await phone.page.keyboard.press('Enter')
    await phone.seesNot('13900000011')
    await phone.tap(/^吴大勇.*临时/)
    await phone.tap(/^保存/)
    await phone.losesAnswer(subOrderCreate)
    await phone.tap('提交工单')
    // The second tap waits until the server has heard the first; otherwise it might come before
    // there is anything to repeat.
    await expect.poll(() => server.heard('subOrderCreate')).toHaveLength(1)
    await phone.tap('提交工单')
    await phone.tap('服务工单')
    await phone.sees(/工单0\/1/)

    // The engineer finds it on his own phone, and does it.
    const engineer = await another()
    await engineer.logIn('01')
    await engineer.tap('工单')
    await engineer.sees(site)
    const { ask } = await asker(server)
    const { list } = await ask(subTaskList, { current: 1, pageSize: 100 })
    const { workOrderCode } = list.find((row) => row.orderCode === orderCode)!
    await arrive(ask, { orderCode, workOrderCode })
    await prove(orderCode, server, '13900000009')
    await ask(workordercomplete, { orderCode, workOrderCode })

    // Fills in the form without sending it, so that the first use can leave the page and find the
    // draft again, and the later one can send at once.
    const handIn = async () => {
      await phone.tap('反馈提交')
      await phone.type('特殊情况说明', '已完成')
    }
    await phone.back()
    await phone.tap(site)
    await handIn()
    await phone.back()
    await phone.tap('反馈提交')
    expect(await phone.field('特殊情况说明').inputValue()).toBe('已完成')
    await phone.losesAnswer(feedback)
    await phone.tap('提交')
    // The feedback has arrived though the phone wasn't told. Sending it again must end in success
    // and not in a complaint that it is there already.
    await expect.poll(() => server.heard('feedback')).toHaveLength(1)
    await phone.tap('提交')
    await phone.sees('反馈成功')
    await phone.sees(/^待验收$/)

    await step('returnAcceptance', orderCode, { reason: '铭牌照片不清晰' })
    await phone.back()
    await phone.tap(site)
    await phone.sees('退回原因：铭牌照片不清晰')
    await phone.tap('我知道了')
    await phone.tap('更多操作')
    await phone.tap('驳回')
    await phone.type('驳回理由', '请补拍铭牌')
    await phone.tap('确定')
    await phone.sees(/^执行中$/)
    // The rejection reopens the same work order and makes no new one, so the proofs and the
    // completion below use the old `workOrderCode` again.
    expect(await server.turn('work', { work: workOrderCode })).toMatchObject({ workStatus: 20 })
    await prove(orderCode, server, '13900000009')
    await ask(workordercomplete, { orderCode, workOrderCode })

    await phone.back()
    await phone.tap(site)
    // The reason for the return is shown at each opening until the result is handed in anew, and
    // has to be closed before the form can be reached.
    await phone.tap('我知道了')
    await handIn()
    await phone.tap('提交')
    await phone.sees('反馈成功')
    // The two acceptances come one after the other, the branch before the office, and the payment
    // follows them.
    for (const name of ['branchAccept', 'officeAccept']) await step(name, orderCode)
    await server.turn('settle', { order: orderCode, to: '付款完成' })
    await phone.back()
    await phone.tap(site)
    await phone.sees(/^已完成$/)
  },
  150,
)

journey('what holds up a provider says so, and shows how it goes on', async ({ phone, server }) => {
  const { ask } = await asker(server, '13900000000')
  const finished = { firstBusCodeList: [20], orderQueryStateList: [60] }
  // One order that is already finished, taken from the seeds for the second half; the story
  // expects it to carry a reason for its return.
  const [done] = (await ask(adminList, { current: 1, pageSize: 1, ...finished, sorter: 'asc' })).list
  const step = (name: string, record: string, more = {}) =>
    server.turn('step', { step: name, record, ...more })
  const orderCode = (await step('newOrder', 'WD0004', { taskType: '2300' })) as string
  await step('assign', orderCode, { supplierId: '80010001' })

  await phone.logIn('00')
  await phone.tap('服务单')
  await phone.tap(/震泽古镇游客中心/)
  await phone.sees(/^待签收$/)
  const flag = (order: string, name: string, value = true) => server.turn('flag', { order, name, value })
  await flag(orderCode, 'locked')
  await phone.tap('签收')
  await phone.sees('服务单暂不具备执行条件，请等待通知')
  await phone.sees('拨打电话')
  await flag(orderCode, 'locked', false)
  // The page hears of it by itself.
  await phone.seesNot('拨打电话')
  await phone.tap('签收')
  await phone.sees('签收成功')
  await step('customerCancels', orderCode)
  await phone.back()
  await phone.tap(/震泽古镇游客中心/)
  await phone.sees('拨打电话')
  // After the customer has cancelled, the tap must not open the dispatch page: the phone stays on
  // the details.
  await phone.tap('派工')
  await phone.isAt('pages/page/suborder/serviceManagement/serviceManagementDetails')
  await phone.back()

  await phone.tap('搜索')
  await phone.type('搜索订单', done!.orderCode)
  await phone.page.keyboard.press('Enter')
  await phone.tap(new RegExp(done!.dotName))
  await phone.sees('退回原因')
  await phone.tap('我知道了')
  for (const [name, words, page] of [
    ['products', '产品登记未完成', 'productList'],
    ['quantities', '工量反馈未完成', 'serviceWorkfeedback'],
  ] as const) {
    // Each flag makes the server hold back the feedback for a reason of its own, and 确认 must lead
    // to the page where the gap is filled: `products` to `productList`, `quantities` to
    // `serviceWorkfeedback`.
    await flag(done!.orderCode, name)
    await phone.tap('反馈提交')
    await phone.sees(words)
    await phone.tap('确认')
    await phone.isAt(`pages/page/suborder/serviceManagement/${page}`)
    await phone.back()
  }
  // With this hindrance gone, the same button opens the feedback form itself.
  await flag(done!.orderCode, 'quantities', false)
  await phone.tap('反馈提交')
  await phone.isAt('pages/page/suborder/serviceManagement/feedBackInfo')
})
