/** Opening a page above twenty others, from the tap on. */
export default async function ({ phone, median, figure }) {
  const { open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.locator('[data-page]').first().waitFor()
  const address = 'pages/common/explain'
  for (let count = 0; count < 20; count++) {
    // `void` keeps the test from waiting for what `openPage` returns.
    await page.evaluate((address) => void window.openPage(address), address)
    await page.locator(`[data-page="${address}"]:not(.unseen) .van-cell`).last().waitFor()
    await page.waitForTimeout(400)
  }

  const grounds = []
  const contents = []
  const taps = []
  for (let round = 0; round < 11; round++) {
    await page.evaluate((address) => {
      const all = () => document.querySelectorAll(`[data-page="${address}"]`)
      const before = all().length
      // False until there is one more such page than before the tap, then the newest. Counting is
      // needed because twenty with the same address are already open.
      const opened = () => all().length > before && [...all()].at(-1)
      // The promise is left on `window` and not returned, or the test would wait for a click that
      // it has yet to make.
      window.times = new Promise((resolve) =>
        addEventListener(
          'click',
          async ({ timeStamp }) => {
            // Measured from the time stamp of the click itself, so a delay before this listener
            // runs counts too. The three waits follow one another: the later ones start only when
            // the one before is over.
            const ground = await window.painted(() => opened() && !opened().classList.contains('unseen'))
            const content = await window.painted(() => opened().querySelectorAll('.van-cell').length === 50)
            const tap = await window.painted(() => !document.querySelector('.pages > .shield'))
            resolve([ground - timeStamp, content - timeStamp, tap - timeStamp])
          },
          { capture: true, once: true },
        ),
      )
    }, address)
    // Taps a cell of the topmost page, which opens the same address once more.
    await page.locator(`[data-page="${address}"]:not(.unseen) .van-cell`).nth(3).tap()
    const [ground, content, tap] = await page.evaluate(() => window.times)
    grounds.push(ground)
    contents.push(content)
    taps.push(tap)
    await page.waitForTimeout(500)
    await page.goBack()
    await page.waitForTimeout(500)
  }
  figure('Tap to title bar and ground, above 20 pages', median(grounds), 100, 'ms')
  figure('Tap to the content of a page with 50 cells', median(contents), 300, 'ms')
  figure('Tap to the next possible tap there', median(taps), 250, 'ms')
}
