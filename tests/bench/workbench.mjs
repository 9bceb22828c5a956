/** From the window's opening until an engineer who is logged in sees what waits for him. */
export default async function ({ phone, inTurn, figure }) {
  const { open, start, keeps } = await phone()
  const other = await phone({ bare: true })

  const first = await open('/?phone=bench')
  await first.getByText('同意', { exact: true }).tap()
  await first.waitForFunction(() => window.desk.logInAs)
  await first.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  // The tools come last, below the counts; the next start draws both before the server answers.
  const tools = '[data-page="pages/page/workspace/engineer/index"]:not(.unseen) [role="tablist"]'
  await first.locator(tools).waitFor()
  await keeps(first)
  await first.waitForTimeout(2000)
  await first.close()

  const { bare, app, slow } = await inTurn(11, {
    bare: () => other.start('/bench/bare.html', 'input'),
    app: () => start('/?phone=bench', tools),
    slow: () => start('/?phone=bench', tools, { slow: true }),
  })
  const name = `Start with a stored login to the workbench (${app.toFixed(0)} ms)`
  figure(name, app / bare, 1.7, '× a bare page')
  figure(`The same on a slow line (${slow.toFixed(0)} ms)`, slow / app, 1.1, '× that on a fast one')
}
