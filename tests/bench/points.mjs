/** An order of 200 points must feel like one of 20, and a step with 200 photos like one with 10. */
export default async function ({ phone, server, inTurn, median, figure }) {
  // Calls the server directly, without the phone. The login is sent without a token and yields the
  // one for the calls after it.
  const post = async (path, data, token = '') => {
    const headers = { 'content-type': 'application/json', token }
    return (await fetch(server.url + path, { method: 'POST', headers, body: JSON.stringify(data) })).json()
  }
  await post('/dev/reset', { scenario: 'many-points' })
  const login = { phone: '13900000001', verificationCode: '246810' }
  const { data: mine } = await post('/api/wtp/app/verification/login', login)
  const asked = { current: 1, pageSize: 9, keyword: '环贸' }
  const { data: found } = await post('/api/mobile-phone-app/mobile/workorder/workpage', asked, mine.token)
  // Finds an order by its description, such as 20个点位 for the one with 20 points. It throws when
  // the list that was asked for has none.
  const orderOf = (count) => found.list.find(({ workDes }) => workDes === `${count}个点位`).orderCode
  // Two points are enough: the first has the step with 10 photos, the second the one with 200.
  const { data: points } = await post(
    '/api/order-work/sop-feedback/orderPoint',
    { taskNo: orderOf(20), current: 1, pageSize: 2 },
    mine.token,
  )

  const { context, open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  await page.waitForTimeout(2000)

  /** Opens a page and answers how long it took until its content was on the screen. */
  async function timeOf(address, query, content) {
    // The clock starts and stops inside the page, so the way to the browser and back is not
    // counted.
    const time = await page.evaluate(
      async ([address, query, content]) => {
        const started = performance.now()
        void window.openPage(address, query)
        const look = () => document.querySelector(`[data-page="${address}"]:not(.unseen) ${content}`)
        return (await window.painted(look)) - started
      },
      [address, query, content],
    )
    await page.waitForTimeout(600)
    return time
  }
  // `timeOf` leaves its page open, which the scrolling further down needs. This one closes it, so
  // that repeated rounds do not pile up pages.
  async function measured(...given) {
    const time = await timeOf(...given)
    await page.evaluate(() => window.closePage())
    await page.waitForTimeout(500)
    return time
  }

  const list = 'pages/page/suborder/sop2.0/pointList'
  const listOf = (count) => measured(list, { taskNo: orderOf(count), pointName: '点位' }, 'article')
  const lists = await inTurn(11, { few: () => listOf(20), many: () => listOf(200) })
  figure(`A list of 200 points (${lists.many.toFixed(0)} ms)`, lists.many / lists.few, 1.5, '× one of 20')

  const steps = 'pages/page/suborder/sop2.0/sopWorkingReady'
  // Returns the arguments of `timeOf` in order, to be spread into the call. Both places belong to
  // the same order and differ in the point alone, so the number of photos is what sets the times
  // apart.
  const stepsAt = (place) => [
    steps,
    {
      orderCode: orderOf(20),
      pageType: '4',
      pointTaskType: '1',
      orderPointId: points.list[place].id,
      canEdit: true,
    },
    '.item .app-picture',
  ]
  const photos = await inTurn(11, { few: () => measured(...stepsAt(0)), many: () => measured(...stepsAt(1)) })
  figure(
    `A step with 200 photos (${photos.many.toFixed(0)} ms)`,
    photos.many / photos.few,
    1.5,
    '× one with 10',
  )

  // Opens the step with 200 photos once more and keeps it open to be scrolled.
  await timeOf(...stepsAt(1))
  await page.locator('.page:not(.unseen) .more').tap()
  await page.waitForTimeout(2000)
  const devtools = await context.newCDPSession(page)
  const dropped = []
  for (let round = 0; round < 8; round++) {
    await page.evaluate(() => {
      const frames = []
      window.frames = frames
      // Notes the time of each frame until `window.frames` is replaced, which ends this loop
      // before the next round starts its own.
      const count = (time) => frames.push(time) && window.frames === frames && requestAnimationFrame(count)
      requestAnimationFrame(count)
    })
    await devtools.send('Input.synthesizeScrollGesture', {
      x: 180,
      y: 400,
      speed: 3000,
      gestureSourceType: 'touch',
      yDistance: round % 2 ? 4000 : -4000,
    })
    dropped.push(
      await page.evaluate(() => {
        const { frames } = window
        window.frames = undefined
        // A gesture of 4,000 pixels at 3,000 a second lasts 1.33 s, for which 80 frames are due.
        // 79 noted frames have 78 gaps, so 2 of 80 were dropped, or 2.5 %.
        const due = Math.round(((frames.at(-1) - frames[0]) * 60) / 1000)
        return (100 * (due - frames.length + 1)) / due
      }),
    )
  }
  // The first round is left out, and the median is taken of the other seven.
  figure('Frames dropped while 200 photos scroll', median(dropped.slice(1)), 1, '%')
  await post('/dev/reset', {})
}
