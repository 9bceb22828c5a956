/** 2,000 pictures of a project must feel like 40, and a form of 400 questions must let one type. */
export default async function ({ phone, server, inTurn, figure }) {
  const reset = (scenario) =>
    fetch(`${server.url}/dev/reset`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ scenario }),
    })
  await reset('large-projects')
  const { open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  await page.waitForTimeout(2000)
  // He is told of all these new tasks, which would lie over what is tapped.
  await page.addStyleTag({ content: '.banners { display: none !important }' })

  // `void` keeps the test from waiting for what `openPage` returns; callers wait for what they
  // need on the page.
  const show = (address, query) =>
    page.evaluate(([address, query]) => void window.openPage(address, query), [address, query])
  const close = async () => {
    await page.evaluate(() => window.closePage())
    await page.waitForTimeout(500)
  }
  // Pages below may hold the same text, so the last visible one is taken.
  const tap = (text) => page.getByText(text, { exact: true }).filter({ visible: true }).last().tap()
  /** From a tap on this text until what `selector` finds has reached the screen. */
  const timeOf = (text, selector) =>
    page.evaluate(
      async ([text, selector]) => {
        // The page on top is chosen before the click, and the selector is looked for inside it
        // alone. Pictures of pages below cannot end the wait too early.
        const top = [...document.querySelectorAll('[data-page]:not(.unseen)')].at(-1)
        const all = [...document.querySelectorAll('button')]
        const button = all.findLast((one) => one.textContent.trim() === text && one.checkVisibility())
        const started = performance.now()
        // Clicked from within the page right after the clock starts, so that no time of the test's
        // own tapping is counted.
        button.click()
        return (await window.painted(() => top.querySelector(selector))) - started
      },
      [text, selector],
    )

  async function deliverables(networkNo) {
    await show('pages/page/suborder/projectManage/projectDetail', { networkNo })
    await page.getByText('成果物', { exact: true }).filter({ visible: true }).waitFor()
    // The page gets time to settle, so that its own loading is not counted with the tab's.
    await page.waitForTimeout(800)
    const time = await timeOf('成果物', '.picture-grid .app-picture')
    await close()
    return time
  }
  // Both projects are opened in the same way, so the ratio leaves the number of pictures as the
  // difference.
  const shown = await inTurn(7, { few: () => deliverables('WD7998'), many: () => deliverables('WD7999') })
  const first = `The first of 2,000 pictures of a project (${shown.many.toFixed(0)} ms)`
  figure(first, shown.many / shown.few, 1.5, '× those of 40')

  async function chooser(networkNo) {
    await show('pages/page/suborder/projectManage/projectAcceptance', {
      networkNo,
      taskNo: '',
      priceMode: '10',
    })
    await tap('0/9')
    await page.getByText('任务内已传图片', { exact: true }).waitFor()
    await page.waitForTimeout(500)
    // Waits for a picture inside a checkbox, as only those can be chosen.
    const time = await timeOf('任务内已传图片', '[role=checkbox] .app-picture')
    // Closes twice with a pause between: what the taps opened above the page goes first, then the
    // page itself.
    await close()
    await page.waitForTimeout(300)
    await close()
    return time
  }
  const chosen = await inTurn(7, { few: () => chooser('WD7998'), many: () => chooser('WD7999') })
  const ticks = `Pictures to choose from 2,000 (${chosen.many.toFixed(0)} ms)`
  figure(ticks, chosen.many / chosen.few, 1.5, '× from 40')

  // A third project, the one whose form has the 400 questions.
  await show('pages/page/suborder/projectManage/projectDetail', { networkNo: 'WD7997' })
  await tap('勘测全部区域。')
  await tap('执行')
  const field = page.locator('[data-page]:not(.unseen) textarea').first()
  await field.tap()
  await page.waitForTimeout(1500)
  await page.evaluate(() => {
    // The browser reports only tasks of 50 ms or more. The 0 stands for none at all, since the
    // greatest of an empty list would be minus infinity.
    window.pauses = [0]
    const note = (list) => window.pauses.push(...list.getEntries().map(({ duration }) => duration))
    new PerformanceObserver(note).observe({ type: 'longtask' })
  })
  // One letter at a time with 120 ms between, so that the work for a letter can end before the
  // next one comes.
  for (const sign of 'abcdefghijklmnopqrst') {
    await page.keyboard.type(sign)
    await page.waitForTimeout(120)
  }
  const pauses = await page.evaluate(() => window.pauses)
  // The worst pause of the twenty letters, not the median: a single one that sticks would be felt.
  figure('The longest pause while typing into 400 questions', Math.max(...pauses), 50, 'ms')
  await reset('standard')
}
