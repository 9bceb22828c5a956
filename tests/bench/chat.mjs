/**
 * Measures a chat in three parts that build on each other. First it is opened without network,
 * next to a page of plain cells as the yardstick; then older messages are loaded, once from the
 * newest and once from a message far back, and text is typed into the long list. Last, two
 * accounts write to each other on phones of their own. The first part needs its warm-up visits
 * while the network is still there, and the server is set back between the long chat and the
 * exchange, after the first context is closed.
 */
const address = 'pages/page/im/pages/chat/index'
const top = '.page:not(.unseen)'

/** A chat on the road: how soon it shows, how it bears thousands of messages, how soon the other has a new one. */
export default async function ({ phone, server, inTurn, median, figure }) {
  // Called without a scenario, the body is an empty object, since JSON.stringify leaves out what
  // is undefined.
  const reset = (scenario) =>
    fetch(`${server.url}/dev/reset`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ scenario }),
    })
  // Takes the last two digits of the account: '01' logs in as 13900000001.
  async function logIn(who) {
    const { context, open } = await phone()
    const page = await open('/bench/app.html')
    await page.getByText('同意', { exact: true }).tap()
    await page.waitForFunction(() => window.desk.logInAs && window.openPage)
    await page.evaluate((who) => window.desk.logInAs(`139000000${who}`, '246810'), who)
    await page.waitForTimeout(4000)
    return { page, context }
  }
  /** Opens a page and answers how long it took until so many rows were on the screen. */
  const show = (page, address, query, rows) =>
    page.evaluate(
      async ([address, query, rows, top]) => {
        // The clock is read within the page, so the way from the test to the browser isn't
        // counted.
        const started = performance.now()
        void window.openPage(address, query)
        const there = () => document.querySelectorAll(`${top}[data-page="${address}"] ${rows}`).length >= 20
        return (await window.painted(there)) - started
      },
      [address, query, rows, top],
    )

  await reset('long-chat')
  const { page, context } = await logIn('01')
  // The message put aside gives both the chat and the place in it to jump to later. If none begins
  // with this text, find() answers undefined and the benchmark stops here.
  const { conversationId: sessionId, messageId } = await page.evaluate(async () =>
    (await window.aside()).find(({ messageBody }) => messageBody.startsWith('春季验收资料')),
  )
  const message = '[data-message]'
  // Each entry holds what show() takes after the page: address, query and the selector of a row.
  const ways = {
    chat: [address, { sessionId }, message],
    cells: ['pages/common/explain', { count: 20 }, '.van-cell'],
  }
  // Their code and the messages come with the first visit.
  for (const way of Object.values(ways)) {
    await show(page, ...way)
    await page.waitForTimeout(1500)
    await page.goBack()
    await page.waitForTimeout(600)
  }
  // Only after the warm-up, which still had to load the code and messages.
  await context.setOffline(true)
  const found = await inTurn(
    9,
    Object.fromEntries(
      Object.entries(ways).map(([name, way]) => [
        name,
        async () => {
          const time = await show(page, ...way)
          await page.goBack()
          await page.waitForTimeout(500)
          return time
        },
      ]),
    ),
  )
  await context.setOffline(false)
  figure(
    `From the tap to 20 messages, without network (${found.chat.toFixed(0)} ms)`,
    found.chat / found.cells,
    2,
    '× a page with 20 cells',
  )

  /** Goes to the oldest that is drawn; answers how long it took until older ones stood above it. */
  const older = () =>
    page.evaluate(async (top) => {
      const list = document.querySelector(`${top} .message-list .scroller`)
      const first = () => list.querySelector('[data-message]')?.dataset.message
      const before = first()
      const started = performance.now()
      // Positions are negative in this list, with the newest message at 0. The browser stops at
      // the end: with a height of 5000 in a window of 800 it arrives at -4200.
      list.scrollTop = -list.scrollHeight
      // Older messages are there once another one is the first in the document. The 400 ms that
      // follow come after the time is taken, so they aren't part of it.
      const time = (await window.painted(() => first() !== before)) - started
      await new Promise((resolve) => setTimeout(resolve, 400))
      return time
    }, top)
  const rounds = async () => {
    const times = []
    // One after the other, as each round starts from the list that the one before has made longer.
    for (let round = 0; round < 7; round++) times.push(await older())
    return median(times)
  }
  await page.waitForTimeout(3000)
  await show(page, address, { sessionId }, message)
  await page.waitForTimeout(1500)
  const few = await rounds()
  await page.goBack()
  await page.waitForTimeout(600)
  // The same chat, now with messageId, so that it opens at the old message.
  await show(page, address, { sessionId, messageId }, message)
  await page.getByText('春季验收资料').last().waitFor()
  await page.waitForTimeout(2500)
  const many = await rounds()
  figure(`The next 50 with 2,000 loaded (${many.toFixed(0)} ms)`, many / few, 2, '× with 50')

  await page.getByLabel('消息', { exact: true }).last().tap()
  await page.evaluate(() => {
    // The 0 keeps Math.max from answering -Infinity when there was no long task. The browser
    // reports tasks only from 50 ms on, so shorter pauses count as 0.
    window.pauses = [0]
    new PerformanceObserver((list) =>
      list.getEntries().forEach(({ duration }) => window.pauses.push(duration)),
    ).observe({ entryTypes: ['longtask'] })
  })
  for (const sign of '今天下午三点到现场，请提前联系物业开门') {
    await page.keyboard.insertText(sign)
    await page.waitForTimeout(80)
  }
  figure('Longest pause while typing then', await page.evaluate(() => Math.max(...window.pauses)), 50, 'ms')
  await context.close()
  await reset()

  const chat = async (who, other) => {
    const { page } = await logIn(who)
    await page.evaluate(
      ([address, sessionId]) => void window.openPage(address, { sessionId }),
      [address, `im${who}|1|im${other}`],
    )
    await page.getByLabel('消息', { exact: true }).waitFor()
    return page
  }
  // Each side names the chat from its own end: im01|1|im00 for the sender, im00|1|im01 for the
  // reader.
  const [sender, reader] = [await chat('01', '00'), await chat('00', '01')]
  // Keyed by text, which is why each round below sends a different one.
  await reader.evaluate(() =>
    window.listen('onReceiveMessages', ([{ text }]) => ((window.arrived ??= {})[text] = Date.now())),
  )
  const times = []
  for (let round = 0; round < 12; round++) {
    const text = `第${round}条`
    await sender.getByLabel('消息', { exact: true }).fill(text)
    const sent = await sender.getByRole('button', { name: '发送' }).evaluate((button) => {
      // Date.now() rather than performance.now(), whose zero differs from page to page; this time
      // is compared with one taken in the reader's page.
      const time = Date.now()
      button.click()
      return time
    })
    await reader.waitForFunction((text) => window.arrived?.[text], text)
    const arrived = await reader.evaluate((text) => window.arrived[text], text)
    // The first round is left out, so the median is that of eleven.
    if (round) times.push(arrived - sent)
    await sender.waitForTimeout(300)
  }
  figure("From one phone's message to the event on the other", median(times), 100, 'ms')
}
