/** A catalogue of 5,000 names must open like one of 100. */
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
}
