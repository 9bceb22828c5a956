/*
 * Two journeys through the quality check at the end of an order. In the first it is made by a call
 * in the app: one inspector refuses, the next accepts, and the result comes while the app is
 * closed. In the second it is made by phone and fails, which brings a second order for the repair.
 * That one is signed in and photographed through the API, then finished on the phone. Turns of the
 * server play the inspectors in both.
 */
import { expect } from 'vitest'
import { phoneCallLog } from '../src/api/exitchecks'
import { subTaskList } from '../src/api/workorders'
import { account, arrive, asker, prove } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'
import type { Server } from './server'

/** From the list to "完成任务"; the first order asks this and that. */
async function finish(phone: Phone, site: string) {
  await phone.tap('工单')
  await phone.tap(new RegExp(site))
  await phone.tap('确定')
  await phone.tap('完成任务')
  await phone.isAt('pages/page/suborder/list/exitQuality')
}

/** The phone shows that it calls a moment before the other one rings. */
const inspector = (server: Server, does: 'accept' | 'refuse') =>
  expect.poll(() => server.turn('call', { do: does }).then(Boolean, () => false)).toBe(true)

journey(
  'nobody answers the first call, a colleague passes the site, and the killed app shows it',
  async ({ phone, another, server }) => {
    const site = '枫桥景区售票处'
    const { orderCode: record, workOrderCode: work } = await server.order(site, {
      exitCheck: true,
      proven: true,
    })
    await phone.logIn('01')
    await finish(phone, site)
    await phone.sees('即将呼叫澜图质检人员，请稍等')
    await phone.tap('同意并使用')
    await phone.sees('等待对方接受邀请')
    // The call may not have reached the server yet. `inspector` takes an error for false and asks
    // again until the turn succeeds.
    await inspector(server, 'refuse')
    const handedOn = '正在为您转接新质检员卢巧云，请您耐心等待'
    // The text about waiting for an answer already stood there during the first call. Seeing this
    // notice come and go first proves that the next sight of it belongs to the second call.
    await phone.sees(handedOn)
    await phone.seesNot(handedOn)
    await phone.sees('等待对方接受邀请')
    await inspector(server, 'accept')
    // The check starts before the call is hung up, so the end of the call leaves the phone with a
    // check in progress.
    await server.turn('step', { step: 'startCheck', record })
    await server.turn('call', { do: 'hangup' })
    await phone.sees('澜图质检中...请勿离开')

    // The result falls while no page is open, so the restarted app has to learn of it from the
    // server.
    await phone.page.close()
    await server.turn('step', { step: 'endCheck', record, passed: true })
    await phone.start()
    await phone.sees('工单已完成，感谢您的支持')
    expect(await server.turn('work', { work })).toMatchObject({ order: '待反馈', workStatus: 10 })
    // One colleague was called in, and nobody after the call that was answered.
    const asked = (await server.heard('phoneCallLog')).filter(({ data }) => data.feedbackFlag)
    // Entries of phoneCallLog without a feedbackFlag are left out of this count.
    expect(asked).toHaveLength(1)
    await phone.tap('关闭')
    await phone.sees('请客户使用微信扫码评价')

    const admin = await another()
    await admin.logIn('00')
    await admin.tap('服务单')
    await admin.tap('待反馈')
    await admin.sees(site)
  },
  180,
)

journey(
  'a check by phone fails: the engineer mends what was found, and the first order goes on',
  async ({ phone, server }) => {
    const site = '盘门城墙观景台'
    // Notices name it, too.
    const rows = phone.page.locator('[data-page="pages/page/suborder/list/index"]')
    const { orderCode: record, workOrderCode: work } = await server.order(site, {
      exitCheck: true,
      exitCheckBy: 'phone',
      proven: true,
    })
    await phone.logIn('01')
    await finish(phone, site)
    await phone.tap('拨打电话')
    // Nobody answers. The colleague is called in once, though the phone never hears of it at first.
    await phone.losesAnswer(phoneCallLog)
    await phone.tap('更换质检员')
    await phone.sees('反馈失败')
    await phone.sees('岑溪')
    await server.turn('step', { step: 'startCheck', record })
    await server.turn('step', { step: 'endCheck', record, passed: false, reason: '接线盒未固定' })
    await phone.sees('请您尽快完成整改工单')
    // The failed check puts the first order on hold, and its state is looked at again at the end.
    expect(await server.turn('work', { work })).toMatchObject({ order: '整改中' })
    await phone.tap('前往整改')
    await phone.isAt('pages/page/suborder/list/index')
    // The newest of the site's two orders.
    await rows.getByText(site).first().tap()
    await phone.sees('接线盒未固定')

    // This way of asking has to be used up before the phone logs in again below, because that
    // login ends it.
    const { ask } = await asker(server)
    const { list } = await ask(subTaskList, { current: 1, pageSize: 50, sorter: 'desc' })
    // The repair order has the same site but another workOrderCode. If there were none, taking the
    // result apart would throw here.
    const { orderCode, workOrderCode } = list.find(
      (one) => one.networkName === site && one.workOrderCode !== work,
    )!
    await arrive(ask, { orderCode, workOrderCode })
    // Passing `account` makes the engineer himself take the photos, where the default would be a
    // helper.
    await prove(orderCode, server, account)
    await phone.logIn('01')
    await phone.tap('工单')
    await rows.getByText(site).first().tap()
    await phone.tap('完成任务')
    // The repair order goes from 完成任务 straight to the sign-out, with no inspector called in
    // between.
    await phone.tap(/^签退/)
    await phone.sees('请客户使用微信扫码评价')
    // `work` is still the first order: signing out of the repair order has moved it from 整改中 to
    // 待反馈.
    expect(await server.turn('work', { work })).toMatchObject({ order: '待反馈' })
  },
  180,
)
