/*
 * Follows a film from the recorder to the server through a lost network, a lost login and a full
 * disk. In each journey `atWork` prepares the order, `openRecorder` brings the phone to the
 * camera, and `filmsOf` asks the server what it holds. That answer is checked to be empty before
 * the obstacle is gone, and polled afterwards until the film is there.
 */
import { expect } from 'vitest'
import { atWork, openRecorder } from './atWork'
import { journey } from './journey'
import type { Server } from './server'

/**
 * The whole list is compared, so a film that is stored twice or under another step doesn't match.
 * Of the file's name only the beginning is fixed.
 */
const arrived = [['现场清理', expect.stringMatching(/^video_cover_/)]]
/** The step and the file of all that the order's work has on the server. */
async function filmsOf(server: Server, work: string) {
  const { steps } = (await server.turn('work', { work })) as {
    steps: { item: string; photos: { attachCode: string }[] }[]
  }
  // A step with two files gives two pairs and a step with none gives nothing, so an empty list
  // means that no step has a file.
  return steps.flatMap(({ item, photos }) => photos.map(({ attachCode }) => [item, attachCode]))
}

journey(
  'a film made without a network arrives once, and plays on another phone',
  async ({ phone, another, server }) => {
    const { workOrderCode, networkName } = await atWork(server)
    const films = () => filmsOf(server, workOrderCode)

    const film = () =>
      openRecorder(phone, networkName, async () => {
        await phone.sees('拍视频')
        // What the phone fetches beforehand is there by now.
        await phone.page.waitForTimeout(3000)
        await phone.offline()
      })
    await phone.logIn('01')
    await film()
    await phone.tap('开始拍摄')
    // Some seconds must be recorded before the film is broken off, or there would be little to
    // keep.
    await phone.sees(/0:0[3-9] \/ 1:00/)
    // A swipe by accident ends the film and loses nothing, nor does the end of the app.
    await phone.back()
    await phone.sees('使用视频')
    await phone.page.waitForTimeout(1000)
    await phone.offline(false)
    await phone.start()
    // This cuts the network once more, so the film from before the restart is put to use offline.
    await film()
    await phone.sees('上次拍的视频，还没有使用')
    await phone.tap('使用视频')
    await phone.sees('待上传')

    // With the page closed first, the app can't send anything between the check for an empty list
    // and the next start. What arrives later must come from what the phone has stored.
    await phone.page.close()
    expect(await films()).toEqual([])
    await phone.offline(false)
    await phone.start()
    await expect.poll(films, { timeout: 30_000 }).toEqual(arrived)

    const other = await another()
    await other.logIn('09')
    await other.tap('工单')
    await other.tap(new RegExp(networkName))
    await other.tap('任务清单')
    await other.tap(/现场实施/)
    await other.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
    const shown = other.page.locator('.page:not(.unseen) .item', { hasText: '现场清理' })
    // While the page slides in, the one below it shows the same step.
    await shown.last().locator('.app-picture.shown').tap()
    await other.isAt('pages/page/ecologicalCommunity/previewVideo')
    const player = other.page.locator('.page:not(.unseen) video')
    // A time above zero shows that the film is running, not merely that a player is on the page.
    await expect.poll(() => player.evaluate((film: HTMLVideoElement) => film.currentTime)).toBeGreaterThan(0)
  },
  150,
)

journey(
  'a film that is being made when the login ends goes up with the next one',
  async ({ phone, another, server }) => {
    const { workOrderCode, networkName } = await atWork(server)
    await phone.logIn('01')
    await openRecorder(phone, networkName)
    await phone.tap('开始拍摄')
    await phone.sees(/0:0[2-9] \/ 1:00/)
    const other = await another()
    // The same account on a second phone ends the login of the first while it is still filming.
    await other.logIn('01')
    await phone.sees('您的账号在其他设备已登录，请重新登录')
    expect(await filmsOf(server, workOrderCode)).toEqual([])

    // Somebody else uses the phone first.
    await phone.logIn('09')
    await phone.tap(/我的$/)
    await phone.logIn('01')
    await expect.poll(() => filmsOf(server, workOrderCode), { timeout: 30_000 }).toEqual(arrived)
  },
)

journey('a film that outgrows the disk is saved whole once there is room', async ({ phone, server }) => {
  const { workOrderCode, networkName } = await atWork(server)
  await phone.logIn('01')
  await openRecorder(phone, networkName)
  await phone.tap('开始拍摄')
  await phone.sees(/0:0[3-9] \/ 1:00/)
  const browser = await phone.page.context().newCDPSession(phone.page)
  const { origin } = new URL(phone.page.url())
  // The room shrinks in the middle of the film, when at least three seconds are recorded. The
  // counter must then still reach seven, so filming goes on although nothing more fits.
  await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1000 })
  await phone.sees(/0:(0[7-9]|1\d) \/ 1:00/)
  await phone.tap('停止')
  await phone.tap('使用视频')
  await phone.sees('手机存储空间不足')
  expect(await filmsOf(server, workOrderCode)).toEqual([])
  // Without `quotaSize` the override is lifted. The button below is then tapped again for the same
  // film, with no new recording.
  await browser.send('Storage.overrideQuotaForOrigin', { origin })
  await phone.tap('使用视频')
  await expect.poll(() => filmsOf(server, workOrderCode), { timeout: 30_000 }).toEqual(arrived)
})
