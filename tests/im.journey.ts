/*
 * Tries the chats between phones under bad conditions: lost answers, no network, wrong clocks, a
 * partner who hasn't agreed yet, and barred web sockets. Most of it follows one pattern, in which
 * a message is written on one side and awaited on the other, while the sending mark tells when it
 * is through. The server fills in for people without a phone of their own here. Counts and order
 * are compared after both sides have settled, because those looks don't wait.
 */
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

/** The newest order there: its device was lent by 沈慕白. */
const openNewest = ({ page }: Phone) =>
  page.getByText('云栖里商业广场东区一层').filter({ visible: true }).first().tap()

async function write(phone: Phone, text: string) {
  await phone.type('消息', text)
  await phone.tap('发送')
}

/** How often something stands in the chat on show. */
const count = (phone: Phone, text: string) =>
  phone.page.locator('[data-bubble]').filter({ visible: true }).getByText(text, { exact: true }).count()

/** Whether a message is still on its way. */
const goesOut = ({ page }: Phone) => page.getByLabel('发送中').filter({ visible: true }).first().waitFor()
/**
 * No mark at all counts as hidden too, so this passes at once where none has appeared yet.
 */
const hasGone = ({ page }: Phone) =>
  page.getByLabel('发送中').filter({ visible: true }).first().waitFor({ state: 'hidden' })

journey(
  'an engineer writes to who lent him the device; what got lost on the way stands there once, on both phones',
  async ({ phone, another, server }) => {
    const other = await another()
    await phone.logIn('01')
    await other.logIn('00')
    await phone.tap('工单')
    await openNewest(phone)
    await phone.tap('常用工具')
    await phone.tap('沈慕白')
    await phone.sees('沟通-隐私政策概要')
    await phone.tap('同意并使用')
    await phone.isAt('pages/page/im/pages/chat/index')
    await write(phone, '设备充满电了吗')

    await other.tap(/沟通$/)
    await other.tap('同意并使用')
    await other.tap(/设备充满电了吗/)
    await write(other, '昨晚充的，放在前台')
    await phone.sees('昨晚充的，放在前台')

    // The message arrives, its answer doesn't.
    server.troubled = true
    // One answer is lost, so the phone can't know that the other has the message and has to try
    // again before its mark goes.
    await server.turn('fault', { key: 'sendMessage', as: 'lost', times: 1 })
    await write(phone, '我去拿')
    await other.sees('我去拿')
    await hasGone(phone)

    await phone.offline()
    await write(other, '钥匙在门卫那里')
    await write(phone, '好的，谢谢')
    // The mark has to be seen before the network returns; otherwise its absence later would prove
    // nothing.
    await goesOut(phone)
    await phone.offline(false)
    await phone.sees('钥匙在门卫那里')
    await other.sees('好的，谢谢')
    await hasGone(phone)
    // The count is taken at once, which is why the messages are awaited above. A resent one that
    // was taken for new would give 2.
    for (const one of [phone, other])
      for (const text of ['我去拿', '钥匙在门卫那里', '好的，谢谢']) expect(await count(one, text)).toBe(1)

    // The maker's people answer too.
    await phone.back()
    await phone.tap('服务详情')
    await phone.tap('韩江雪')
    await phone.isAt('pages/page/im/pages/chat/index')
    await write(phone, '二层什么时候开放？')
    await server.turn('card', { from: 'im900001', to: 'im01', text: '周五上午十点' })
    await phone.sees('周五上午十点')
  },
  120,
)

journey(
  'after a break both read the same order, though one clock is slow and the other fast; the fast one rings, too',
  async ({ phone, another }) => {
    const other = await another()
    await phone.logIn('00')
    await other.logIn('01')
    // The function runs inside the browser and can't reach the test's variables, so the shift is
    // handed over as an argument. It is in milliseconds: one phone is two minutes slow, the other
    // two minutes fast, four apart.
    const setClock = ({ page }: Phone, by: number) =>
      page.evaluate((by) => void (window.desk!.clock = by), by)
    await setClock(phone, -120_000)
    await setClock(other, 120_000)
    await phone.openChat('陆远航')
    await other.openChat('沈慕白')
    // The newest messages stand last, so the tail of the list is taken.
    const last = async ({ page }: Phone, count: number) =>
      (await page.locator('[data-bubble]').filter({ visible: true }).allTextContents()).slice(-count)

    await write(other, '我马上到')
    await phone.sees('我马上到')
    expect(await last(other, 1)).toEqual(['我马上到'])

    await other.offline()
    // The two write in turn while one is cut off, so neither order of arrival nor either clock
    // alone gives the order of writing.
    await write(other, '钥匙在哪')
    await write(phone, '电梯坏了')
    await write(other, '几楼')
    await write(phone, '走楼梯')
    await other.offline(false)
    // The line may carry a word before it notices that the network is gone, so only who wrote first in each pair is sure.
    const said = ['电梯坏了', '走楼梯', '钥匙在哪', '几楼']
    await expect
      .poll(async () => {
        const [here, there] = [await last(phone, 4), await last(other, 4)]
        // A missing text has index -1 and would pass as earlier, so the check that the four are
        // there goes first.
        const inOrder = (first: string, then: string) => here.indexOf(first) < here.indexOf(then)
        return (
          said.every((words) => here.includes(words)) &&
          here.join() === there.join() &&
          inOrder('电梯坏了', '走楼梯') &&
          inOrder('钥匙在哪', '几楼')
        )
      })
      .toBe(true)

    await phone.tap('更多')
    for (const step of ['视频通话', '语音通话']) await phone.tap(step)
    await other.sees('邀请你语音通话')
    await other.tap('拒绝')
    await phone.sees('呼叫已拒接')
  },
  180,
)

journey(
  'who has no chat yet is reminded, agrees in his own order, and is in',
  async ({ phone, another }) => {
    const other = await another()
    // He logs in but doesn't open the chats, so he hasn't agreed when the other looks for him.
    await other.logIn('11')
    await other.putOffPhoto()
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(/鹿城体育中心游泳馆/)
    await phone.tap('我知道了')
    await phone.tap('常用工具')
    await phone.tap(/迪丽努尔/)
    await phone.tap('同意并使用')
    await phone.sees('该用户暂未开启沟通功能，请联系用户开启')
    await phone.tap('确认')
    await phone.sees('已提示用户开启沟通功能')
    await other.sees('陆远航想与您沟通，请打开“沟通”并同意隐私政策')

    // He doesn't follow the reminder but comes to the chats through an order of his own, and
    // agreeing there has to count as well.
    await other.tap('工单')
    await openNewest(other)
    await other.tap('常用工具')
    await other.tap('沈慕白')
    await other.tap('同意并使用')
    await other.isAt('pages/page/im/pages/chat/index')
    await write(other, '设备我来还')
    await hasGone(other)

    // The same tap that was turned away above now opens the chat, without the page having been
    // left.
    await phone.tap(/迪丽努尔/)
    await phone.isAt('pages/page/im/pages/chat/index')
  },
  120,
)

journey(
  'a temporary engineer, who has no tab for chats, hears of an answer in his list, and finds it later',
  async ({ phone, server }) => {
    const site = '松涛图书馆新馆'
    // The helper's number is the account that 09 logs in with, which puts the order in his list.
    await server.order(site, { helpers: ['13900000009'] })
    await phone.logIn('09')
    // The chats come a moment after the page that leads to them.
    await phone.tap(/我的$/)
    await phone.sees(/^沟通/)
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('韩江雪')
    await phone.tap('同意并使用')
    await write(phone, '货梯能用吗')
    await hasGone(phone)
    const answer = (text: string) => server.turn('chat', { as: 'im900004', in: '13900000009', text })
    await phone.back()
    await phone.isAt('pages/page/suborder/list/serviceDetails')
    await phone.back()
    // The answer is sent after he has reached the list, so the notice has to appear there and not
    // in the chat.
    await phone.isAt('pages/page/suborder/list/index')
    await answer('能用，找门卫开')
    await phone.tap(/能用，找门卫开/)
    await phone.isAt('pages/page/im/home')

    // He doesn't see the next notice.
    await phone.tap('工单')
    await answer('九点前要用完')
    await phone.sees('九点前要用完')
    // He lets the notice pass untouched; the message has to be found through 我的 afterwards.
    await phone.seesNot('九点前要用完')
    await phone.tap(/我的$/)
    await phone.tap(/^沟通/)
    await phone.sees('九点前要用完')
  },
)

journey(
  'where no web socket gets through the chats say so, and come as soon as one does',
  async ({ phone }) => {
    // Sockets are barred before the login, so none can be open from earlier.
    await phone.barsSockets()
    await phone.logIn('01')
    await phone.tap(/沟通$/)
    await phone.tap('同意并使用')
    // The first retry meets the barrier and ends in the message below; the second, with the way
    // free, brings the list.
    await phone.tap('重试')
    await phone.sees('当前网络不可用，等待重连...')
    await phone.barsSockets(false)
    await phone.tap('重试')
    await phone.sees('韩江雪')
  },
)
