/*
 * Compares the app's start with that of a bare page, first up to the login page and then, with a
 * stored login, up to the personal centre, and weighs the scripts in between. The order matters:
 * the login page shows as long as nobody is logged in, so its starts and the weighing come before
 * the login. The last part reloads two windows that stay open, one for the app and one for the
 * bare page, instead of opening new ones.
 */
import { gzipSync } from 'node:zlib'

/** From the window's opening until its first page can be used, against a page that does nothing else. */
export default async function ({ phone, inTurn, figure }) {
  const { context, open, start, starts, keeps } = await phone()
  const other = await phone({ bare: true })
  const loginField = '[data-page="pages/login/login"]:not(.unseen) input'

  // This window gets the consent and the guide out of the way, so that the starts timed below come
  // straight to the login field.
  const first = await open('/?phone=bench')
  await first.getByText('同意', { exact: true }).tap()
  await first.getByText('跳过').tap()
  await first.locator(loginField).first().waitFor()

  const login = await inTurn(11, {
    bare: () => other.start('/bench/bare.html', 'input'),
    app: () => start('/?phone=bench', loginField),
  })
  figure(`Start to the login page (${login.app.toFixed(0)} ms)`, login.app / login.bare, 1.5, '× a bare page')

  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  // Earlier windows have loaded the same scripts; with the cache off they come over the network
  // again, body and all.
  await devtools.send('Network.setCacheDisabled', { cacheDisabled: true })
  const scripts = []
  // The listener has to be there before `goto`, or the first scripts would slip by. The promises
  // of the bodies are collected and awaited later; a body that can't be read becomes an empty
  // buffer, so it doesn't make `Promise.all` fail.
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script')
      scripts.push(response.body().catch(() => Buffer.alloc(0)))
  })
  await page.goto(first.url())
  await page.locator(loginField).first().waitFor()
  // Each script is compressed by itself, as it would travel: two of 30,720 bytes make 60 KB.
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
  await keeps(first)
  await first.waitForTimeout(2000)
  await first.reload()
  const bare = await other.open('/bench/bare.html')
  // Works in two steps: the awaited call prepares a window once, and the function it returns does
  // one timed reload each time `inTurn` calls it.
  const again = async (phone, page, selector) => {
    const started = await phone.starts(page, selector)
    return async () => {
      await page.bringToFront() // a window behind another one hardly paints
      return started(() => page.reload())
    }
  }
  const stored = await inTurn(11, {
    bare: await again(other, bare, 'input'),
    app: await again({ starts }, first, centre),
  })
  figure(
    `Start with a stored login to the personal centre (${stored.app.toFixed(0)} ms)`,
    stored.app / stored.bare,
    1.7,
    '× a bare page',
  )
}
