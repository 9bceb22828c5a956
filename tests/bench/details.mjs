/** From the tap on an order in a list to what its detail says: a provider's order is there as soon as an engineer's. */
export default async function ({ phone, inTurn, figure }) {
  const { open } = await phone()

  /** Somebody with his list open; answers how long an order of it takes. */
  async function reader(who, list, detail) {
    const page = await open(`/bench/app.html?phone=${who}`)
    await page.getByText('同意', { exact: true }).tap()
    await page.waitForFunction(() => window.openPage && window.desk.logInAs)
    await page.evaluate((who) => window.desk.logInAs(`139000000${who}`, '246810'), who)
    await page.evaluate((list) => void window.openPage(list), list)
    await page.locator(`[data-page="${list}"] .order`).first().waitFor()
    return async () => {
      await page.bringToFront()
      const time = await page.evaluate(
        async ([list, detail]) => {
          const started = performance.now()
          document.querySelector(`[data-page="${list}"] .order`).click()
          const read = () => document.querySelector(`[data-page="${detail}"] main section`)
          return (await window.painted(read)) - started
        },
        [list, detail],
      )
      // Whatever the order has to tell first is closed with its page.
      await page.waitForTimeout(1500)
      await page.evaluate(() => window.closePage())
      await page.waitForTimeout(600)
      return time
    }
  }

  const folder = 'pages/page/suborder'
  const { work, service } = await inTurn(9, {
    work: await reader('01', `${folder}/list/newIndex`, `${folder}/list/serviceDetails`),
    service: await reader(
      '00',
      `${folder}/serviceManagement/newServiceManagement`,
      `${folder}/serviceManagement/serviceManagementDetails`,
    ),
  })
  const name = `Detail of a service order after the tap (${service.toFixed(0)} ms)`
  figure(name, service / work, 1.2, '× a work order')
}
