/*
 * Calls from one phone to another twice, refused first and then answered. The second call stays up
 * while the server pushes a notice, which has to wait until the call is made small, and the chat's
 * card is read after hanging up.
 */
import { expect } from 'vitest'
import { journey } from './journey'

journey(
  'a video call is refused, then answered; both see each other, and its card says how it ended',
  async ({ phone, another, server }) => {
    const other = await another()
    await phone.logIn('00')
    await other.logIn('01')
    await phone.openChat('陆远航')

    const call = async () => {
      const entry = phone.page.getByRole('button', { name: '视频通话' })
      // The panel is open from the last one.
      if (!(await entry.isVisible())) await phone.tap('更多')
      await entry.tap()
      await phone.sees('语音通话')
      await phone.tap('视频通话')
      await other.sees('邀请你视频通话')
    }
    await call()
    await other.tap('拒绝')
    await phone.sees('对方已拒绝')
    await phone.sees('呼叫已拒接')

    await call()
    await other.tap('接听')
    await phone.seesMoving('陆远航')
    await other.seesMoving('沈慕白')
    // A notice doesn't lie over his face; it waits until he has the screen for himself.
    await other.holdsNotices(() =>
      server.turn('push', { account: '13900000001', noticeType: 26, title: '晚点再看', content: '公告' }),
    )
    await other.tap('收起')
    await other.sees('晚点再看')
    await other.tap('返回通话')
    await phone.tap('挂断')
    await other.seesNot('挂断')
    // The refused call has left a card too, so the last one is read.
    const card = phone.page.locator('[data-bubble]').filter({ visible: true }).last()
    // The ending is tied to the end of the card, so nothing may follow it.
    await expect.poll(() => card.textContent()).toMatch(/视频通话.*已结束$/)
  },
  120,
)
