/*
 * Follows page addresses through taps, a reload, the back key and a restart, and checks that a
 * list returns to its scroll position and where the user lands after withdrawing consent. The
 * steps build one history, so each back depends on the pages opened before it.
 */
import { expect } from 'vitest'
import { journey } from './journey'

journey(
  'pages keep their place below others, through a reload, and under the back key',
  async ({ phone }) => {
    await phone.logIn('01')
    const list = 'pages/page/notice/lists'
    const scroller = phone.page.locator(`[data-page="${list}"] .scroller`)
    const scrolled = () => scroller.evaluate((element) => element.scrollTop)

    // On a slow line the title and the way back are there before the page's code.
    let arrive = () => {}
    const arrived = new Promise<void>((resolve) => (arrive = resolve))
    // The page's code is held until arrive(), so the header must show without it.
    await phone.page.route(/NoticeList.*js/, async (route) => (await arrived, route.continue()))
    await phone.tap('我的')
    await phone.tap('公告')
    await phone.isAt(list)
    const header = phone.page.locator(`[data-page="${list}"] > header`)
    await header.getByText('公告列表').waitFor()
    await header.getByRole('button', { name: '返回' }).waitFor()
    arrive()
    // The screen is 780 high, so scrolling to 400 needs at least 1180; a shorter list would clamp
    // it.
    await expect.poll(() => scroller.evaluate((element) => element.scrollHeight > 1400)).toBe(true)
    await scroller.evaluate((element) => element.scrollTo(0, 400))
    await scroller.getByRole('button').nth(9).tap()
    await phone.isAt('pages/page/notice/details')

    await phone.reload()
    await phone.isAt('pages/page/notice/details')
    await phone.back()
    await phone.isAt(list)
    await expect.poll(scrolled).toBe(400)

    await phone.back()
    await phone.isAt('pages/page/personal/personalCenter/index')
    // Back on the tab's first page leaves the app; opening it returns here, while a restart begins
    // at the workspace.
    await phone.back()
    await phone.tap('打开维途')
    await phone.isAt('pages/page/personal/personalCenter/index')

    await phone.start()
    await phone.isAt('pages/page/workspace/engineer/index')
  },
)

journey(
  'whoever takes his consent back from a page deep in a tab goes on as a visitor',
  async ({ phone }) => {
    await phone.logIn('01')
    await phone.tap('我的')
    await phone.tap(/系统设置/)
    await phone.tap('关于我们')
    await phone.tap('撤回隐私政策授权')
    await phone.tap('确认撤回')
    await phone.isAt('pages/page/workspace/engineer/index')
    await phone.tap('学习')
    await phone.isAt('pages/page/ecologicalCommunity/courseListNew')
  },
)
