import { expect } from 'vitest'
import { journey } from './journey'

journey(
  'a photo taken without an order and without a network reaches the album after a restart, once',
  async ({ phone, server }) => {
    await phone.logIn('01')
    await phone.tap('工程相机')
    await phone.tap('同意并使用')
    await phone.sees('【工程相机】申请获取相机权限')
    await phone.tap('同意')
    const ready = () => phone.page.locator('[aria-label="拍照"]:enabled').waitFor()
    await ready()
    await phone.offline()
    await phone.tap('拍照')
    await ready()

    await phone.page.close()
    await phone.offline(false)
    await phone.start()
    const saved = () => server.heard('waterMarkPhotoSave')
    await expect.poll(async () => (await saved()).length, { timeout: 30_000 }).toBe(1)
    expect((await saved())[0]!.data).toMatchObject({ syncSupplier: 1, locationAddr: expect.any(String) })
  },
)
