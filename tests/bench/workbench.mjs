/** From the window's opening until an engineer who is logged in sees what waits for him. */
export default async function ({ phone, server, inTurn, figure }) {
  const { open, starts } = await phone()
  const start = async (path, selector) => {
    const page = await open('')
    const time = await (await starts(page, selector))(() => page.goto(server.url + path))
    await page.close()
    return time
  }

  const first = await open('/?phone=bench')
  await first.getByText('同意', { exact: true }).tap()
  await first.waitForFunction(() => window.desk.logInAs)
  await first.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  // The tools come last, below the counts; the next start draws both before the server answers.
  const tools = '[data-page="pages/page/workspace/engineer/index"]:not(.unseen) [role="tablist"]'
  await first.locator(tools).waitFor()
  await first.waitForTimeout(2000)
  await first.close()

  const { bare, app, live } = await inTurn(11, {
    bare: () => start('/bench/bare.html', 'input'),
    app: () => start('/?phone=bench', tools),
    live: () => start('/?phone=bench', `#app ${tools}`),
  })
  const name = `Start with a stored login to the workbench (${app.toFixed(0)} ms; taps are answered after ${live.toFixed(0)})`
  figure(name, app / bare, 1.5, '× a bare page')
}
