/** A resident engineer's start to his home, and the way from one month of his calendar to the next. */
export default async function ({ phone, inTurn, median, figure }) {
  const { open, start, keeps } = await phone()
  // A second phone opens the bare page, whose time is what the app's start is divided by.
  const other = await phone({ bare: true })
  // Pages marked `unseen` stay in the document, so without the `:not` a hidden home could end the
  // wait too early.
  const home = '[data-page="pages/page/onSite/projectService/projectService"]:not(.unseen)'

  const first = await open('/?phone=bench')
  await first.getByText('同意', { exact: true }).tap()
  await first.waitForFunction(() => window.desk.logInAs)
  await first.evaluate(() => window.desk.logInAs('13900000003', '246810'))
  await first.locator(`${home} .time-line li`).first().waitFor()
  await first.waitForTimeout(2000)

  const turns = []
  await first
    .getByRole('button', { name: /打开考勤日历/ })
    .first()
    .tap()
  await first.locator('[data-day]').first().waitFor()
  await first.waitForTimeout(1000)
  for (let turn = 0; turn < 11; turn++) {
    turns.push(
      await first.evaluate(async () => {
        const day = () => document.querySelector('[data-day]').dataset.day
        // The day is read first and the clock second, so looking it up isn't part of the time. The
        // turn is over once the first cell carries another date than `before`.
        const [before, began] = [day(), performance.now()]
        document.querySelector('[aria-label="上个月"]').click()
        return (await window.painted(() => day() !== before)) - began
      }),
    )
    // Lets the change of month settle, so that the next click doesn't fall into it.
    await first.waitForTimeout(400)
  }
  figure("From the tap on the calendar's arrow to the other month's days", median(turns), 100, 'ms')
  // The timed starts wait for the home without logging in, so the login has to be kept before this
  // window closes.
  await keeps(first)
  await first.close()

  const { bare, app } = await inTurn(11, {
    bare: () => other.start('/bench/bare.html', 'input'),
    app: () => start('/?phone=bench', `${home} .time-line li`),
  })
  const name = `Start with a stored login to a resident engineer's home (${app.toFixed(0)} ms)`
  figure(name, app / bare, 1.7, '× a bare page')
}
