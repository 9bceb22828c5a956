/*
 * Tests the list of notices and the page that a notice opens. The first journey scrolls to the end
 * past a page that fails, checks in the server's record which pages were asked for, and then
 * follows one unread notice through a failure, a retry and the way back. The second puts markup
 * full of scripts into a notice and checks that none of them runs, while its pictures and the
 * arrow back still work.
 */
import { expect } from 'vitest'
import { journey } from './journey'

const list = 'pages/page/notice/lists'
const details = 'pages/page/notice/details'

journey('notices are read far down the list, and the list keeps its place', async ({ phone, server }) => {
  await phone.logIn('01')
  await phone.tap('我的')
  await phone.tap('公告')
  const scroller = phone.page.locator(`[data-page="${list}"] .scroller`)
  const cells = scroller.locator('.cell')
  const down = () => scroller.evaluate((element) => element.scrollTo(0, element.scrollHeight))
  // Ten rows must be there first, so that the fault below meets a later page and not the first
  // one.
  await cells.nth(9).waitFor()

  // A page that doesn't come is asked for again, and none is skipped.
  await server.turn('fault', { key: 'noticeList', as: '500', times: 1 })
  // The list grows with each page that arrives, so every attempt scrolls to the new end before it
  // looks.
  await expect.poll(async () => (await down(), phone.find(/点此重试/).isVisible())).toBe(true)
  await phone.tap(/点此重试/)
  await expect.poll(async () => (await down(), phone.find('暂无更多').isVisible())).toBe(true)
  const asked = (await server.heard('noticeList')).map(({ data }) => Number(data.current))
  // If 1, 2, 2, 3, 4 were asked for, this leaves 2, 3, 4, which must equal each index plus 2. A
  // gap or a wrong order would show.
  const pages = [...new Set(asked.filter((page) => page > 1))]
  expect(pages).toEqual(pages.map((_, index) => index + 2))
  // In that example four requests lie above page 1 for three pages: the one extra is the retry.
  // Page 1 is left out of the count.
  expect(asked.filter((page) => page > 1)).toHaveLength(pages.length + 1)

  await scroller.evaluate((element) => element.scrollTo(0, 1200))
  const place = () => scroller.evaluate((element) => element.scrollTop)
  // The place is read back because the browser may not stop at exactly 1200.
  const before = await place()
  const unread = scroller.locator('.unread-row')
  // The first unread row that begins more than 200 pixels down, so a tap needn't scroll and shift
  // the place. If there were none, the index -1 would take the last row.
  const notice = unread.nth(
    await unread.evaluateAll((all) => all.findIndex((one) => one.getBoundingClientRect().top > 200)),
  )
  // Kept as text, because a notice that is read leaves the unread rows and the same index then
  // points at another.
  const theme = await notice.locator('strong').innerText()

  // Only what was shown counts as read.
  await server.turn('fault', { key: 'noticeDetail', as: '500', times: 1 })
  await notice.tap()
  await phone.sees('加载失败')
  expect(await server.heard('noticeRead')).toHaveLength(0)
  await phone.tap('重试')
  await phone.page.locator(`[data-page="${details}"] h2`, { hasText: theme }).waitFor()
  await expect.poll(async () => (await server.heard('noticeRead')).length).toBe(1)

  await phone.back()
  await phone.isAt(list)
  expect(await place()).toBe(before)
  await expect.poll(() => scroller.locator('.cell:not(.unread-row)', { hasText: theme }).count()).toBe(1)

  await phone.tap('全部已读')
  await expect.poll(() => unread.count()).toBe(0)
  expect(await place()).toBe(0)
})

journey('a notice shows its pictures and can do no harm', async ({ phone }) => {
  await phone.logIn('01')
  // Encoded like this the picture has no spaces or quotes, so it can also stand in the `SRC`
  // without quotes below.
  const picture = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"/>')}`
  await phone.page.route(/\/workspace\/notice\?/, (route) =>
    route.fulfill({
      json: {
        status: 0,
        data: {
          theme: '外来公告',
          publishTime: 1767225600000,
          readNum: 1,
          content: `<script>document.title = 'taken'</script>
            <style>* { display: none !important }</style>
            <div onclick="document.title = 'taken'" style="position: fixed; inset: -800px 0 auto; height: 810px"></div>
            <p onclick="document.title = 'taken'">正文</p>
            <IMG SRC=${picture} onload="document.title = 'taken'"><img src='${picture}#2'>
            <a href="javascript:document.title = 'taken'">链接</a>`,
        },
      },
    }),
  )
  await phone.tap('我的')
  await phone.tap('公告')
  await phone.page.locator('.cell').first().tap()
  // This tap would find nothing if the notice's own style were applied, since that hides
  // everything.
  await phone.tap('正文')
  await phone.tap('链接')
  // The script, the handlers and the link would all set the title to `taken`, so one look at it
  // covers them all.
  expect(await phone.page.title()).toBe('维途')

  await phone.page.locator('.rich-text img').last().tap()
  await phone.sees('2 / 2')
  await phone.back()
  await phone.seesNot('2 / 2')
  await phone.isAt(details)
  // What lies over its own text doesn't lie over the arrow back.
  await phone.tap('返回')
  await phone.isAt(list)
  // The browser says that it, too, would have refused.
  const refusals = phone.problems.filter((problem) => problem.includes('Content Security Policy'))
  // `splice(0)` empties the list while it is compared, so the expected refusals don't stay behind
  // as problems. Any other problem makes the two lists differ.
  expect(phone.problems.splice(0)).toEqual(refusals)
})
