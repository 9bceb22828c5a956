/** A catalogue of 5,000 names must open like one of 100, and a quotation of 300 rows must let one type. */
export default async function ({ phone, server, inTurn, figure }) {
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
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000000', '246810'))
  await page.waitForTimeout(2000)

  async function pick(names) {
    await turn('quotas', { names })
    const time = await page.evaluate(async (taskNo) => {
      const started = performance.now()
      const asked = { projectType: '01', projectSceneId: 'CJ2601', taskNo }
      void window.openPage('pages/page/suborder/projectQuotation/materialQuote', asked)
      return (await window.painted(() => document.querySelector('.names button'))) - started
    }, orderCode)
    await page.evaluate(() => window.closePage())
    await page.waitForTimeout(700)
    return time
  }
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
  const shown = (locator) => locator.filter({ visible: true }).last()
  const tap = (text) => shown(page.getByText(text, { exact: true })).tap()
  const type = async (field, text) => {
    await shown(page.getByPlaceholder(field)).tap()
    for (const sign of text) {
      await page.keyboard.type(sign)
      await page.waitForTimeout(120)
    }
  }
  await shown(page.locator('.quoted-row').first()).waitFor()
  await page.waitForTimeout(2000)
  await page.evaluate(() => {
    window.pauses = [0]
    const note = (list) => window.pauses.push(...list.getEntries().map(({ duration }) => duration))
    new PerformanceObserver(note).observe({ type: 'longtask' })
  })
  const pause = async () => {
    await page.waitForTimeout(300)
    return page.evaluate(() => Math.max(...window.pauses.splice(0, Infinity, 0)))
  }

  await page.locator('.quoted-row').first().tap()
  await page.waitForTimeout(1000)
  await pause()
  await type('请输入数量', '12345')
  figure('The longest pause while a row of 300 is typed', await pause(), 50, 'ms')
  await tap('保存')
  figure('The longest pause when it is taken over', await pause(), 50, 'ms')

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
  await type('请输入数量', '12')
  await pause()
  await tap('保存')
  await page.waitForTimeout(1000)
  figure('The longest pause when a row is added to 300', await pause(), 50, 'ms')
}
