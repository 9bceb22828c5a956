import { gzipSync } from 'node:zlib'

/** From the window's opening until its first page can be used, against a page that does nothing else. */
export default async function ({ phone, server, inTurn, figure }) {
  const { context, open, starts } = await phone()
  const start = async (path, selector) => {
    const page = await open('')
    const time = await (await starts(page, selector))(() => page.goto(server.url + path))
    await page.close()
    return time
  }
  const loginField = '[data-page="pages/login/login"]:not(.unseen) input'

  const first = await open('/?phone=bench')
  await first.getByText('同意', { exact: true }).tap()
  await first.getByText('跳过').tap()
  await first.locator(loginField).first().waitFor()

  const login = await inTurn(11, {
    bare: () => start('/bench/bare.html', 'input'),
    app: () => start('/?phone=bench', loginField),
  })
  figure(`Start to the login page (${login.app.toFixed(0)} ms)`, login.app / login.bare, 1.5, '× a bare page')

  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Network.setCacheDisabled', { cacheDisabled: true })
  const scripts = []
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script')
      scripts.push(response.body().catch(() => Buffer.alloc(0)))
  })
  await page.goto(first.url())
  await page.locator(loginField).first().waitFor()
  const size = (await Promise.all(scripts)).reduce((sum, script) => sum + gzipSync(script).length, 0)
  figure('Compressed script before the first page', size / 1024, 100, 'KB')
  await page.close()

  await first.getByPlaceholder('请输入手机号').fill('13900000001')
  await first.getByPlaceholder('请输入验证码').fill('246810')
  await first.getByRole('checkbox').tap()
  await first.getByRole('button', { name: '登录', exact: true }).tap()
  await first.getByText('我的', { exact: true }).filter({ visible: true }).last().tap()
  const centre = '[data-page="pages/page/personal/personalCenter/index"]:not(.unseen) h1'
  await first.locator(centre).waitFor()
  const bare = await open('/bench/bare.html')
  const again = async (page, selector) => {
    const started = await starts(page, selector)
    return async () => {
      await page.bringToFront() // a window behind another one hardly paints
      const time = await started(() => page.reload())
      if (page === first) await page.locator(`#app ${centre}`).waitFor()
      return time
    }
  }
  const stored = await inTurn(11, {
    bare: await again(bare, 'input'),
    app: await again(first, centre),
    live: await again(first, `#app ${centre}`),
  })
  figure(
    `Start with a stored login to the personal centre (${stored.app.toFixed(0)} ms; taps are answered after ${stored.live.toFixed(0)})`,
    stored.app / stored.bare,
    1.5,
    '× a bare page',
  )
}
