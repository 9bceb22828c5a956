/** A hundred conversations on the phone, and what a night without network does to them. */
export default async function ({ phone, server, inTurn, median, figure }) {
  // Tells the server's /dev/ addresses what to do and answers their JSON; without a second
  // argument an empty object is sent.
  const turn = async (name, how = {}) => {
    const response = await fetch(`${server.url}/dev/${name}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(how),
    })
    return response.json()
  }
  const account = '13900000001'
  const list = 'pages/page/im/pages/conversation/index'
  const cells = 'pages/common/explain'

  await turn('reset', { scenario: 'many-chats' })
  const { open } = await phone()
  let page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate((account) => window.desk.logInAs(account, '246810'), account)
  // The first hundred come with the login, and go to the phone.
  await page.waitForTimeout(8000)
  await page.close()

  // Between the two pages: the first has stored the conversations, the second starts when there is
  // no network to fetch them from.
  await turn('network', { account, off: true })
  page = await open('/bench/app.html?phone=bench')
  await page.waitForFunction(() => window.openPage)
  await page.waitForTimeout(6000)
  // The count serves twice, as the query of the page and as the number of rows that must stand
  // there before the time is taken.
  const opening = (address, selector, count) =>
    page
      .evaluate(
        async ([address, selector, count]) => {
          const started = performance.now()
          void window.openPage(address, { count })
          const rows = () =>
            document.querySelectorAll(`[data-page="${address}"]:not(.unseen) ${selector}`).length >= count
          return (await window.painted(rows)) - started
        },
        [address, selector, count],
      )
      .finally(async () => {
        await page.waitForTimeout(500)
        await page.goBack()
        await page.waitForTimeout(500)
      })
  const { plain, chats } = await inTurn(9, {
    plain: () => opening(cells, '.van-cell', 100),
    chats: () => opening(list, '.swipe-row', 100),
  })
  const name = `100 conversations without network (${chats.toFixed(0)} ms)`
  figure(name, chats / plain, 2, '× a page with 100 plain cells')

  const pauses = []
  let asked = 0
  for (let round = 0; round < 5; round++) {
    // The order matters: the list is opened while the account is cut off, the messages pile up on
    // the server, and only then does the network return, with the frames already being counted.
    await turn('network', { account, off: true })
    await page.evaluate((address) => void window.openPage(address), list)
    await page.waitForTimeout(1000)
    await turn('night', { to: 'im01', chats: 40, messages: 2000 })
    // Taken before the network returns, to tell this round's requests in the log from those of
    // earlier rounds.
    const since = Date.now()
    await page.evaluate(() => {
      let last = performance.now()
      window.longest = 0
      const count = (time) => {
        // Measures the gap between two frames: at 16, 33 and 233 ms the longest is 200. A main
        // thread that is busy draws no frame, so its work shows up here.
        window.longest = Math.max(window.longest, time - last)
        last = time
        window.counting = requestAnimationFrame(count)
      }
      window.counting = requestAnimationFrame(count)
    })
    await turn('network', { account, off: false })
    await page.waitForFunction(
      (address) =>
        [...document.querySelectorAll(`[data-page="${address}"]:not(.unseen) .swipe-row`)].some((row) =>
          row.textContent.includes('第 2000 条'),
        ),
      list,
    )
    // What the list still does after the last message has appeared belongs to the pause as well.
    await page.waitForTimeout(4000)
    pauses.push(
      await page.evaluate(() => {
        // window.counting holds the id of the newest request, so cancelling that one ends the
        // loop; left running, it would go on into the next round.
        cancelAnimationFrame(window.counting)
        return window.longest
      }),
    )
    const log = await turn('log')
    // The worst round counts, not the sum: 2, 4 and 3 fetches make 4.
    asked = Math.max(
      asked,
      log.filter(({ time, names }) => time >= since && names.includes('getConversationList')).length,
    )
    await page.goBack()
    await page.waitForTimeout(500)
  }
  figure('The list is fetched for 2,000 missed messages', asked, 5, 'times')
  const pause = median(pauses)
  figure(`Longest pause meanwhile (${pause.toFixed(0)} ms)`, pause / chats, 1.5, '× the first drawing')
  await turn('reset')
}
