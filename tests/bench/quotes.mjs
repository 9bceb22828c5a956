/** A catalogue of 5,000 names must open like one of 100, and a quotation of 300 rows must let one type. */
export default async function ({ phone, server, inTurn, figure }) {
  // Posts one instruction to the server's dev routes and gives back the parsed reply; that reply
  // is where the order codes below come from.
  const turn = async (name, asked) => {
    const headers = { 'content-type': 'application/json' }
    const answer = await fetch(`${server.url}/dev/${name}`, {
      method: 'POST',
      headers,
      body: JSON.stringify(asked),
    })
    return answer.json()
  }
  await turn('reset', {})
  const { orderCode } = await turn('order', { site: '报价书店' })
  await turn('step', { step: 'askQuotation', record: orderCode })
  const { open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  // Both functions are put on `window` by the page's own scripts, so calling them before they
  // exist would throw.
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000000', '246810'))
  await page.waitForTimeout(2000)

  async function pick(names) {
    await turn('quotas', { names })
    // The clock starts and stops inside the page, so the way between test and browser isn't
    // counted. `void` leaves the promise of `openPage` unawaited: the measure ends when the first
    // name is painted, whatever that promise still waits for.
    const time = await page.evaluate(async (taskNo) => {
      const started = performance.now()
      const asked = { projectType: '01', projectSceneId: 'CJ2601', taskNo }
      void window.openPage('pages/page/suborder/projectQuotation/materialQuote', asked)
      return (await window.painted(() => document.querySelector('.names button'))) - started
    }, orderCode)
    // The page must be gone before the next pick: a button left over from this one would match
    // `.names button` at once and give a time near zero.
    await page.evaluate(() => window.closePage())
    await page.waitForTimeout(700)
    return time
  }
  // The figure is a ratio, so a slower machine hardly shifts it: 120 ms for 5,000 names against
  // 100 ms for 100 gives 1.2, beside the 1.5.
  const { few, many } = await inTurn(9, { few: () => pick(100), many: () => pick(5000) })
  figure(`First of 5,000 names to choose from (${many.toFixed(0)} ms)`, many / few, 1.5, '× of 100')

  await turn('quotas', { names: 0 })
  const long = (await turn('order', { site: '报价长店' })).orderCode
  await turn('step', { step: 'askQuotation', record: long, rows: 300 })
  await page.evaluate(
    (taskNo) =>
      void window.openPage('pages/page/suborder/projectQuotation/projectQuotationNew', {
        taskNo,
        supplierQuoteSolutions: [
          { projectSceneId: 'CJ2601', projectSolutionId: 'CJ260101', projectSolutionName: '标准店方案' },
        ],
      }),
    long,
  )
  // The same text can stand in pages that are hidden in the document, so take the visible matches
  // and of these the last.
  const shown = (locator) => locator.filter({ visible: true }).last()
  const tap = (text) => shown(page.getByText(text, { exact: true })).tap()
  await shown(page.locator('.quoted-row').first()).waitFor()
  await page.waitForTimeout(2000)
  await page.evaluate(() => {
    // The 0 gives `Math.max` something to work on when nothing was noted; of an empty list it
    // would be -Infinity. Browsers report tasks as long from 50 ms on, so a 0 means that none
    // reached that.
    window.pauses = [0]
    const note = (list) => window.pauses.push(...list.getEntries().map(({ duration }) => duration))
    new PerformanceObserver(note).observe({ type: 'longtask' })
  })
  /** The longest pause that `act` makes. */
  async function pauseOf(act) {
    // What came before `act` gets time to end, so that its pauses are noted before the list is
    // emptied and not charged to `act`.
    await page.waitForTimeout(700)
    await page.evaluate(() => (window.pauses = [0]))
    await act()
    // Entries reach the observer some time after the task itself, so reading the list at once
    // could miss the very pause in question.
    await page.waitForTimeout(500)
    return page.evaluate(() => Math.max(...window.pauses))
  }

  const pauses = { typed: [], taken: [], added: [] }
  for (let round = 0; round < 5; round++) {
    await page.locator('.quoted-row').nth(round).tap()
    await shown(page.getByPlaceholder('请输入数量')).tap()
    // The string is walked sign by sign, so each key has a pause of its own: two a round, ten in
    // five rounds.
    for (const sign of '12') pauses.typed.push(await pauseOf(() => page.keyboard.type(sign)))
    pauses.taken.push(await pauseOf(() => tap('保存')))

    await tap('添加材料')
    await shown(page.getByRole('button', { name: '超五类网线', exact: true })).tap()
    for (const [field, option] of [
      ['品牌', '澜图'],
      ['规格', 'CAT5e 305米/箱'],
    ]) {
      await shown(page.getByLabel(field, { exact: true })).tap()
      await page.getByRole('option', { name: option, exact: true }).tap()
      await page.waitForTimeout(500)
    }
    // The amount is filled in outside `pauseOf`; what counts for an added row is the saving alone.
    await shown(page.getByPlaceholder('请输入数量')).fill('12')
    pauses.added.push(await pauseOf(() => tap('保存')))
  }
  // The worst of the ten keys decides here, not their median: one pause of 80 ms among nine of 0
  // gives 80.
  figure('The longest pause while a row of 300 is typed', Math.max(...pauses.typed), 50, 'ms')
  figure('… when it is taken over', Math.max(...pauses.taken), 50, 'ms')
  figure('… when another one is added', Math.max(...pauses.added), 50, 'ms')
}
