/*
 * Plays whole conversations between two or three phones and checks that messages, drafts and
 * recordings survive what happens to the network, the login and the app. The helpers on top find a
 * bubble by its text, write, press long and choose from the menu; the journeys combine them with
 * the server's `turn`, which sets the scene, delays an answer or supplies the text of a recording.
 * What one phone does is mostly checked on another, so a journey logs both in and opens their chat
 * before anything is sent.
 */
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

const bubbles = ({ page }: Phone) => page.locator('[data-bubble]').filter({ visible: true })
/**
 * Matches part of a text and takes the last bubble, so when a quote repeats the words, the newer
 * message is the one found.
 */
const bubble = (phone: Phone, text: string) => bubbles(phone).filter({ hasText: text }).last()

async function write(phone: Phone, text: string) {
  await phone.type('消息', text)
  await phone.tap('发送')
}

/** A finger rests on something, for as long as `meanwhile` takes. */
async function hold(
  { page }: Phone,
  what: ReturnType<typeof bubble>,
  meanwhile = (): Promise<unknown> => page.waitForTimeout(700),
) {
  // Nothing may lie over it any more.
  await what.tap({ trial: true })
  // The press lands at most 20 pixels below the top: a bubble 30 high is touched at 15, one 400
  // high at 20, since the middle of a tall one may lie outside the view.
  const { x, y, width, height } = (await what.boundingBox())!
  await page.mouse.move(x + width / 2, y + Math.min(height / 2, 20))
  await page.mouse.down()
  // The finger stays down until this promise settles. If it fails, the error leaves `hold` before
  // the finger is lifted.
  await meanwhile()
  await page.mouse.up()
}

/**
 * Relies on the 700 ms that `hold` waits by default, long enough for the menu to open.
 */
async function menu(phone: Phone, what: ReturnType<typeof bubble>, action: string) {
  await hold(phone, what)
  await phone.page.getByRole('menuitem', { name: action }).tap()
}

journey(
  'from the site: the order, nine photos, a voice and a reply arrive once, whatever the network does',
  async ({ phone, another, server }) => {
    const other = await another()
    await phone.logIn('01')
    await other.logIn('00')
    await phone.tap('工单')
    await phone.page.getByText('云栖里商业广场东区一层').filter({ visible: true }).first().tap()
    await phone.tap('常用工具')
    await phone.tap('沈慕白')
    await phone.tap('同意并使用')
    await phone.tap(/点击发送单号/)
    await other.openChat('陆远航')
    await other.sees(/FW\d{12}/)

    const photo = readFileSync('tests/photo.jpg').toString('base64')
    // Arguments to the page must be serialisable, so the photo travels as base64 and is turned
    // back into bytes there. The nine files share these bytes and differ by name.
    await phone.page.evaluate((photo) => {
      const bytes = Uint8Array.from(atob(photo), (sign) => sign.charCodeAt(0))
      const desk = window.desk!
      desk.album = Array.from({ length: 9 }, (_, place) => new File([bytes], `机柜${place + 1}.jpg`))
    }, photo)
    await phone.tap('更多')
    await phone.tap('相册')
    await phone.tap('同意')
    const pictures = (one: Phone) => bubbles(one).getByRole('button', { name: '查看图片' })
    // At least nine, not exactly nine, because pictures sent earlier may be in view, too.
    await expect.poll(() => pictures(other).count(), { timeout: 30_000 }).toBeGreaterThanOrEqual(9)

    await phone.tap('语音')
    await phone.tap('同意')
    // The recording runs until the phone shows 2s. Lifting the finger takes a moment more, so the
    // other side may read 2 or 3 seconds.
    await hold(phone, phone.page.getByRole('button', { name: '按住说话' }), () => phone.sees('2s'))
    const voice = bubbles(other)
      .getByRole('button', { name: /播放语音/ })
      .last()
    await expect.poll(() => voice.getAttribute('aria-label')).toMatch(/[23]秒/)
    await menu(other, voice, '转文字')
    await other.sees('非常抱歉，无法识别语音内容！')
    await server.turn('voice', { text: '机柜门打不开' })
    // The failed attempt has to be folded away first; then the menu offers the conversion again,
    // and this time the server has a text for it.
    await menu(other, voice, '收起文字')
    await menu(other, voice, '转文字')
    await other.sees('机柜门打不开')

    await write(other, '钥匙在值班室')
    await menu(phone, bubble(phone, '钥匙在值班室'), '引用')
    await write(phone, '好，我去拿')
    await other.sees('好，我去拿')

    // The network drops, and the app is killed with half a text.
    await phone.offline()
    await write(phone, '拿到了，正在换电源')
    await phone.type('消息', '大概还要')
    // Gives the half-written text time to be stored before the window is closed.
    await phone.page.waitForTimeout(500)
    await phone.page.close()
    // The network is back before the new start, and still the failed message goes out by a tap on
    // its resend button.
    await phone.offline(false)
    await phone.start()
    await phone.tap(/沟通$/)
    // The draft shows in the list of chats first and then in the field of the opened chat; both
    // have to know it.
    await phone.sees('大概还要')
    await phone.tap('沈慕白')
    await expect.poll(() => phone.field('消息').textContent()).toBe('大概还要')
    await phone.tap('发送失败，点击重发')
    await other.sees('拿到了，正在换电源')
    await write(phone, '大概还要半小时')

    // Who is about to quote it can't repeat it afterwards.
    await menu(other, bubble(other, '大概还要半小时'), '引用')
    const quoted = other.page.getByRole('button', { name: '取消引用' })
    // The quote must be in place before the message is recalled, or its disappearance below would
    // prove nothing.
    await quoted.waitFor()
    await menu(phone, bubble(phone, '大概还要半小时'), '撤回')
    await phone.tap('撤回')
    await other.sees('陆远航撤回了一条消息')
    await quoted.waitFor({ state: 'hidden' })
    await phone.tap('重新编辑')
    await expect.poll(() => phone.field('消息').textContent()).toBe('大概还要半小时')
    await write(phone, '大概还要一小时')
    await other.sees('大概还要一小时')
    for (const text of ['好，我去拿', '拿到了，正在换电源', '大概还要一小时'])
      expect(await bubble(other, text).count()).toBe(1)
  },
  240,
)

journey(
  'what is being said when the login or the app ends waits in its chat, for its speaker alone',
  async ({ phone, another }) => {
    const listener = await another()
    await listener.logIn('00')
    await listener.openChat('陆远航')
    await phone.logIn('01')
    await phone.openChat('沈慕白')
    await phone.tap('语音')
    await phone.tap('同意')
    // The recording is cut off while the finger is still down: a second phone logs in to the same
    // account, which ends the login on this one.
    await hold(phone, phone.page.getByRole('button', { name: '按住说话' }), async () => {
      await phone.sees('2s')
      await (await another()).logIn('01')
      await phone.sees('您的账号在其他设备已登录，请重新登录')
    })
    await phone.logIn('01')
    await phone.tap(/沟通$/)
    await phone.tap('沈慕白')
    // Counts the voices that the listener has. The chat may hold older ones, so what follows
    // compares with `before` instead of a fixed number.
    const heard = () =>
      bubbles(listener)
        .getByRole('button', { name: /播放语音/ })
        .count()
    const before = await heard()
    // The cut-off recording waits as a failed message after the new login, and one tap must bring
    // the listener just one voice more.
    await phone.tap('发送失败，点击重发')
    await expect.poll(heard).toBe(before + 1)

    // What a crash cuts off waits there, too.
    await phone.tap('语音')
    const speak = phone.page.getByRole('button', { name: '按住说话' })
    // The finger can't be lifted off a page that is gone.
    await hold(phone, speak, async () => {
      await phone.page.getByRole('status').getByText('4s').waitFor()
      await phone.crash()
    }).catch(() => {})
    await phone.start()
    await phone.tap(/沟通$/)
    await phone.tap('沈慕白')
    await phone.tap('发送失败，点击重发')
    // Still measured from the first count: one voice from the lost login and one from the crash.
    await expect.poll(heard).toBe(before + 2)
  },
)

journey(
  'in a team one is called by a long press or an "@", the robot answers, and who came late reads nothing older',
  async ({ phone, another }) => {
    const [other, late] = [await another(), await another()]
    await phone.logIn('01')
    await other.logIn('00')
    await late.logIn('02')
    for (const one of [phone, other, late]) await one.openChat('云栖里一期隐蔽工程验收')

    const avatarOf = (text: string) =>
      phone.page.locator('[data-message]').filter({ hasText: text }).locator('[data-avatar]')
    // A long press on an avatar writes the "@" and the name into the field and leaves the cursor
    // there, so the question can be put in without tapping the field.
    await hold(phone, avatarOf('小顾明天起跟进'))
    await phone.page.keyboard.insertText('今天封板吗？')
    await phone.tap('发送')
    await other.sees('@沈慕白 今天封板吗？')

    await hold(phone, avatarOf('本群可以直接问我'))
    await phone.page.keyboard.insertText('红灯常亮怎么办')
    await phone.tap('发送')
    await late.sees(/关于“红灯常亮怎么办”/)

    await phone.field('消息').tap()
    // Typed as a real key press, where the other texts are inserted whole; the sign opens the page
    // on which a member is chosen.
    await phone.page.keyboard.type('@')
    await phone.isAt('pages/page/im/pages/group/member/member-manage')
    await phone.tap('顾清和')
    await phone.isAt('pages/page/im/pages/chat/index')
    await phone.page.keyboard.insertText('你去拍一张')
    await phone.tap('发送')
    await late.sees('@顾清和 你去拍一张')

    // Comes before the `seesNot`: once this message is there, the history has loaded, and the
    // absence of the older one means something.
    await late.sees(/小顾明天起跟进/)
    await late.seesNot(/封板前每根管都要拍照/)
    // The older message does exist for those who were in the team before, so its absence on the
    // late phone is due to who reads.
    await phone.sees(/封板前每根管都要拍照/)
  },
  180,
)

journey(
  'a message from last spring opens at its place, which holds while newer and older ones come',
  async ({ phone, server }) => {
    await server.turn('reset', { scenario: 'long-chat' })
    await phone.logIn('01')
    await phone.tap(/沟通$/)
    await phone.tap('同意并使用')
    await phone.tap(/^稍后处理/)
    await phone.tap(/春季验收资料/)
    await phone.isAt('pages/page/im/pages/chat/index')
    const there = bubble(phone, '春季验收资料')
    // Gives -1 while the message has no box, so the poll for more than 100 goes on until it is
    // laid out well below the top.
    const top = async () => Math.round((await there.boundingBox())?.y ?? -1)
    await expect.poll(top).toBeGreaterThan(100)
    const place = await top()
    await phone.page.waitForTimeout(1500)
    // A second and a half later, with time for more messages to load around it, it must not have
    // moved by a pixel.
    expect(await top()).toBe(place)

    const scroll = (by: number) =>
      phone.page.locator('.message-list .scroller').evaluate((list, by) => void (list.scrollTop += by), by)
    // The steps add up to 0, going 700 down, back, 700 up and back. Any shift left at the end
    // therefore comes from messages that were added, and 2 pixels are allowed for rounding.
    for (const by of [700, -700, -700, 700]) {
      await scroll(by)
      await phone.page.waitForTimeout(700)
    }
    expect(Math.abs((await top()) - place)).toBeLessThanOrEqual(2)
  },
  180,
)

journey('a refused file opens nowhere: not by a tap, the menu or a selection', async ({ phone }) => {
  await phone.logIn('01')
  await phone.openChat('沈慕白')
  const file = bubble(phone, '防区密码表（内部资料）')
  const scroller = phone.page.locator('.message-list .scroller')
  await expect
    .poll(async () => {
      await scroller.evaluate((list) => void (list.scrollTop -= 600))
      return file.count()
    })
    .toBe(1)
  // Waits for the notice to go as well; otherwise the next attempt could pass on the notice of the
  // last one.
  const refused = async () => {
    await phone.sees(/暂无查看权限，请\s*联系系统管理员处理/)
    await phone.seesNot(/暂无查看权限/)
  }
  await file.getByRole('button').tap()
  await refused()
  for (const action of ['下载', '转发', '分享微信']) {
    await menu(phone, file, action)
    await refused()
  }
  await menu(phone, file, '多选')
  await phone.tap('转发')
  await phone.tap('逐条转发')
  await refused()
  await phone.isAt('pages/page/im/pages/chat/index')
})

journey(
  'what is written while a card is fetched, and before an earlier message is corrected, stays in the field',
  async ({ phone, server }) => {
    const { orderCode } = await server.order('松涛图书馆东厅')
    await phone.logIn('01')
    await phone.openChat('沈慕白')
    // One answer is held back for 3 seconds, which leaves time to write while the card for the
    // link is being fetched.
    await server.turn('fault', { key: 'queryOrderProjectByCard', as: 'late', delay: 3000, times: 1 })
    const field = phone.field('消息')
    await write(phone, `${server.url}/#/pages/abnormalWorkOrderDetail?orderCode=${orderCode}`)
    await field.pressSequentially('这单的支架不对')
    await phone.tap('发送')
    // Typed right after sending, with the card still on its way. Neither the card's arrival nor
    // the sending of the text before may empty the field.
    await field.pressSequentially('记得带三米的网线')
    await phone.sees('松涛图书馆东厅')
    await bubble(phone, '这单的支架不对').waitFor()
    await expect.poll(() => field.innerText()).toBe('记得带三米的网线')

    await menu(phone, bubble(phone, '这单的支架不对'), '撤回')
    await phone.tap('撤回')
    await phone.tap('重新编辑')
    // The recalled text goes before what is already in the field, on a line of its own, instead of
    // replacing it.
    await expect.poll(() => field.innerText()).toBe('这单的支架不对\n记得带三米的网线')
  },
)
