/*
 * Takes an engineer on the phone from login through the training video, consents, group photo and
 * sign-in to the photos of his steps. `photograph` takes these in two rounds, and before each of
 * them one kind of call is made to fail once.
 */
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

interface Held {
  steps: { item: string; required: boolean; photos: { attachCode: string; by: string }[] }[]
  visits: { signedOut: boolean }[]
  logs: unknown[]
}

const site = /云栖里商业广场东区一层/

/** Photographs so many steps of the page on show, each time the next one without a photo. */
async function photograph(phone: Phone, steps: number) {
  // The button matches only while it is enabled. Waiting for it again after the tap therefore
  // holds the camera page open until the shutter is ready once more, and only then is it closed.
  const shutter = phone.page.locator('[aria-label="拍照"]:enabled')
  for (let step = 0; step < steps; step++) {
    await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
    await phone.tap('拍照')
    await phone.isAt('pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera')
    await shutter.tap()
    await shutter.waitFor()
    await phone.tap('关闭')
  }
}

journey(
  'an engineer works an order from his login to his sign-out, on a bad network',
  async ({ phone, server }) => {
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(site)
    await phone.tap('观看交底培训')
    await phone.sees('请看到最后，看完才能开始任务')
    await phone.page.locator('video').evaluate((video: HTMLVideoElement) => (video.muted = true))
    await phone.page.getByText('已看完，可以开始任务').waitFor({ timeout: 60_000 })
    await phone.tap('开始任务')
    await phone.tap('同意')
    await phone.tap('同意')
    await phone.tap('拍集体照')
    await phone.tap('同意')
    await phone.tap('同意并使用')
    await phone.tap('同意')
    await phone.page.locator('[aria-label="拍照"]:enabled').tap()
    await phone.tap('核验通过')
    await phone.tap('签到')

    await server.turn('fault', { key: 'fileUnloginUpload', as: 'none', times: 1 })
    await photograph(phone, 5)
    await phone.back()
    await phone.tap('任务清单')
    await phone.tap('进场前准备')
    // Set before the photos so that a save among them meets it; the progress must reach 100% all
    // the same.
    await server.turn('fault', { key: 'saveSopResult', as: '500', times: 1 })
    await photograph(phone, 3)
    await phone.back()
    await phone.sees('100%')
  },
  240,
)
