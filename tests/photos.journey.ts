/*
 * Works on an order while the network is cut, the app is closed or the storage fails, and checks
 * on the server or the screen that nothing is lost or doubled. Every journey enters through
 * atSteps, which logs in and returns the order's code; photosOf asks the server what it holds for
 * that code. takePhoto needs the camera open already, and offline comes before the shots so that
 * they wait on the phone.
 */
import { expect } from 'vitest'
import { account, atWork } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'
import type { Server } from './server'

interface Held {
  steps: { item: string; photos: { attachCode: string; by: string }[] }[]
}

declare const localStorage: { trouble?: string }

/**
 * An enabled shutter shows both that the camera has opened and that it has finished with the last
 * shot.
 */
const ready = (phone: Phone) => phone.page.locator('[aria-label="拍照"]:enabled').waitFor()

async function takePhoto(phone: Phone): Promise<void> {
  await phone.tap('拍照')
  await ready(phone)
}

/** On the steps of the order at which the engineer is at work. */
async function atSteps(phone: Phone, server: Server): Promise<string> {
  const { workOrderCode, networkName } = await atWork(server)
  await phone.logIn('01')
  await phone.tap('工单')
  await phone.tap(new RegExp(networkName))
  await phone.tap('继续任务')
  // The order names its steps, too.
  await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
  await phone.sees('支架固定')
  return workOrderCode
}

async function photosOf(server: Server, workOrderCode: string) {
  const { steps } = (await server.turn('work', { work: workOrderCode })) as Held
  return steps.flatMap(({ item, photos }) => photos.map((photo) => ({ item, ...photo })))
}

journey(
  'photos taken without a network arrive once, under the name of who took them',
  async ({ phone, server }) => {
    const workOrderCode = await atSteps(phone, server)
    await phone.tap('拍照')
    await ready(phone)
    await phone.tap('线缆穿管与标签')
    await phone.reload()
    await ready(phone)
    await phone.offline()
    for (let count = 0; count < 3; count++) await takePhoto(phone)
    await phone.tap(/上传列表/)
    await phone.sees('进行中·3')

    // Page and session end before the network returns, so the photos cannot leave under the old
    // login.
    await phone.page.close()
    await server.turn('session', { account, do: 'idle' })
    await phone.offline(false)
    await phone.start()
    await phone.sees('由于您长时间未操作，为确保安全，请重新登录')
    await phone.logIn('03')
    await phone.tap('我的')
    await phone.tap('退出登录')
    await phone.tap('退出')
    // Account 03 has come and gone with a network at hand, and still no such upload may have been
    // sent.
    expect(await server.heard('fileUnloginUpload')).toHaveLength(0)

    await phone.logIn('01')
    await expect.poll(() => photosOf(server, workOrderCode)).toHaveLength(3)
    const photos = await photosOf(server, workOrderCode)
    expect(photos.map(({ item, by }) => [item, by])).toEqual(Array(3).fill(['线缆穿管与标签', account]))
    expect(new Set(photos.map(({ attachCode }) => attachCode)).size).toBe(3)
    // Three saves for three photos: a repeated one would show here even if the server had merged
    // it.
    expect(await server.heard('saveSopResult')).toHaveLength(3)
  },
  120,
)

/** The phone's next starts are two hours later; its database doesn't open while there is trouble. */
function later(): void {
  // The real clock is kept first, or the new Date.now would call itself without end. Each document
  // starts from its own Date, so the shift stays at 7,200,000 ms however often the script runs.
  const { now } = Date
  Date.now = () => now() + 2 * 3_600_000
  if (!localStorage.trouble) return
  const failed = { value: new DOMException('', 'UnknownError') }
  const hear = { value: (type: string, heard: () => void) => type === 'error' && setTimeout(heard) }
  // The failure comes by a timer, after the caller has hung up its handlers, as with a real
  // request.
  const onerror = { set: (heard: (event: Event) => void) => setTimeout(heard, 0, new Event('error')) }
  // Own writable properties catch the assignments; otherwise they would reach the setters of
  // IDBOpenDBRequest.prototype, which throw on an object that is no real request.
  const ignored = { writable: true }
  indexedDB.open = () =>
    Object.create(IDBOpenDBRequest.prototype, {
      error: failed,
      addEventListener: hear,
      removeEventListener: { value: () => {} },
      onerror,
      onsuccess: ignored,
      onupgradeneeded: ignored,
      onblocked: ignored,
    }) as IDBOpenDBRequest
}

journey(
  'photos outlive a start on which the storage of the phone does not open',
  async ({ phone, server }) => {
    const workOrderCode = await atSteps(phone, server)
    await phone.tap('拍照')
    await ready(phone)
    await phone.offline()
    for (let count = 0; count < 5; count++) await takePhoto(phone)
    await phone.sees('5')

    await phone.page.evaluate(() => (localStorage.trouble = 'yes'))
    // The script touches only later loads, and localStorage carries the flag to them past the
    // closed page.
    await phone.page.context().addInitScript(later)
    await phone.page.close()
    await phone.offline(false)
    await phone.start()
    await phone.sees('手机存储无法打开')
    // Then it clears away what nobody needs any more.
    await phone.page.waitForTimeout(13_000)
    // An empty list fits lost photos as well as waiting ones; the five after the next start tell
    // which.
    expect(await photosOf(server, workOrderCode)).toEqual([])
    await phone.page.evaluate(() => delete localStorage.trouble)
    await phone.start()
    await expect.poll(() => photosOf(server, workOrderCode)).toHaveLength(5)
  },
  120,
)

journey(
  'photos taken without a network are seen by themselves when it is back',
  async ({ phone, server }) => {
    await atSteps(phone, server)
    await phone.offline()
    await phone.tap('拍照')
    await ready(phone)
    for (let count = 0; count < 2; count++) await takePhoto(phone)
    await phone.tap('关闭')
    await phone.sees('待上传')
    await phone.tap('返回')
    await phone.tap('继续任务')
    // The steps stand there as they were last seen.
    await phone.sees('支架固定')
    await phone.sees('待上传')

    await phone.offline(false)
    await phone.seesNot('待上传')
    const shown = phone.page.locator('.page:not(.unseen) .app-picture.shown')
    await expect.poll(() => shown.count()).toBe(2)
  },
)

journey('who left his order finds it and its steps again without a network', async ({ phone, server }) => {
  await atSteps(phone, server)
  await phone.back()
  await phone.isAt('pages/page/suborder/list/serviceDetails')
  await phone.back()
  await phone.isAt('pages/page/suborder/list/index')
  // The network is cut only now, so the order and its steps must come from what the phone kept.
  await phone.offline()
  await phone.tap('松涛图书馆新馆')
  await phone.sees(/下面是之前的内容/)
  await phone.tap('继续任务')
  await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
  await phone.sees('支架固定')
})
