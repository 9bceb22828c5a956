/*
 * Logs in as three accounts in turn, reads the names of the entries off the personal page, and
 * taps each to see that it opens a page that is built and that the back key returns.
 */
import { expect } from 'vitest'
import { journey } from './journey'

const centre = 'pages/page/personal/personalCenter/index'

/** An administrator, somebody who works alone, somebody of the business centre. */
for (const who of ['00', '05', '07'])
  journey(`each entry that ${who} finds under 我的 leads to its page`, async ({ phone }) => {
    await phone.logIn(who)
    await phone.tap('我的')
    await phone.isAt(centre)
    await phone.sees('系统设置')
    const buttons = phone.page.locator('.centre :is(li, nav) > button')
    const names = (await buttons.allInnerTexts()).map((text) => text.split('\n')[0]!.trim())
    // Keeps names of two or more Han characters only, so one with a digit or Latin letter is not
    // walked.
    const entries = names.filter((name) => /^\p{Script=Han}{2,}$/u.test(name) && name !== '切换角色')
    expect(entries.length).toBeGreaterThan(9)
    for (const name of entries) {
      await phone.tap(name)
      await expect.poll(() => phone.address(), { timeout: 30_000 }).not.toSatisfy(stays)
      expect(await phone.page.getByText('这个页面还没有建好').filter({ visible: true }).count(), name).toBe(0)
      await phone.back()
      await phone.isAt(centre)
    }
  })

const stays = (address: string | null) => !address || address === centre
