const book = 'pages/page/im/pages/addressbook/IMaddressList'

/** An address book with a thousand friends, and one tap that sends twenty messages to nine chats. */
export default async function ({ phone, server, inTurn, figure }) {
  await fetch(`${server.url}/dev/reset`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ scenario: 'many-friends' }),
  })
  const { open } = await phone()
  const page = await open('/bench/app.html')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.desk.logInAs && window.openPage)
  await page.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  await page.waitForTimeout(4000)

  /** How long it takes until rows stand on the screen, and the page can be used. */
  const opening = (address, query, rows) =>
    page
      .evaluate(
        async ([address, query, rows]) => {
          const started = performance.now()
          void window.openPage(address, query)
          const there = () =>
            document.querySelectorAll(`[data-page="${address}"]:not(.unseen) ${rows}`).length >= 10
          return (await window.painted(there)) - started
        },
        [address, query, rows],
      )
      .finally(async () => {
        await page.waitForTimeout(1000)
        await page.goBack()
        await page.waitForTimeout(700)
      })
  const friends = () => opening(book, {}, '.chat-row')
  const plain = () => opening('pages/common/explain', { count: 1000 }, '.van-cell')
  // Their code and the friends come with the first visit.
  await friends()
  await plain()
  const found = await inTurn(7, { friends, plain })
  const name = `Address book with 1,000 friends (${found.friends.toFixed(0)} ms)`
  figure(name, found.friends / found.plain, 2, '× a page with 1,000 plain cells')

  // On a phone's line: without one, only the processor would count.
  await fetch(`${server.url}/dev/fault`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ key: 'sendMessage', as: 'late', delay: 50 }),
  })
  const sending = (count) => page.evaluate((count) => window.forwardTo(count, 20), count)
  await sending(1)
  const sent = await inTurn(5, { one: () => sending(1), nine: () => sending(9) })
  figure(`20 messages to nine chats (${sent.nine.toFixed(0)} ms)`, sent.nine / sent.one, 3, '× to one')
}
