/** A camera that sees at once what is held before it: a label, or nothing to read. */
const bringCamera = () => {
  // The canvas stands in for the sensor: what is painted on it becomes the video that a page gets
  // from getUserMedia.
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: 1920, height: 1440 })
  const pen = canvas.getContext('2d')
  // A canvas without a given size is 300 pixels wide. That width stands for nothing held up, since
  // `draw` copies just what is wider.
  let shown = document.createElement('canvas')
  const draw = () => {
    pen.fillRect(0, 0, 1920, 1440)
    if (shown.width > 300) pen.drawImage(shown, 0, 0, 1920, 1440)
  }
  // Repaints even when nothing changed, because a captured canvas yields a new frame only after it
  // was painted.
  setInterval(draw, 60)
  navigator.mediaDevices.getUserMedia = async () => canvas.captureStream(20)
  window.desk.camera = 'browser'
  window.holdUp = async (label) => {
    const next = new Image()
    if (label) {
      next.src = `/dev/boxed/${label}`
      // The label is decoded before it is shown, so that loading it does not count in the measured
      // time.
      await next.decode()
    }
    shown = Object.assign(document.createElement('canvas'), { width: label ? 1920 : 300, height: 1440 })
    if (label) shown.getContext('2d').drawImage(next, 0, 0, 1920, 1440)
    draw()
    // This is the page's own clock, on which the start times of its requests are noted too, so the
    // two can be subtracted.
    return performance.now()
  }
}

/** Long lists of quantities stay quick under the finger, and a code is registered as soon as it is seen. */
export default async function ({ phone, server, median, figure }) {
  const turn = async (name, how = {}) => {
    const body = JSON.stringify(how)
    const headers = { 'content-type': 'application/json' }
    return (await fetch(`${server.url}/dev/${name}`, { method: 'POST', headers, body })).json()
  }
  const { orderCode } = await turn('order', { site: '澄湖湿地测速站', businessCategoryCode: 10 })
  await turn('step', { step: 'askQuantities', record: orderCode, count: 300 })

  const { open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  // Only the first 250 requests are noted else.
  await page.evaluate(() => performance.setResourceTimingBufferSize(5000))
  await page.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  const folder = 'pages/page/suborder'

  await page.evaluate(
    ([folder, orderCode]) => {
      void window.openPage(`${folder}/list/serviceWorkfeedback1`, { orderCode })
    },
    [folder, orderCode],
  )
  await page.getByText('横屏输入', { exact: true }).tap()
  const fields = page.getByLabel(/实际数量$/)
  // The 251st field shows that the list is there nearly to its end before typing begins.
  await fields.nth(250).waitFor()
  await page.waitForTimeout(1000)
  const pauses = []
  for (let round = 0; round < 9; round++) {
    await fields.nth(round * 3).tap()
    await page.evaluate(() => {
      // A channel posts to itself without rest. A message has to wait while the main thread is
      // busy, so the longest gap between two is the longest time for which the page could not
      // answer a key.
      let last = performance.now()
      window.longest = 0
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => {
        const now = performance.now()
        window.longest = Math.max(window.longest, now - last)
        last = now
        if (window.longest >= 0) port2.postMessage(0)
      }
      port2.postMessage(0)
      window.rest = () => port1.close()
    })
    await page.keyboard.type('128.75', { delay: 90 })
    pauses.push(
      await page.evaluate(() => {
        // Closes the channel, or this loop would run on beside that of the next round.
        window.rest()
        return window.longest
      }),
    )
  }
  figure('Longest pause while typing into 300 quantities sideways', median(pauses), 50, 'ms')
  await page.evaluate(() => window.closePage())

  // The camera has to be replaced before the scanning page opens and asks for one.
  await page.evaluate(bringCamera)
  await page.evaluate(
    ([folder, orderCode]) => {
      const query = { orderCode, businessCategoryCode: 10 }
      void window.openPage(`${folder}/serviceManagement/scanCodeGoods`, query)
    },
    [folder, orderCode],
  )
  const times = []
  for (let number = 1; number <= 5; number++) {
    await page.evaluate(() => window.holdUp(''))
    // It looks for the next code once the last one could be read.
    await page.locator('.aim').waitFor()
    // A new code per round, from LT2611037 to LT2611185, so that none repeats an earlier one.
    const since = await page.evaluate((label) => window.holdUp(label), `LT261${1000 + number * 37}`)
    // Polls the page's list of requests. Those for earlier codes began before `since` and are
    // passed over.
    const asked = await page.waitForFunction(
      (since) =>
        performance
          .getEntriesByType('resource')
          .find(({ name, startTime }) => name.includes('product-serialnum') && startTime > since)?.startTime,
      since,
    )
    times.push((await asked.jsonValue()) - since)
  }
  // The first one also fetches the reader.
  figure('From a code in the picture to the request', median(times.slice(1)), 500, 'ms')
}
