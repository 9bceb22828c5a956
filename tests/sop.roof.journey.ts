/*
 * Checks that steps are fetched ahead of being opened. Both journeys wait until the server has
 * heard enough `getSopList` requests, cut the network, and then open something the phone hasn't
 * shown yet. The wait must come before the cut, since nothing can be fetched afterwards.
 */
import { expect } from 'vitest'
import { atWork } from './atWork'
import { journey } from './journey'

journey(
  'steps that nobody has opened yet are there without a signal, and take photos',
  async ({ phone, server }) => {
    const site = '屋顶光伏三号机房'
    await atWork(server, site)
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await expect
      .poll(async () => (await server.heard('getSopList')).length, { timeout: 30_000 })
      .toBeGreaterThan(1)
    await phone.offline()
    await phone.tap('任务清单')
    await phone.tap('进场前准备')
    await phone.sees('梯子与安全绳检查')
    await phone.tap('拍照')
    const shutter = phone.page.locator('[aria-label="拍照"]:enabled')
    await shutter.tap()
    // The shutter is enabled again before the camera closes; without a network the photo can only
    // be 待上传.
    await shutter.waitFor()
    await phone.tap('关闭')
    await phone.sees('待上传')
  },
)

journey('the next points of an order open there with their steps', async ({ phone, server }) => {
  await phone.logIn('01')
  await phone.tap('工单')
  await phone.tap('金鸡湖环贸中心')
  await phone.tap('继续任务')
  await phone.tap('监控室')
  await phone.sees('支架固定')
  await phone.back()
  // The set counts different points, so asking twice for the same one doesn't bring the wait
  // nearer to its seven.
  const points = async () => new Set((await server.heard('getSopList')).map(({ data }) => data.orderPointId))
  await expect.poll(async () => (await points()).size, { timeout: 60_000 }).toBeGreaterThan(6)
  await phone.offline()
  await phone.tap('员工更衣室')
  await phone.sees('支架固定')
})
