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
  ['您有新消息', 24, {}, 'pages/page/workspace/engineer/message'],
]

journey(
  'a tapped notice opens its page: over the app, on the home screen, with the app closed, and after the login',
  async ({ phone, another, server }) => {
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
    await phone.back()
    await phone.sees(/星期/)
    await server.order('松涛图书馆分馆')
    await phone.tap(/松涛图书馆分馆/)
    await phone.isAt('pages/page/suborder/list/serviceDetails')
    await phone.sees('松涛图书馆分馆')

    await startedBy(phone, { id: 'closed', extras: { noticeType: 24 } })
    await phone.isAt('pages/page/workspace/engineer/message')

    const other = await another()
    await startedBy(other, { id: 'visitor', extras: { noticeType: 9, id: '1001' } })
    await other.logIn('01')
    await other.isAt('pages/page/notice/details')
  },
  90,
)
