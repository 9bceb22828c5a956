/*
 * Follows a shared watermark template between two phones. The administrator makes it in the team's
 * library, the engineer chooses it and takes a photo, and then the administrator withdraws it. The
 * engineer must keep it among his own templates while it leaves the team's.
 */
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

journey(
  "a team's template is made by its administrator, used by an engineer, and withdrawn; the engineer keeps his own",
  async ({ phone: engineer, another, server }) => {
    const administrator = await another()
    const openLibrary = async (phone: Phone) => {
      await phone.tap('现场工具')
      await phone.page.getByRole('button', { name: '工程相机' }).last().tap()
      await phone.tap('同意并使用')
      await phone.tap('同意')
      await phone.page.locator('[aria-label="拍照"]:enabled').waitFor()
      await phone.tap('水印模板')
      await phone.tap('团队水印')
    }
    await administrator.logIn('00')
    await openLibrary(administrator)
    await administrator.tap('新建模板')
    await administrator.tap('品牌施工')
    await administrator.tap('添加正文标题')
    await administrator.tap('设备编号')
    await administrator.tap('保存')
    await administrator.tap('下一步')
    await administrator.type('请输入模板名称', '屋顶光伏')
    await administrator.tap('完成')
    await administrator.isAt('pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera')
    await administrator.sees('屋顶光伏')

    await engineer.logIn('01')
    await openLibrary(engineer)
    await engineer.tap('屋顶光伏')
    await engineer.tap('返回')
    await engineer.page.getByRole('button', { name: '水印', exact: true }).tap()
    await engineer.page.getByRole('switch', { name: '显示施工人' }).tap()
    await engineer.tap('保存')
    await engineer.tap('拍照')
    // The photo has to be saved before the template is withdrawn, so that it has been used by
    // then.
    await expect.poll(async () => (await server.heard('waterMarkPhotoSave')).length).toBe(1)

    const card = administrator.page.getByRole('button', { name: '屋顶光伏' })
    // The button is held down for 800 ms, a long press instead of a tap, and 删除 is chosen after
    // it.
    await card.click({ delay: 800 })
    await administrator.tap('删除')
    await administrator.tap('取消共享')
    await administrator.seesNot('屋顶光伏')

    await engineer.tap('水印模板')
    await engineer.sees('屋顶光伏')
    await engineer.tap('团队水印')
    // Another team template is awaited first. Without it, the check below would also pass on a
    // list that hasn't loaded yet.
    await engineer.sees('澄远施工照片')
    await engineer.seesNot('屋顶光伏')
  },
  240,
)
