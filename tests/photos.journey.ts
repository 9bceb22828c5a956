import { expect } from 'vitest'
import { account, atWork } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

interface Held {
  steps: { item: string; photos: { attachCode: string; by: string }[] }[]
}

const ready = (phone: Phone) => phone.page.locator('[aria-label="拍照"]:enabled').waitFor()

async function takePhoto(phone: Phone): Promise<void> {
  await phone.tap('拍照')
  await ready(phone)
}

journey(
  'photos taken without a network arrive once, under the name of who took them',
  async ({ phone, server }) => {
    const { workOrderCode, networkName } = await atWork(server)
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(networkName))
    await phone.tap('继续任务')
    await phone.tap('拍照')
    await ready(phone)
    await phone.tap('线缆穿管与标签')
    await phone.reload()
    await ready(phone)
    await phone.offline()
    for (let count = 0; count < 3; count++) await takePhoto(phone)
    await phone.tap(/上传列表/)
    await phone.sees('进行中·3')

    await phone.page.close()
    await server.turn('session', { account, do: 'idle' })
    await phone.offline(false)
    await phone.start()
    await phone.sees('由于您长时间未操作，为确保安全，请重新登录')
    await phone.logIn('03')
    await phone.tap('我的')
    await phone.tap('退出登录')
    await phone.tap('退出')
    expect(await server.heard('fileUnloginUpload')).toHaveLength(0)

    await phone.logIn('01')
    const found = async () => {
      const { steps } = (await server.turn('work', { work: workOrderCode })) as Held
      return steps.flatMap(({ item, photos }) => photos.map((photo) => ({ item, ...photo })))
    }
    await expect.poll(found, { timeout: 15_000 }).toHaveLength(3)
    const photos = await found()
    expect(photos.map(({ item, by }) => [item, by])).toEqual(Array(3).fill(['线缆穿管与标签', account]))
    expect(new Set(photos.map(({ attachCode }) => attachCode)).size).toBe(3)
    expect(await server.heard('saveSopResult')).toHaveLength(3)
  },
  120,
)
