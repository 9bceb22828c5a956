/**
 * Measures the watermark camera in two ways: how long the library takes to its first cards with 20
 * and with 300 templates, and how long the page is blocked while a finger drags a line or a
 * slider. Two accounts on one phone supply the two sizes, each in a window that stays open with
 * its camera running. The window with many templates is closed before the dragging, which goes on
 * in the other one.
 */
const CAMERA = 'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera'

/** The library of watermarks, however many it has, and changes that follow a finger over the live picture. */
export default async function ({ phone, server, inTurn, median, figure }) {
  await fetch(`${server.url}/dev/reset`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ scenario: 'many-templates' }),
  })
  const { open } = await phone()
  // The enabled shutter button is the sign that the camera is ready; before that a measure would
  // include its start.
  async function cameraOf(account) {
    const page = await open(`/bench/app.html?phone=${account}`)
    await page.getByText('同意', { exact: true }).tap()
    await page.waitForFunction(() => window.openPage && window.desk.logInAs)
    await page.evaluate((account) => window.desk.logInAs(account, '246810'), account)
    await page.evaluate((address) => void window.openPage(address), CAMERA)
    await page.waitForFunction(() => document.querySelector('[aria-label="拍照"]:enabled'))
    return page
  }
  const [few, many] = [await cameraOf('13900000000'), await cameraOf('13900000002')]

  /** From the tap to the first cards. */
  async function library(page) {
    // Two windows are open and the rear one hardly paints, so its wait for the first card would
    // say little.
    await page.bringToFront()
    const time = await page.evaluate(async () => {
      const began = performance.now()
      ;[...document.querySelectorAll('footer button')].at(-1).click()
      return (await window.painted(() => document.querySelector('.template-card'))) - began
    })
    // Back to the camera, so that no card is left for the next round to find at once.
    await page.getByRole('button', { name: '返回', exact: true }).tap()
    await page.waitForTimeout(400)
    return time
  }
  const times = await inTurn(9, { few: () => library(few), many: () => library(many) })
  figure(
    `300 templates to their first cards (${times.many.toFixed(0)} ms)`,
    times.many / times.few,
    1.5,
    '× those of 20',
  )
  // Its live picture would otherwise go on taking computing time from the window measured next.
  await many.close()

  await few.bringToFront()
  await few.getByRole('button', { name: '水印', exact: true }).tap()
  const row = few.locator('.clear-panel li .grip').first()
  await row.waitFor()
  await few.waitForTimeout(800)

  /** The longest time in which nothing else could run, while the finger moves. */
  async function pause(handle, by) {
    await handle.scrollIntoViewIfNeeded()
    const { x, y, width, height } = await handle.boundingBox()
    const from = [x + width / 2, y + height / 2]
    await few.mouse.move(...from)
    // The finger is down and has rested for 100 ms before the measuring begins, so the work of the
    // press itself isn't counted.
    await few.mouse.down()
    await few.waitForTimeout(100)
    await few.evaluate(() => {
      let last = performance.now()
      window.pause = 0
      // The two ports keep a message going, each arrival posting the next. Every arrival needs a
      // free main thread, so the gap between two is the time that something else held it: arrivals
      // at 10, 11 and 48 ms give a pause of 37.
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => {
        const now = performance.now()
        window.pause = Math.max(window.pause, now - last)
        last = now
        port2.postMessage(0)
      }
      port2.postMessage(0)
      // Closing the port ends the endless round of messages, which would otherwise run on beside
      // the next measure.
      window.stop = () => port1.close()
    })
    // Twelve steps, with 0 for a direction not given: `{ y: 10 }` ends 120 pixels further down, `{
    // x: 8 }` 96 to the right.
    for (let step = 1; step <= 12; step++)
      await few.mouse.move(from[0] + (by.x ?? 0) * step, from[1] + (by.y ?? 0) * step)
    const longest = await few.evaluate(() => (window.stop(), window.pause))
    await few.mouse.up()
    await few.waitForTimeout(300)
    return longest
  }
  const pauses = { line: [], slider: [] }
  for (let round = 0; round < 7; round++) {
    const lines = await pause(row, { y: 10 })
    // Odd rounds drag to the left and even ones to the right, so the slider comes back instead of
    // running to its end.
    const slider = await pause(few.locator('.van-slider__button').first(), { x: round % 2 ? -8 : 8 })
    // The first round only warms up; six values of each kind remain for the median.
    if (!round) continue
    pauses.line.push(lines)
    pauses.slider.push(slider)
  }
  figure('Longest pause while a line is dragged over the live picture', median(pauses.line), 50, 'ms')
  figure('The same for a slider', median(pauses.slider), 50, 'ms')
}
