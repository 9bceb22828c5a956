import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

/** Somebody taps it while the app is closed: the phone starts the app with it. */
async function startedBy(phone: Phone, notice: object) {
  // An app that is still starting would take it as its own.
  await expect.poll(() => phone.address(), { timeout: 20_000 }).toBeTruthy()
  await phone.page.evaluate(
    (text) => sessionStorage.setItem('launch', text),
    JSON.stringify({ title: '公告', content: '', to: '13900000001', ...notice }),
  )
  await phone.reload()
}

const KINDS: [title: string, noticeType: number, fields: object, address: string][] = [
  ['新公告一则', 9, { id: '1001' }, 'pages/page/notice/details'],
  ['一笔扣款', 22, { ducMoney: 50 }, 'pages/page/deductionDetail/deductionDetail'],
  ['内部任务一项', 3, { id: '1' }, 'pages/page/webView/webView'],
  ['资料待完善', 7, {}, 'pages/page/personal/personalInfo/personalInfo'],
  ['新文章一篇', 26, { taskType: '0', orderCode: 'ZN1001' }, 'pages/page/knowledge/articleDetailOfFile'],
  ['您有新消息', 24, {}, 'pages/page/workspace/engineer/message'],
  ['同事找您', 100, { converssationId: '1' }, 'pages/page/im/home'],
]

journey(
  'a tapped notice opens its page: over the app, on the home screen, with the app closed, and after the login',
  async ({ phone, another, server }) => {
    const office = await another()
    await office.logIn('00')
    await phone.logIn('01')
    for (const [title, noticeType, fields, address] of KINDS) {
      await server.turn('push', { account: '13900000001', noticeType, title, fields })
      await phone.tap(title)
      await phone.isAt(address)
    }

    await phone.start()
    await phone.isAt('pages/page/workspace/engineer/index')
    // A browser hears of notices once its line is open.
    const listens = async () => (await server.turn('push', { account: '13900000001' })) as { online: boolean }
    await expect.poll(async () => (await listens()).online, { timeout: 20_000 }).toBe(true)
    for (const one of [phone, office]) {
      await one.back()
      await one.sees(/星期/)
    }
    // The provider hears of the order, his engineer of the work that it means for him.
    await server.order('松涛图书馆分馆')
    for (const [one, address] of [
      [phone, 'pages/page/suborder/list/serviceDetails'],
      [office, 'pages/page/suborder/serviceManagement/serviceManagementDetails'],
    ] as const) {
      await one.tap(/松涛图书馆分馆/)
      await one.isAt(address)
      await one.sees('松涛图书馆分馆')
    }
    // Their messages are read with it.
    await expect.poll(async () => (await server.heard('messageDetail')).length).toBe(2)

    await startedBy(phone, { id: 'closed', extras: { noticeType: 24 } })
    await phone.isAt('pages/page/workspace/engineer/message')

    const other = await another()
    await startedBy(other, { id: 'visitor', extras: { noticeType: 9, id: '1001' } })
    await other.logIn('01')
    await other.isAt('pages/page/notice/details')
  },
  240,
)

journey(
  'a phone in the pocket loses no notice: dark, without a line, and closed overnight',
  async ({ phone, server }) => {
    await phone.logIn('01')
    // Else the chat's notices of what he has missed come with the others.
    await phone.page.getByRole('button', { name: /\d+\s*沟通$/ }).waitFor()
    const { orderCode } = await server.order('松涛图书馆少年儿童分馆暨社区文化活动中心')
    const says = (step: string) => server.turn('step', { step, record: orderCode })
    const banners = () => phone.page.locator('.banner')
    const titles = () => banners().locator('b').allInnerTexts()
    const seesTitles = (...all: string[]) => expect.poll(titles, { timeout: 30_000 }).toEqual(all)
    await seesTitles('新的安装工单')

    const takeOut = await phone.pocket()
    await says('lock')
    await server.turn('clock', { by: 3_600_000 })
    await says('customerCancels')
    await new Promise((done) => setTimeout(done, 7000))
    await takeOut()
    // What counts now stands on top, and nothing lies over anything.
    await seesTitles('用户取消订单', '请暂勿进场', '新的安装工单')
    const boxes = await Promise.all([0, 1, 2].map((index) => banners().nth(index).boundingBox()))
    for (const [index, { y, height }] of boxes
      .slice(0, 2)
      .map((box) => box!)
      .entries())
      expect(y + height).toBeLessThanOrEqual(boxes[index + 1]!.y)
    await phone.tap('收起全部 3 条通知')
    await seesTitles()

    await phone.offline()
    await says('customerAgrees')
    await phone.offline(false)
    await seesTitles('用户同意继续')
    await seesTitles()

    // The browser closes the app before he has looked.
    await phone.pocket()
    await says('unlock')
    await phone.page.close()
    for (const site of ['一号店', '二号店', '三号店']) await server.order(site)
    await phone.start()
    await seesTitles('新的安装工单', '新的安装工单', '新的安装工单')
    await phone.sees('收起全部 4 条通知')
    await seesTitles('可以进场')

    // And all stands in the message centre.
    await phone.tap(/^消息，/)
    for (const title of ['可以进场', '用户同意继续', '用户取消订单', '请暂勿进场']) await phone.sees(title)
  },
  240,
)
