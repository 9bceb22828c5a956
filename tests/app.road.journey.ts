/*
 * Takes one order from login through the training film, the group photo, the sign-in, seven step
 * photos and the daily log to the sign-out, and then compares what the server holds. Two faults
 * are switched on along the way, one for an upload and one for the saving of a result. The counts
 * at the end show that neither loses a photo or doubles it.
 */
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

interface Held {
  steps: { item: string; photos: { attachCode: string; size: number; by: string }[] }[]
  visits: { logId: string; out: unknown }[]
  logs: { id: string }[]
}

const site = '松涛图书馆新馆'

/** Photographs so many steps of the page on show, each time the next one without a photo. */
async function photograph(phone: Phone, steps: number) {
  const shutter = phone.page.locator('[aria-label="拍照"]:enabled')
  for (let step = 0; step < steps; step++) {
    // The list of steps and the camera page both offer a 拍照 button, so the page is made sure of
    // before each tap.
    await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
    await phone.tap('拍照')
    await phone.isAt('pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera')
    await shutter.tap()
    // The camera is closed only when its shutter can be used again, which may take up to 40
    // seconds on a bad network.
    await shutter.waitFor({ timeout: 40_000 })
    await phone.tap('关闭')
  }
}

journey(
  'an engineer works an order from his login to his sign-out, on a bad network',
  async ({ phone, server }) => {
    const { workOrderCode } = await server.order(site)
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('观看交底培训')
    await phone.sees('请看到最后，看完才能开始任务')
    await phone.page.locator('video').evaluate((video: HTMLVideoElement) => (video.muted = true))
    await phone.page.getByText('已看完，可以开始任务').waitFor({ timeout: 60_000 })
    await phone.tap('开始任务')
    await phone.tap('同意')
    await phone.sees('【工单执行】申请获取位置权限')
    await phone.tap('同意')
    await phone.tap('拍集体照')
    await phone.tap('同意')
    await phone.tap('同意并使用')
    await phone.tap('同意')
    await phone.page.locator('[aria-label="拍照"]:enabled').tap()
    await phone.tap('核验通过')
    await phone.tap('签到')

    // With `times: 1` the fault is used up by one call, so later uploads of the batch go through.
    await server.turn('fault', { key: 'fileUnloginUpload', as: 'none', times: 1 })
    await photograph(phone, 4)
    await phone.back()
    await phone.tap('任务清单')
    await phone.tap('进场前准备')
    await server.turn('fault', { key: 'saveSopResult', as: '500', times: 1 })
    // Three photos here and four before make the seven that are expected below.
    await photograph(phone, 3)
    await phone.back()

    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.tap('施工中')
    await phone.type('今日施工内容', '一层摄像机已全部固定，明天接线调试')
    await phone.tap('提交并签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.isAt('pages/page/suborder/list/serviceDetails')

    const held = async () => (await server.turn('work', { work: workOrderCode })) as Held
    const photographed = async () =>
      (await held()).steps
        .filter(({ photos }) => photos.length)
        .map(({ item, photos }) => [item, photos.length])
    // Polled, because photos may still be on their way when the sign-out is done.
    await expect.poll(photographed, { timeout: 30_000 }).toEqual([
      ['现场人员合影', 1],
      ['梯子与安全绳检查', 1],
      ['设备外箱与铭牌', 1],
      ['支架固定', 1],
      ['摄像机正面与周边环境', 1],
      ['线缆穿管与标签', 1],
      ['交换机接线', 1],
    ])
    const { visits, logs, steps } = await held()
    expect(logs).toHaveLength(1)
    // The only visit must carry the id of the only log, and `expect.anything()` refuses null, so
    // the visit must be closed.
    expect(visits).toMatchObject([{ logId: logs[0]!.id, out: expect.anything() }])
    const photos = steps.flatMap(({ photos }) => photos)
    // Seven different codes mean that no upload stands for two steps.
    expect(new Set(photos.map(({ attachCode }) => attachCode)).size).toBe(7)
    expect(photos.every(({ by, size }) => by === '13900000001' && size > 200_000)).toBe(true)
  },
  400,
)
