/*
 * Uses the camera outside of any order. In the first journey photos are taken offline and after a
 * restart, and are then followed to the server, into the album and to the administrator. The
 * second creates a new template from the camera and checks which one the next photo carries. What
 * the server has heard serves as proof of what was sent.
 */
import { expect } from 'vitest'
import { journey } from './journey'

journey(
  'photos taken without an order and without a network reach the album once each, and the administrator',
  async ({ phone, server, another }) => {
    await phone.logIn('01')
    // What the camera needs comes with the workbench.
    await expect.poll(async () => (await server.heard('getCommonWmTemplateList')).length).toBe(1)
    await phone.tap('工程相机')
    await phone.tap('同意并使用')
    await phone.sees('【工程相机】申请获取相机权限')
    await phone.tap('同意')
    const ready = () => phone.page.locator('[aria-label="拍照"]:enabled').waitFor()
    await ready()
    // The notice arrives while the camera is open, and it is looked for only after 关闭.
    await phone.holdsNotices(() =>
      server.turn('push', { account: '13900000001', noticeType: 9, title: '拍照时来的通知' }),
    )
    await phone.tap('关闭')
    await phone.sees('拍照时来的通知')
    await phone.offline()
    // The camera opens without a network here, so it has to manage with what was loaded before.
    await phone.tap('工程相机')
    await ready()

    await phone.tap('水印模板')
    await phone.tap('通用水印')
    await phone.tap('设备验收')
    await phone.tap('返回')
    await phone.page.getByRole('button', { name: '水印', exact: true }).tap()
    await phone.tap('+ 自定义内容')
    await phone.type('自定义内容标题', '柜号')
    await phone.type('内容', 'A-17')
    await phone.tap('保存')
    await phone.page.getByRole('switch', { name: '显示验收人' }).tap()
    await phone.tap('保存')
    const shoot = async (times: number) => {
      for (let photo = 0; photo < times; photo++) {
        await phone.tap('拍照')
        // Waiting for the shutter after each shot keeps the next tap from meeting a disabled
        // button.
        await ready()
      }
    }
    // These three have to wait out both the missing network and the closed page. With the two
    // taken after the restart they make the five saves expected below.
    await shoot(3)
    await phone.page.close()
    await phone.offline(false)
    await phone.start()
    await phone.tap('工程相机')
    await ready()
    await shoot(2)
    const saved = () => server.heard('waterMarkPhotoSave')
    await expect.poll(async () => (await saved()).length, { timeout: 60_000 }).toBe(5)
    // Each photo's list of names and values becomes an object, so that a line can be looked up by
    // its name.
    const lines = (await saved()).map(({ data }) => {
      const list = data.watermarkInfoList as { fieldName: string; fieldValue: string }[]
      return Object.fromEntries(list.map(({ fieldName, fieldValue }) => [fieldName, fieldValue]))
    })
    // Sorted, because the photos may arrive in another order than they were taken. The numbers
    // must run on from 3 to 4 across the restart, and a photo sent twice would repeat its number.
    expect(lines.map((one) => one['编号']).sort()).toEqual(['1', '2', '3', '4', '5'])
    expect(lines.every((one) => one['柜号'] === 'A-17')).toBe(true)

    // There are two notes here: this one is for photos still to come, the one entered in the album
    // belongs to photos already taken. Changing the second must leave the first at 东墙.
    await phone.tap('快速备注')
    await phone.type('备注', '东墙')
    await phone.tap('保存')
    await phone.tap('相册')
    const card = phone.page.locator('article').first()
    await expect.poll(() => card.getByRole('button', { name: /^照片/ }).count()).toBe(5)
    await card.getByRole('button', { name: '暂无备注' }).tap()
    await phone.type('备注', '三号柜门锁损坏')
    await phone.tap('确定')
    await phone.sees('“三号柜门锁损坏”')
    // What he has written for his next photos stays.
    await phone.back()
    await phone.tap('快速备注')
    await expect.poll(() => phone.field('备注').inputValue()).toBe('东墙')

    const administrator = await another()
    await administrator.logIn('00')
    await administrator.tap(/施工日志/)
    await administrator.tap('“三号柜门锁损坏”')
    await administrator.sees('水印名称：设备验收')
    // The next photo must not show the note, which was given to one card only.
    await administrator.tap('下一个')
    await administrator.seesNot('三号柜门锁损坏')
  },
  240,
)

journey('the camera keeps its watermark when another template is created', async ({ phone, server }) => {
  await phone.logIn('01')
  await phone.tap('工程相机')
  await phone.tap('同意并使用')
  await phone.tap('同意')
  await phone.page.locator('[aria-label="拍照"]:enabled').waitFor()
  await phone.tap('水印模板')
  await phone.tap('新建模板')
  await phone.tap('质量整改')
  await phone.tap('下一步')
  await phone.tap('完成')
  await phone.isAt('pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera')
  // The new template must have reached the server before the camera is closed and opened again, or
  // the photo would prove nothing.
  await expect.poll(async () => (await server.heard('insertWmTemplateApplyLog')).length).toBe(1)
  await phone.tap('返回')
  await phone.tap('关闭')
  await phone.tap('工程相机')
  await phone.page.locator('[aria-label="拍照"]:enabled').tap()
  await expect.poll(async () => (await server.heard('waterMarkPhotoSave')).length).toBe(1)
  const [photo] = await server.heard('waterMarkPhotoSave')
  // The template just created came from 质量整改, yet the photo still has to carry 工程记录.
  expect(photo!.data).toMatchObject({ templateName: '工程记录' })
})
