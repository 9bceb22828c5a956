import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

/** Somebody taps it while the app is closed: the phone starts the app with it. */
async function startedBy(phone: Phone, notice: object) {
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

    await startedBy(phone, { id: 'closed', extras: { noticeType: 24 } })
    await phone.isAt('pages/page/workspace/engineer/message')

    const other = await another()
    await startedBy(other, { id: 'visitor', extras: { noticeType: 9, id: '1001' } })
    await other.logIn('01')
    await other.isAt('pages/page/notice/details')
  },
  240,
)
