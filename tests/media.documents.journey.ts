/*
 * Reads a Word, a PDF and an Excel attachment from the details page of one notice, first with the
 * app told that it runs on Android, then on iOS. Each round begins and ends on that page, so the
 * second goes on in the session of the first. Only the Android round loses the network before the
 * PDF is opened.
 */
import { expect } from 'vitest'
import { journey } from './journey'

journey('the documents of a notice are read on either phone', async ({ phone }) => {
  await phone.logIn('01')
  await phone.tap('我的')
  await phone.tap('公告')
  await phone.tap(/冬季高处作业安全专项检查/)
  for (const [system, address] of [
    ['android', 'androidFilePreview'],
    ['ios', 'filePreviewPage'],
  ] as const) {
    await phone.page.evaluate((system) => void (window.desk!.system = system), system)
    const page = phone.page.locator(`[data-page="pages/page/filePreviewPage/${address}"]`)
    await phone.tap('现场交底记录填写说明.docx')
    await page.frameLocator('iframe').getByText('没有签字的交底视为没有交底').waitFor()
    await phone.back()

    await phone.isAt('pages/page/notice/details')
    if (system === 'android') await phone.offline()
    await phone.tap('高处作业安全操作规程（修订版）.pdf')
    if (system === 'android') {
      await phone.sees('加载失败')
      // It comes by itself.
      await phone.offline(false)
    }
    await phone.sees('1 / 2')
    const drawn = () =>
      page.getByRole('img', { name: '第1页' }).evaluate((first) => {
        const canvas = first.querySelector('canvas')
        const { data } = canvas?.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height) ?? {}
        // An empty canvas holds a single byte value, so more than 20 different ones mean that
        // something is drawn. Without a canvas the set has size 0 and the poll goes on.
        return new Set(data).size > 20
      })
    await expect.poll(drawn, { timeout: 15_000 }).toBe(true)
    // On a phone that is held sideways it fills the screen, and stays sharp.
    await phone.page.setViewportSize({ width: 780, height: 360 })
    const width = () =>
      page
        .locator('canvas')
        .first()
        .evaluate((one: HTMLCanvasElement) => one.width)
    // Twice the new width of 780, so the page must be drawn again and not just stretched.
    await expect.poll(width).toBe(1560)
    await phone.page.setViewportSize({ width: 360, height: 780 })
    await phone.back()

    await phone.tap('高处作业自查表.xlsx')
    await phone.sees('半径不小于三米，有专人看护')
    await phone.back()
    await phone.isAt('pages/page/notice/details')
  }
})
