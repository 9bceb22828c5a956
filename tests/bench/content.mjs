/** An article with many pictures is read as soon as one with few; films that were watched are let go. */
export default async function ({ phone, server, inTurn, figure }) {
  // Has the server make an article with so many pictures; the answer is the number by which read()
  // opens it.
  const article = async (title, pictures) => {
    const body = JSON.stringify({ title, pictures })
    const headers = { 'content-type': 'application/json' }
    return (await fetch(`${server.url}/dev/article`, { method: 'POST', headers, body })).json()
  }
  const { context, open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000001', '246810'))

  const address = 'pages/page/knowledge/articleDetailOfFile'
  // Answers a function, not a time, so that inTurn() can run the same reading again and again.
  const read = (number) => async () => {
    const time = await page.evaluate(
      async ([address, number]) => {
        const started = performance.now()
        void window.openPage(address, { informationNo: number })
        // The first paragraph ends the measurement, whether or not the pictures have come.
        const text = () => document.querySelector(`[data-page="${address}"]:not(.unseen) .rich-text p`)
        return (await window.painted(text)) - started
      },
      [address, number],
    )
    await page.waitForTimeout(800)
    await page.evaluate(() => window.closePage())
    await page.waitForTimeout(600)
    return time
  }
  const [few, many] = [await article('三张照片', 3), await article('六十张照片', 60)]
  const times = await inTurn(9, { few: read(few), many: read(many) })
  const name = `Text of an article with 60 pictures (${times.many.toFixed(0)} ms)`
  figure(name, times.many / times.few, 1.5, '× one with 3')

  const films = 'pages/page/knowledge/videoDetailOfFile'
  const swipe = (count) =>
    page.evaluate(
      async ([films, count]) => {
        const list = document.querySelector(`[data-page="${films}"] .list`)
        for (let film = 0; film < count; film++) {
          // One height of the list is one film. Without 'instant' a smooth scroll could still be
          // under way when the next one begins.
          list.scrollBy({ top: list.clientHeight, behavior: 'instant' })
          await new Promise((resolve) => setTimeout(resolve, 400))
        }
      },
      [films, count],
    )
  const devtools = await context.newCDPSession(page)
  const heap = async () => {
    // Garbage goes first, so that what is counted is what something still holds on to. Otherwise
    // films already let go would look like growth.
    await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1024 / 1024
  }
  await page.evaluate((films) => void window.openPage(films, { informationNo: '' }), films)
  await page.locator(`[data-page="${films}"] video`).first().waitFor()
  // Two films before the first look at the heap, so that what the player needs once is already in
  // it and the difference is down to the 50 that follow.
  await swipe(2)
  const before = await heap()
  await swipe(50)
  figure('Growth of the heap by 50 films', (await heap()) - before, 30, 'MB')
}
