/*
 * Lets three phones fill in the same step and checks that their saves add up. They all open it
 * before anyone saves, so the later saves start from an outdated view. The first and second phones
 * write to the same field, the second and third photograph for different ones, and the third loses
 * an answer. The first saves last and therefore meets the work of both others.
 */
import { expect } from 'vitest'
import { taskSave } from '../src/api/sop'
import { arrive, asker } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

const SITE = '白塘湾体育公园'

async function openSteps(phone: Phone) {
  for (const way of ['工单', SITE, '任务清单', '现场实施']) await phone.tap(way)
}

async function addPhoto(phone: Phone, index: number) {
  await phone.fillAlbum(1)
  // `index` counts only the fields that still read 0/30 on this phone. The second phone uses 0 and
  // the third 1, so their photos go to two different fields.
  await phone.page.getByRole('button', { name: '0/30' }).nth(index).tap()
  await phone.tap('从手机相册选择')
  await phone.tap('同意')
  await phone.sees('1/30')
}

journey(
  'three people fill in one step, one of them on a bad line: nothing of it is lost',
  async ({ phone: first, another, server }) => {
    const codes = await server.order(SITE)
    await server.turn('step', { step: 'classicSop', record: codes.orderCode })
    for (const who of ['01', '11', '09']) await arrive((await asker(server, `139000000${who}`)).ask, codes)
    await first.logIn('01')
    await openSteps(first)
    await first.sees('断电与验电')
    const marks = first.page.getByRole('checkbox', { name: /^已阅读/ })
    for (const mark of await marks.all()) {
      await mark.tap()
      await mark.and(first.page.locator('[aria-checked=true]')).waitFor()
    }
    await first.tap('下一步')
    await first.sees('旧设备现状')

    const [second, third] = [await another(), await another()]
    await second.logIn('11')
    await second.putOffPhoto()
    await third.logIn('09')
    for (const phone of [second, third]) {
      await openSteps(phone)
      // These two land on the step the first phone has moved on to, without ticking any marks
      // themselves.
      await phone.sees('旧设备现状')
    }

    // All have it open. One writes and photographs, and saves, where another one is writing.
    await first.type('旧设备现状说明', '画面正常')
    await second.type('旧设备现状说明', '第 7 路没有画面')
    await addPhoto(second, 0)
    await second.tap('保存')
    await second.sees('保存成功')

    // Another one has a photo, and his answer gets lost; he goes on.
    await addPhoto(third, 1)
    await third.losesAnswer(taskSave)
    await third.tap('保存')
    await third.sees('访问失败')
    // This phone can't know whether its first save arrived. Saving again with more text must
    // neither lose the photo nor store it twice.
    await third.type(/^新设备安装/, '等待备件')
    await third.tap('保存')
    await third.sees('保存成功')

    // Who has written to the same place hears of it before anything goes.
    await first.tap('下一步')
    await first.sees('同事填的是“第 7 路没有画面”')
    await first.tap('知道了')
    // Having read the colleague's wording, the user takes it into his own, and this time the save
    // goes through.
    await first.type('旧设备现状说明', '第 7 路没有画面，其余正常')
    await first.tap('下一步')
    await first.sees('全部通道有画面，名称和时间正确')
    await first.tap('上一步')
    // Two fields at 1/30 are one photo from each colleague. A lost photo would leave fewer such
    // labels, and one stored twice would read 2/30.
    await expect.poll(() => first.page.getByText('1/30').filter({ visible: true }).count()).toBe(2)
    expect(await first.field('旧设备现状说明').inputValue()).toBe('第 7 路没有画面，其余正常')
    expect(await first.field(/^新设备安装/).inputValue()).toBe('等待备件')
  },
)
