/*
 * Buys insurance for two people through the app, then checks the policies both by asking the
 * server and on the screen. The purchase is interrupted twice, by a restart and by a lost answer,
 * and must still end in one policy each. Issuing the policy and arriving at work are then played
 * through the server, so that the document and the sign-in can be opened from the card.
 */
import { expect } from 'vitest'
import { insuranceCreate, insurancePage } from '../src/api/insurance'
import { arrive, asker } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

/** Today alone, in the calendar of the card that has no days yet. */
async function coverToday(phone: Phone) {
  await phone.page.getByText('自定义开始日期~结束日期').filter({ visible: true }).first().tap()
  // The first day that isn't disabled is tapped twice, as start and as end, which makes a range of
  // one day.
  const today = phone.page.locator('.van-calendar__day:not(.van-calendar__day--disabled)').first()
  await today.tap()
  await today.tap()
  await phone.tap('确定')
}

async function openInsurance(phone: Phone) {
  for (const way of ['工作台', '服务保障', '保险']) await phone.tap(way)
  await phone.isAt('pages/page/workspace/insurance/index')
}

journey(
  'an engineer insures himself and his helper: one policy each, though the answer got lost; sign-ins stand under it',
  async ({ phone, server }) => {
    const codes = await server.order('渔洋山观景台')
    const { demandNo } = (await server.turn('work', { work: codes.workOrderCode })) as { demandNo: string }
    await phone.logIn('01')
    await openInsurance(phone)
    await phone.tap('购买保险')
    // An unknown number is tried first; the real one then replaces it.
    await phone.type('需求单号', 'XQ0')
    await phone.sees('未查询到该需求编号')
    await phone.type('需求单号', demandNo)
    await phone.sees('地址：')
    await phone.tap('选择被保人')
    for (const name of ['陆远航', '钱立群']) await phone.tap(new RegExp(`^${name}`))
    await phone.tap(/^保存/)
    await phone.sees('还差')
    await coverToday(phone)
    // The app is closed in between.
    await phone.start()
    await openInsurance(phone)
    await phone.tap('购买保险')
    // The demand number isn't typed again after the restart, so the address can only come from a
    // kept draft.
    await phone.sees('地址：')
    await coverToday(phone)
    // Two people at 3 yuan each.
    await phone.sees(/保险费用：\s*6\s*元/)

    // Has to be set before the first try. That one ends in 访问失败 although it may have arrived, and
    // the second must not insure anybody twice.
    await phone.losesAnswer(insuranceCreate)
    for (const told of ['访问失败', '投保成功']) {
      await phone.tap('投保')
      await phone.tap('同意并确认购买')
      await phone.sees(told)
    }
    await phone.isAt('pages/page/workspace/insurance/index')
    await phone.sees('钱立群')
    const { ask } = await asker(server)
    const all = await ask(insurancePage, { current: 1, pageSize: 50, policyState: '0', roleCode: '' })
    // With room for 50 in the page, a doubled policy would appear here. The sort makes the order
    // of the answer irrelevant.
    expect(all.list.map(({ name, policyMoney }) => [name, policyMoney]).sort()).toEqual([
      ['钱立群', 3],
      ['陆远航', 3],
    ])

    const mine = all.list.find(({ name }) => name === '陆远航')!
    await server.turn('step', { step: 'issuePolicy', record: mine.id })
    await arrive(ask, codes)
    await phone.logIn('01')
    await openInsurance(phone)
    // A locator is looked up afresh at each use, so it still finds the card after the way to the
    // document and back.
    const card = phone.page.locator('article').filter({ hasText: '陆远航' }).first()
    await card.getByText('下载保单').tap()
    await card.getByText('查看保单').tap()
    await phone.isAt('pages/common/fileView')
    // Waits until something is drawn, since the address alone would pass with an empty viewer.
    await phone.page.locator('canvas').first().waitFor()
    await phone.back()
    await card.getByText('签到记录').tap()
    await phone.sees('签到人：陆远航')
  },
  180,
)
