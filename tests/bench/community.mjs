/** The community as the first page of who begins there, and a thousand posts further down. */
export default async function ({ phone, server, inTurn, median, figure }) {
  const reset = (scenario) =>
    fetch(`${server.url}/dev/reset`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ scenario }),
    })
  await reset('many-posts')
  const { open, start, keeps } = await phone()
  // A phone of its own for the bare page, apart from the one that holds the login.
  const other = await phone({ bare: true })
  const home = '[data-page="pages/page/ecologicalCommunity/ecologicalCommunity"]:not(.unseen)'

  const first = await open('/?phone=bench')
  await first.getByText('同意', { exact: true }).tap()
  await first.waitForFunction(() => window.desk.logInAs)
  await first.evaluate(() => window.desk.logInAs('13900000007', '246810'))
  await first.getByText('澜图维途社区公约与隐私说明').waitFor()
  await first.getByText('同意', { exact: true }).last().tap()
  await first.locator(`${home} .content-card`).first().waitFor()
  // Has to come before the page is closed, and after the login and both consents, so that the
  // later starts go straight to the community.
  await keeps(first)
  await first.waitForTimeout(2000)
  await first.close()

  const { bare, app } = await inTurn(11, {
    bare: () => other.start('/bench/bare.html', 'input'),
    app: () => start('/?phone=bench', `${home} .content-card`),
  })
  const name = `Start with a stored login to the community (${app.toFixed(0)} ms)`
  figure(name, app / bare, 2, '× a bare page')

  const page = await open('/?phone=bench')
  await page.locator(`${home} .content-card`).first().waitFor()
  await page.waitForTimeout(3000)
  /** From the end of the list until what follows has reached the screen. */
  const next = () =>
    page.evaluate(async (home) => {
      const scroller = document.querySelector(`${home} > .scroller`)
      const height = scroller.scrollHeight
      const started = performance.now()
      // Further than one can scroll, so the browser stops at the very end of the list.
      scroller.scrollTop = height
      // More than 500 pixels must be added, so that a small change of height doesn't pass for new
      // posts: from 20,000 the wait ends above 20,500.
      return (await window.painted(() => scroller.scrollHeight > height + 500)) - started
    }, home)
  const times = []
  while (times.length < 54) {
    times.push(await next())
    await page.waitForTimeout(100)
  }
  // With 20 posts a load, as the figure's name has it, the first four loads start from 20 to 80
  // posts and the last four, of 54, from 1,020 to 1,080.
  const [early, late] = [times.slice(0, 4), times.slice(-4)].map(median)
  const after = `The next 20 posts after 1,000 (${late.toFixed(0)} ms)`
  figure(after, late / early, 1.5, '× those after 20')
  await reset('standard')
}
