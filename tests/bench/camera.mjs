/** A real photo is full of detail, which is what takes an encoder its time. */
const lookAtDetail = async () => {
  // This runs inside the page, handed over by evaluate(), so it can use nothing from outside its
  // own body. 4000 × 3000 are the twelve megapixels the figures speak of.
  const canvas = new OffscreenCanvas(4000, 3000)
  const pen = canvas.getContext('2d')
  // The strides 97 and 61 scatter the small rectangles over the whole canvas instead of laying
  // them in rows: index 50 lands at x = 4850 % 4000 = 850 and y = 3050 % 3000 = 50.
  for (let index = 0; index < 60_000; index++) {
    pen.fillStyle = `hsl(${index % 360} 60% ${30 + (index % 50)}%)`
    pen.fillRect((index * 97) % 4000, (index * 61) % 3000, 40, 30)
  }
  window.desk.camera = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.95 })
}

/** Photos of twelve megapixels, one after the other, and what their watermark costs. */
export default async function ({ phone, inTurn, median, figure }) {
  const { open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  await page.evaluate(lookAtDetail)
  await page.evaluate(() => {
    const address = 'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera'
    void window.openPage(address, { orderCode: 'bench' })
  })
  const shutter = page.getByRole('button', { name: '拍照', exact: true })
  const times = []
  const pauses = []
  for (let round = 0; round < 8; round++) {
    await page.waitForFunction(() => document.querySelector('[aria-label="拍照"]:enabled'))
    await page.waitForTimeout(300)
    // The promise is kept on window because the listener has to be in place before the tap, which
    // comes from outside the page. The braces return nothing, so evaluate() doesn't wait for the
    // shot here; the later evaluate() does.
    await page.evaluate(() => {
      window.shot = new Promise((resolve) =>
        addEventListener(
          'click',
          async ({ timeStamp }) => {
            let last = performance.now()
            let pause = 0
            // The two ports keep sending each other an empty message, so the page has a task to
            // run at nearly every moment. A gap between two of them is time in which the main
            // thread was busy with something else.
            const { port1, port2 } = new MessageChannel()
            port1.onmessage = () => {
              const now = performance.now()
              pause = Math.max(pause, now - last)
              last = now
              port2.postMessage(0)
            }
            port2.postMessage(0)
            await new Promise(requestAnimationFrame) // now the shutter knows that it was pressed
            const next = await window.painted(() => document.querySelector('[aria-label="拍照"]:enabled'))
            // Without this the messages would go round for ever and weigh on the following rounds.
            port1.close()
            resolve([next - timeStamp, pause])
          },
          { capture: true, once: true },
        ),
      )
    })
    await shutter.tap()
    const [time, pause] = await page.evaluate(() => window.shot)
    if (!round) continue // the first one only warms up
    times.push(time)
    pauses.push(pause)
  }
  // The slow-down doesn't reach workers, and one of them develops the photo: on a slow phone it takes longer.
  figure(
    'Shutter to the next possible photo of 12 megapixels, developed at full speed',
    median(times),
    400,
    'ms',
  )
  figure('Longest pause while a photo is taken', median(pauses), 50, 'ms')
  await page.close()

  const parts = await open('/bench/parts.html?phone=bench')
  await parts.waitForFunction(() => window.parts)
  await parts.evaluate(lookAtDetail)
  const develop = (marked) => parts.evaluate((marked) => window.parts.develop(marked), marked)
  const write = () => parts.evaluate(() => window.parts.write())
  const ways = { plain: () => develop(false), marked: () => develop(true), written: write }
  // The ways are divided by each other below, so the speed of the machine mostly cancels out: 260
  // ms marked and 200 ms plain make 1.3.
  const { plain, marked, written } = await inTurn(9, ways)
  figure(`Photo with its watermark (${marked.toFixed(0)} ms)`, marked / plain, 1.3, '× one without')
  figure(
    `Text burnt into a photo (${written.toFixed(0)} ms)`,
    written / marked,
    2,
    '× one with its watermark',
  )
}
