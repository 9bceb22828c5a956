import { expect } from 'vitest'
import { journey } from './journey'

const WORKBENCH = 'pages/page/workspace/engineer/index'

journey(
  "every entry of a provider's workbench opens, and leads back to it",
  async ({ phone }) => {
    const { page } = phone
    await phone.logIn('00')
    await phone.isAt(WORKBENCH)
    const seen = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
    const consent = page.getByRole('dialog').getByRole('button', { name: /^同意/ })
    /** Agrees to what the entry asks first, and answers the page that it opens. */
    const opened = async () => {
      if (await consent.count()) await consent.last().tap()
      return (await phone.address()) ?? WORKBENCH
    }
    /** Taps all entries of one section. They are found again each time, since the numbers on them change. */
    async function walk(section: string, show?: () => Promise<void>) {
      await show?.()
      const entries = page.locator(section).getByRole('button')
      await entries.first().waitFor()
      for (let index = 0; index < (await entries.count()); index++) {
        await show?.()
        const name = (await entries.nth(index).innerText()).replace(/\s+/g, ' ')
        await entries.nth(index).tap()
        await expect.poll(opened, { message: `${name} opens nothing` }).not.toBe(WORKBENCH)
        await expect.poll(() => page.getByLabel('加载中').filter({ visible: true }).count()).toBe(0)
        expect([name, await seen('加载失败').count()]).toEqual([name, 0])
        // The back key doesn't leave the camera.
        const close = page.getByRole('button', { name: '关闭', exact: true }).filter({ visible: true })
        if (await close.count()) await close.last().tap()
        else await phone.back()
        await phone.isAt(WORKBENCH)
      }
    }
    await walk('main .tiles')
    const groups = page.locator('main').getByRole('tab')
    for (const group of await groups.all()) await walk('main .entries', () => group.tap())
  },
  240,
)
