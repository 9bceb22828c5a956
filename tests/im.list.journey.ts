/*
 * Drives the chat list of the phone app against a server whose network, clock, session and
 * messages the journeys steer through server.turn. What the list shows is read back by rows and
 * row, while swipe opens the actions of one row. The first journey lets messages pile up offline
 * and then checks order, badges and duplicates. The second arranges chats on one phone and looks
 * for the same arrangement on another, and the third sets two users side by side.
 */
import { HOUR } from '../src/lib/time'
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

/**
 * The network and session turns go by account, so this has to be the one that logIn('01') uses.
 */
const me = '13900000001'

/**
 * The pattern is open at the front because a badge may stand before the name, as in "3 沟通".
 */
async function openChats(phone: Phone) {
  await phone.tap(/沟通$/)
  await phone.isAt('pages/page/im/home')
}

/** The first rows of the list, as they stand there. */
const rows = ({ page }: Phone, count: number) =>
  page.locator('[data-page="pages/page/im/home"] .swipe-row').evaluateAll(
    (all, count) =>
      all.slice(0, count).map((row) => ({
        title: row.querySelector('strong')!.textContent,
        unread: row.querySelector('.badge')?.textContent ?? '',
        tip: row.querySelector('.tip')!.textContent,
      })),
    count,
  )
/**
 * Undefined when the title isn't among the first 99 rows, hence the ?. at its callers.
 */
const row = async (phone: Phone, title: string) => (await rows(phone, 99)).find((one) => one.title === title)

/** To the left, which opens the row's actions. A sheet that is still closing may be in the way. */
const swipe = ({ page }: Phone, title: string) =>
  expect
    .poll(async () => {
      // Each try looks up the row's height anew, drags 130 pixels to the left in eight moves, and
      // counts the open rows after a short rest. If a sheet swallowed the drag the count is 0, and
      // the poll repeats the whole gesture.
      const text = page.getByText(title, { exact: true }).filter({ visible: true }).first()
      const { y } = (await text.boundingBox())!
      await page.mouse.move(300, y + 9)
      await page.mouse.down()
      await page.mouse.move(170, y + 12, { steps: 8 })
      await page.mouse.up()
      await page.waitForTimeout(250)
      return page.locator('[data-page="pages/page/im/home"] .swipe-row.open').count()
    })
    .toBe(1)

journey(
  'after a night without network the list stands there at once, then brings what came, each message once',
  async ({ phone, server }) => {
    const says = (as: string, where: string, what: object) => server.turn('chat', { as, in: where, ...what })
    await phone.logIn('01')
    await openChats(phone)
    await phone.tap('同意并使用')
    // Its number would hide all others.
    await phone.tap('苏州安装工程师')
    await phone.isAt('pages/page/im/pages/chat/index')
    await phone.back()
    // Tapping the tab together with its number also checks that three unread are left.
    await phone.tap(/^3\s*沟通$/)

    await server.turn('network', { account: me, off: true })
    await phone.start()
    await openChats(phone)
    await phone.sees(/重连/)
    // Still offline, so these rows and their order can only come from what the phone has kept.
    await expect
      .poll(async () => (await rows(phone, 4)).map(({ title }) => title))
      .toEqual(['云栖里商业广场安防改造一期', '韩江雪', '吴大勇', '沈慕白'])
    await phone.tap('稍后处理(5)')
    await phone.sees(/5 米的找物业借/)

    await server.turn('clock', { by: 11 * HOUR })
    await server.turn('session', { account: me, do: 'expire' })
    // What is said last must stand highest. The dismissal at the end brings 鹿城体育中心场馆对接 to the
    // third row, and this first message leaves 沈慕白 in the sixth, all below the two rows that led
    // before.
    await says('im00', 'im01', { text: '早，货梯钥匙在门卫' })
    await says('im00', '城西片区值班', { do: 'mention', who: 'im01', text: '今天你值班' })
    await says('im00', '锦澜便利门店联络', { text: '发错群了' })
    await says('im00', '锦澜便利门店联络', { do: 'recall' })
    await says('im900011', '鹿城体育中心场馆对接', { do: 'dismiss' })

    // The app is killed while all of that comes in.
    await server.turn('network', { account: me, off: false })
    // The running app gets 700 ms with the network before the restart, so its catching up may be
    // cut anywhere. The list must come out the same.
    await phone.page.waitForTimeout(700)
    await phone.start()
    await openChats(phone)
    // Only the fields named here are compared: the first three rows by title alone, the recalled
    // one without its unread count.
    await expect
      .poll(() => rows(phone, 6), { timeout: 15_000 })
      .toMatchObject([
        { title: '云栖里商业广场安防改造一期' },
        { title: '韩江雪' },
        { title: '鹿城体育中心场馆对接' },
        { title: '锦澜便利门店联络', tip: '沈慕白:撤回了一条消息' },
        { title: '城西片区值班', unread: '1', tip: '[有人@我]沈慕白:@陆远航 今天你值班' },
        { title: '沈慕白', unread: '2', tip: '早，货梯钥匙在门卫' },
      ])
    await phone.sees(/^6\s*沟通$/)

    await phone.tap('鹿城体育中心场馆对接')
    await phone.sees('该群聊已解散')
    await phone.tap('确定')
    await phone.seesNot('鹿城体育中心场馆对接')

    await phone.tap('沈慕白')
    await phone.isAt('pages/page/im/pages/chat/index')
    await phone.sees('早，货梯钥匙在门卫')
    const chat = phone.page.locator('[data-page="pages/page/im/pages/chat/index"]')
    // Seeing the text would also pass with two copies, so they are counted, and only within the
    // chat page, because the list shows the same words as a tip.
    expect(await chat.getByText('早，货梯钥匙在门卫').count()).toBe(1)
    await phone.back()
    // An empty string means the row is there without a badge; a row that had vanished would give
    // undefined and fail.
    await expect.poll(async () => (await row(phone, '沈慕白'))?.unread).toBe('')
  },
  120,
)

journey(
  'chats are put in order by groups and pins, and stand so on another phone',
  async ({ phone, another }) => {
    await phone.logIn('01')
    await openChats(phone)
    await phone.tap('同意并使用')
    await swipe(phone, '顾清和')
    await phone.tap('更多')
    await phone.tap('添加至分组')
    await phone.tap('新建分组')
    await phone.type('请输入分组名', '区域')
    await phone.tap('确定')
    await phone.tap('区域')
    await phone.tap('完成')
    await phone.sees('添加会话成功')
    await phone.isAt('pages/page/im/home')

    await swipe(phone, '沈慕白')
    await phone.tap('更多')
    await phone.tap('置顶')
    await expect.poll(async () => (await rows(phone, 1))[0]!.title).toBe('沈慕白')
    await swipe(phone, '吴大勇')
    await phone.tap('更多')
    await phone.tap('开启消息免打扰')
    await phone.tap('稍后处理(5)')
    await swipe(phone, '鹿城体育中心项目组')
    await phone.tap('已处理')
    await phone.seesNot('鹿城体育中心项目组')
    await phone.sees('稍后处理(4)')

    const other = await another()
    await other.logIn('01')
    // The second login with the same account ends the session here, so from now on only the other
    // phone is used.
    await phone.sees(/其他设备|重新登录/)
    await openChats(other)
    await other.tap('同意并使用')
    await expect.poll(async () => (await rows(other, 1))[0]?.title).toBe('沈慕白')
    await other.sees('稍后处理(4)')
    await other.tap('全部分组')
    await other.tap('区域')
    // Nine rows are asked for though one is expected, so that a chat outside the group would show
    // up.
    await expect.poll(async () => (await rows(other, 9)).map(({ title }) => title)).toEqual(['顾清和'])
  },
  120,
)

journey(
  'two people see in their lists what the other does',
  async ({ phone, another, server }) => {
    const other = await another()
    await phone.logIn('00')
    await other.logIn('01')
    await openChats(phone)
    await phone.tap('同意并使用')
    const team = '华东区安装组'
    // Hands back a poll that reads the row again until the matcher after it holds, since the news
    // reaches the phone with a delay.
    const tip = (title: string) => expect.poll(async () => (await row(phone, title))?.tip)
    await server.turn('chat', { as: 'im01', in: 'im00', text: '到了 [ThumbsUp]' })
    // [ThumbsUp] leaves no text in the tip, only the blank that stood before it.
    await tip('陆远航').toBe('到了 ')
    await server.turn('chat', { as: 'im01', in: 'im00', do: 'recall' })
    await tip('陆远航').toBe('陆远航:撤回了一条消息')

    await openChats(other)
    await other.tap('同意并使用')
    // The list must show the group before the removal, so that the tap below meets a member who
    // has just been put out.
    await other.sees(team)
    await server.turn('chat', { as: 'im00', in: team, do: 'remove', who: 'im01' })
    await other.tap(team)
    await other.sees('您已离开群组')
    await tip(team).toBe('[通知消息]')
  },
  90,
)
