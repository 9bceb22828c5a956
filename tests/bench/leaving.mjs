/** However long an order lasts and however much was photographed, who was there and what was written show at once. */
export default async function ({ phone, server, inTurn, figure }) {
  const turn = async (name, how = {}) => {
    const body = JSON.stringify(how)
    const headers = { 'content-type': 'application/json' }
    return (await fetch(`${server.url}/dev/${name}`, { method: 'POST', headers, body })).json()
  }
  // The scenario has to be laid out before `visits` is asked, whose answer names the orders and
  // logs to open and the count of sign-ins.
  const found = await turn('reset', { scenario: 'many-visits' }).then(() => turn('visits'))

  const { open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000001', '246810'))

  /** From the tap to what `selector` finds. */
  const show = async (address, query, selector) => {
    // The clock runs inside the page, so the way between the test and the browser is not counted.
    // `openPage` is not awaited: what counts is when the content is painted, not when the call is
    // done.
    const time = await page.evaluate(
      async ([address, query, selector]) => {
        const started = performance.now()
        void window.openPage(address, query)
        const shown = `[data-page="${address}"]:not(.unseen) ${selector}`
        return (await window.painted(() => document.querySelector(shown))) - started
      },
      [address, query, selector],
    )
    // Leaves the page again, so that the next run opens it anew from the same place instead of
    // above the last one.
    await page.goBack()
    await page.waitForTimeout(400)
    return time
  }

  const statistics = 'pages/page/suborder/serviceManagement/signStatistics'
  const visits = await inTurn(9, {
    few: () => show(statistics, { orderCode: found.few }, '.visit'),
    many: () => show(statistics, { orderCode: found.many }, '.visit'),
  })
  const count = `${found.count} sign-ins (${visits.many.toFixed(0)} ms)`
  // A ratio of two times from the same phone: 150 ms against 120 ms gives 1.25, however fast the
  // machine is.
  figure(`Statistics with ${count}`, visits.many / visits.few, 1.5, '× those with 20')

  const log = 'pages/page/suborder/list/journalDetailNew'
  const logs = await inTurn(9, {
    // Waits for one item of the log, not for its pictures, since the text has to show without
    // them.
    five: () => show(log, { id: found.five }, '[data-item="1"]'),
    hundred: () => show(log, { id: found.hundred }, '[data-item="1"]'),
  })
  const hundred = `A log with 100 pictures to its text (${logs.hundred.toFixed(0)} ms)`
  figure(hundred, logs.hundred / logs.five, 1.5, '× one with 5')
  await turn('reset')
}
