/** A settlement of a thousand orders and a board of three hundred engineers are there as soon as small ones. */
export default async function ({ phone, inTurn, figure }) {
  const { open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000000', '246810'))
  // Called once the time is taken, so neither the pauses nor the closing are in it.
  const leave = async () => {
    await page.waitForTimeout(500)
    await page.evaluate(() => window.closePage())
    await page.waitForTimeout(600)
  }

  // The count is handed to evaluate() as an argument, because the function runs in the page and
  // can't see this scope.
  const table = (count) => async () => {
    const time = await page.evaluate(async (count) => {
      const address = 'pages/page/bill/servicelistDetail'
      const rowData = Array.from({ length: count }, (_, index) => ({
        projectName: '锦澜便利2027年度华东区门店视频与冷链监测设备更新项目',
        taskNo: `FW20270101${index}`,
        networkName: `锦澜便利独墅湖高教区翰林路${index}店`,
        provinceName: '江苏省',
        cityName: '苏州市',
        districtName: '吴中区',
        payStageName: '验收款',
        payableRate: '100%',
        orderAmount: 860,
        changeAmount: 0,
        thisAmount: 860,
        afterRate: 6,
      }))
      // Only now, so that building a thousand rows isn't counted as part of opening the page.
      const started = performance.now()
      void window.openPage(address, { rowData })
      const row = () => document.querySelector(`[data-page="${address}"]:not(.unseen) [role=cell]`)
      return (await window.painted(row)) - started
    }, count)
    await leave()
    return time
  }
  const rows = await inTurn(9, { few: table(20), many: table(1000) })
  figure(`First of 1,000 settled orders (${rows.many.toFixed(0)} ms)`, rows.many / rows.few, 1.5, '× of 20')

  // Shared by board(), which sets it before the page is opened, and the route below, which reads
  // it whenever the page asks for its data.
  let engineers = 0
  await page.route('**/dataBoardDetail', async (route) => {
    const response = await route.fetch()
    const body = await response.json()
    // The first order of the real answer is the pattern for all the others, which differ just in
    // the engineer's name. The rest of the answer stays as the server gave it.
    const [one] = body.data.workOrderVOList
    body.data.workOrderVOList = Array.from({ length: engineers }, (_, index) => ({
      ...one,
      operatorName: `工程师${index}`,
    }))
    await route.fulfill({ response, json: body })
  })
  const board = (count) => async () => {
    engineers = count
    const time = await page.evaluate(async () => {
      const address = 'pages/page/economicData/economicData'
      const inPage = (selector) => document.querySelector(`[data-page="${address}"]:not(.unseen) ${selector}`)
      void window.openPage(address)
      // The page opens with one chart already. It has to be drawn and at rest before the click, or
      // its own drawing would be measured too.
      await window.painted(() => inPage('.orders svg'))
      await new Promise((resolve) => setTimeout(resolve, 800))
      const before = inPage('.orders svg')
      const started = performance.now()
      inPage('.tab-row button:last-child').click()
      // The new chart is known by being another element than the old one. The first half covers
      // the moment when there is none, as null would also differ from the old one.
      const next = () => inPage('.orders svg') && inPage('.orders svg') !== before
      return (await window.painted(next)) - started
    })
    await leave()
    return time
  }
  const charts = await inTurn(9, { few: board(12), many: board(300) })
  figure(`Chart of 300 engineers (${charts.many.toFixed(0)} ms)`, charts.many / charts.few, 1.5, '× of 12')
}
