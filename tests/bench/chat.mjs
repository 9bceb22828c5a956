/** From one phone's tap on "发送" to the event on the other. */
export default async function ({ phone, median, figure }) {
  const address = 'pages/page/im/pages/chat/index'
  async function chat(who, other) {
    const { open } = await phone()
    const page = await open('/bench/app.html')
    await page.getByText('同意', { exact: true }).tap()
    await page.waitForFunction(() => window.desk.logInAs && window.openPage)
    await page.evaluate((who) => window.desk.logInAs(`139000000${who}`, '246810'), who)
    await page.waitForTimeout(4000)
    const sessionId = `im${who}|1|im${other}`
    await page.evaluate(
      ([address, sessionId]) => void window.openPage(address, { sessionId }),
      [address, sessionId],
    )
    await page.getByPlaceholder('输入消息').waitFor()
    return page
  }
  const [sender, reader] = [await chat('01', '00'), await chat('00', '01')]
  await reader.evaluate(() =>
    window.listen('onReceiveMessages', ([{ text }]) => ((window.arrived ??= {})[text] = Date.now())),
  )

  const times = []
  for (let round = 0; round < 12; round++) {
    const text = `第${round}条`
    await sender.getByPlaceholder('输入消息').fill(text)
    const sent = await sender.evaluate(() => {
      const time = Date.now()
      document.querySelector('.page:not(.unseen) form').requestSubmit()
      return time
    })
    await reader.waitForFunction((text) => window.arrived?.[text], text)
    const arrived = await reader.evaluate((text) => window.arrived[text], text)
    if (round) times.push(arrived - sent)
    await sender.waitForTimeout(300)
  }
  figure("From one phone's message to the event on the other", median(times), 100, 'ms')
}
