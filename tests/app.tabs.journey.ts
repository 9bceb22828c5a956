/*
 * Opens the tabs one after another as a visitor, then as eight accounts, and at last without a
 * network. `visit` taps a tab and waits for the proof that `found` keeps under its name, so a tab
 * without content ends in a timeout.
 */
import { journey } from './journey'
import type { Phone } from './phone'

/** What shows that a tab isn't empty. */
const found: Record<string, (phone: Phone) => Promise<unknown>> = {
  社区: ({ page }) => page.getByRole('article').filter({ visible: true }).first().waitFor(),
  学习: (phone) => phone.sees(/人在学$/),
  晓问: ({ page }) => page.locator('iframe').filter({ visible: true }).first().waitFor(),
  我的: (phone) => phone.sees(/公告|退出登录|登录 \/ 注册/),
}

async function visit(phone: Phone, tabs: string) {
  for (const name of tabs.split(' ')) {
    await phone.tap(new RegExp(`${name}$`))
    await found[name]!(phone)
  }
}

journey(
  'each kind of role, and a visitor, finds something under 社区, 学习, 晓问 and 我的',
  async ({ phone }) => {
    const { page } = phone
    const terms = page.getByRole('dialog').filter({ hasText: '澜图维途社区公约与隐私说明' })
    // The terms can come up at any moment, and Playwright runs this handler whenever they stand in
    // the way of an action. A dialog that closes by itself before the tap mustn't fail the test,
    // hence the empty catch.
    await page.addLocatorHandler(terms, async () => {
      await terms
        .getByRole('button', { name: '同意', exact: true })
        .tap({ timeout: 5000 })
        .catch(() => {})
    })
    await phone.passGuide()
    await phone.tap('进入浏览模式')
    await visit(phone, '社区 学习 我的')
    for (const [account, tabs] of [
      ['00', '社区 学习 我的'],
      ['01', '社区 学习 我的'],
      ['03', '学习 我的'],
      ['04', '社区 学习 晓问 我的'],
      ['05', '社区 学习 我的'],
      ['07', '社区 学习 我的'],
      ['09', '学习 我的'],
      ['16', '社区 学习 我的'],
    ] as const) {
      // Who was before him has agreed on this phone.
      await phone.logIn(account, { terms: true })
      await visit(phone, tabs)
    }
    // Account 16 is still logged in and has just opened both tabs, so there is earlier content to
    // show.
    await phone.offline()
    for (const tab of ['社区', '学习']) {
      await visit(phone, tab)
      await phone.sees('没有网络，这里是上次的内容')
      await phone.seesNot('没有网络，这里是上次的内容')
    }
  },
  240,
)
