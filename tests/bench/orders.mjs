/** A list of more than 1,200 orders must feel like one of twenty: its next page, its memory, its scrolling. */
export default async function ({ phone, server, inTurn, median, figure }) {
  const reset = (scenario) =>
    fetch(`${server.url}/dev/reset`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ scenario }),
    })
  // Changed further down for the provider's list. `openList` and `next` read it anew at each call,
  // so they follow.
  let address = 'pages/page/suborder/list/newIndex'
  const { context, open } = await phone()
  await reset('many-orders')

  const few = await open('/bench/app.html?phone=bench')
  await few.getByText('同意', { exact: true }).tap()
  await few.waitForFunction(() => window.openPage && window.desk.logInAs)
  await few.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  // A second page in the same context. It does not log in itself, but relies on the login that the
  // first page has just done.
  const many = await open('/bench/app.html?phone=bench')
  await many.waitForFunction(() => window.openPage)

  /** Opens the list anew with its first ten rows. */
  async function openList(page) {
    await page.bringToFront()
    await page.evaluate((address) => {
      void window.openPage(address)
      return window.painted(() => document.querySelector(`[data-page="${address}"]:not(.unseen) .order`))
    }, address)
  }
  /** Goes to the end so many times; answers how long the last page took until its rows were on the screen. */
  const next = (page, count = 1) =>
    page.evaluate(
      async ([address, count]) => {
        // `before` is the count of parts and so also the index of the part to come: with 2 parts
        // there, it waits until parts()[2] has an order in it.
        const parts = () => document.querySelectorAll(`[data-page="${address}"] .list-part`)
        let time
        for (let round = 0; round < count; round++) {
          const before = parts().length
          const started = performance.now()
          document.querySelector(`[data-page="${address}"] .foot`).scrollIntoView()
          time = (await window.painted(() => parts()[before]?.querySelector('.order'))) - started
          await new Promise((resolve) => setTimeout(resolve, 100))
        }
        return time
      },
      [address, count],
    )
  const devtools = await context.newCDPSession(many)
  const heap = async () => {
    // Garbage is collected first, so that the heap shows what the list really holds on to.
    await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1024 / 1024
  }

  // Ten rows and one more page make 20, where the heap is first read. Another 98 pages of ten lead
  // to row 1,000, so the growth is that of 980 rows.
  await openList(many)
  await next(many)
  const before = await heap()
  await next(many, 98)
  const grown = (await heap()) - before

  async function compareNext(orders) {
    const { after20, after1000 } = await inTurn(11, {
      async after20() {
        await openList(few)
        // This page only leads to row 20 and is not timed; the one after it is.
        await next(few)
        const time = await next(few)
        await few.goBack()
        await few.waitForTimeout(400)
        return time
      },
      async after1000() {
        await many.bringToFront() // a window behind another one hardly paints
        // The long list stays open between rounds, so a round starts one page farther down than
        // the last.
        return next(many)
      },
    })
    const name = `Next page of ${orders} after row 1,000 (${after1000.toFixed(0)} ms)`
    figure(name, after1000 / after20, 1.5, '× after row 20')
  }
  await compareNext('work orders')
  figure('Growth of the heap by 1,000 work orders', grown, 30, 'MB')

  const dropped = []
  for (let round = 0; round < 7; round++) {
    await many.evaluate(() => {
      const frames = []
      window.frames = frames
      // `push` answers the new length, which is never 0, so the loop goes on until `window.frames`
      // is replaced.
      const count = (time) => frames.push(time) && window.frames === frames && requestAnimationFrame(count)
      requestAnimationFrame(count)
    })
    // A positive distance scrolls up, away from the end where the list stands. 6,000 pixels at
    // 3,000 a second take two seconds.
    await devtools.send('Input.synthesizeScrollGesture', {
      x: 180,
      y: 400,
      yDistance: 6000,
      speed: 3000,
      gestureSourceType: 'touch',
    })
    dropped.push(
      await many.evaluate(() => {
        const { frames } = window
        window.frames = undefined
        // Frames due at 60 a second. Two seconds make 120; 115 noted frames have 114 gaps between
        // them, so 6 of 120 were dropped, which is 5 %.
        const due = Math.round(((frames.at(-1) - frames[0]) * 60) / 1000)
        return (100 * (due - frames.length + 1)) / due
      }),
    )
  }
  figure('Frames dropped while work orders scroll', median(dropped), 1, '%')

  // The same for the provider, whose list shows more of each order.
  address = 'pages/page/suborder/serviceManagement/newServiceManagement'
  await few.bringToFront()
  await few.evaluate(() => window.desk.logInAs('13900000000', '246810'))
  // The other account logged in on the first page, and the reload makes this one start again with
  // it.
  await many.reload()
  await many.waitForFunction(() => window.openPage)
  await openList(many)
  await next(many, 99)
  await compareNext('service orders')
  await reset()
}
