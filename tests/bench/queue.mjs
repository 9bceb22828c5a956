/**
 * Photos that wait for a weak network must not be felt: a phone with fifty of them against one with none, both
 * on the same line.
 */
export default async function ({ phone, inTurn, median, figure }) {
  const camera = 'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera'
  const notices = 'pages/page/notice/lists'

  // Each account gets a phone of its own, so one can have a full queue while the other has none.
  async function start(account) {
    const { context, open } = await phone()
    const page = await open('/bench/app.html?phone=bench')
    await page.getByText('同意', { exact: true }).tap()
    await page.waitForFunction(() => window.openPage && window.desk.logInAs)
    await page.evaluate((account) => window.desk.logInAs(account, '246810'), account)
    const devtools = await context.newCDPSession(page)
    // Kilobytes a second and milliseconds of delay. A negative rate lifts the limit, which is how
    // `strong` uses -1.
    const line = (kilobytes, latency) =>
      devtools.send('Network.emulateNetworkConditions', {
        offline: false,
        latency,
        downloadThroughput: kilobytes * 1024,
        uploadThroughput: kilobytes * 1024,
      })
    return { page, weak: () => line(100, 300), strong: () => line(-1, 0) }
  }

  /** Takes so many photos. The camera closes behind them, since its picture costs the other phone. */
  async function shoot({ page }, count = 4) {
    const times = await page.evaluate(
      async ([camera, count]) => {
        void window.openPage(camera, { orderCode: 'bench' })
        // Finds the shutter only while it is enabled, so waiting for it means waiting until the
        // camera can take the next photo.
        const shutter = () => document.querySelector('[aria-label="拍照"]:enabled')
        const times = []
        while (times.length < count) {
          await window.painted(shutter)
          await new Promise((resolve) => setTimeout(resolve, 300))
          const started = performance.now()
          shutter().click()
          await new Promise(requestAnimationFrame) // now it knows that it was pressed
          times.push((await window.painted(shutter)) - started)
        }
        document.querySelector(`[data-page="${camera}"] [aria-label="关闭"]`).click()
        // Waits until the camera is really gone, since its live picture would still cost time in
        // the next measurement.
        await window.painted(() => !document.querySelector(`[data-page="${camera}"]`))
        return times
      },
      [camera, count],
    )
    return median(times.slice(1)) // the first one only warms up
  }
  // Times the list of notices, which has nothing to do with photos, until its first row is
  // painted.
  async function openPage({ page }) {
    const time = await page.evaluate(async (address) => {
      const started = performance.now()
      void window.openPage(address)
      const row = () => document.querySelector(`[data-page="${address}"]:not(.unseen) .list-part button`)
      return (await window.painted(row)) - started
    }, notices)
    await page.goBack()
    await page.waitForTimeout(400)
    return time
  }

  const [full, none] = [await start('13900000001'), await start('13900000003')]
  // Without a network the fifty photos have to stay on the phone. The line is made weak before the
  // network returns, or the queue would start to empty at full speed.
  await full.page.evaluate(() => (window.desk.network = 'none'))
  await shoot(full, 50)
  await full.weak()
  await full.page.evaluate(() => (window.desk.network = 'good'))

  await none.weak()
  let [taken, arrived] = [0, 0]
  // `test` answers true or false, which adds 1 or 0, so this counts the photos that have reached
  // the server.
  none.page.on('requestfinished', (request) => (arrived += /sop-feedback.save/.test(request.url())))

  const { pageFull, pageNone, photoFull, photoNone } = await inTurn(5, {
    pageFull: () => openPage(full),
    pageNone: () => openPage(none),
    photoFull: () => shoot(full),
    async photoNone() {
      const time = await shoot(none)
      // Has to match the default count of `shoot`. If it were more, the loop below would wait
      // forever; if less, photos could be left in the queue.
      taken += 4
      // They go before the next round.
      await none.strong()
      // The strong line empties the queue quickly, and this phone starts the next round with none
      // again. The other one keeps its photos and gains four more whenever it is measured.
      while (arrived < taken) await none.page.waitForTimeout(100)
      await none.weak()
      return time
    },
  })
  const words = '× with none'
  // 240 ms against 200 ms would give 1.2. Both phones have the same weak line, so what is left is
  // the cost of the queue.
  figure(`Opening a page with 50 photos queued (${pageFull.toFixed(0)} ms)`, pageFull / pageNone, 1.2, words)
  figure(`Taking a photo with 50 queued (${photoFull.toFixed(0)} ms)`, photoFull / photoNone, 1.2, words)
}
