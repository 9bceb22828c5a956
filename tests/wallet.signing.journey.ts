/*
 * Covers the web pages shown inside the app. The first journey signs an agreement on the partner's
 * page, with a refused request and an unsigned return on the way. The second lets a page of the
 * maker's and a foreign one send the app the same kinds of message, and only the first may have an
 * effect.
 */
import { expect } from 'vitest'
import { journey } from './journey'

const web = 'pages/page/webView/webView'

journey('an agreement is signed again on the partner’s page', async ({ phone, server }) => {
  // Both are set before the login, so the app meets the question and the agreement as soon as it
  // opens.
  await server.turn('step', { step: 'signAgain', record: '100005' })
  await server.turn('step', { step: 'taxQuestion', record: '100005' })
  await phone.logIn('05')

  // The question about his business comes first, and stays until the server has taken the answer.
  await phone.tap('否')
  // Only one request is refused: the first 确认 brings the error, the second goes through.
  await server.turn('fault', { key: 'updateIsSoleProprietorship', as: 'refuse', times: 1 })
  await phone.tap('确认')
  await phone.sees('服务器拒绝了请求')
  await phone.tap('确认')
  await phone.seesNot('请您确认是否为个体工商户法定代表人？')

  await phone.tap('去签署')
  await phone.tap('不同意')
  // Declining the terms opens no page and leaves 去签署 in place.
  await phone.tap('去签署')
  await phone.tap('同意')
  await phone.isAt(web)
  const page = phone.page.frameLocator('iframe')
  await page.getByText('唐小满').waitFor()
  // The partner learns who comes from a ticket, not from his login.
  expect(await phone.page.locator('iframe').getAttribute('src')).toMatch(/\?ticket=\w+$/)

  // Who comes back without having signed may go on for now.
  await phone.back()
  await phone.tap('确定')
  await phone.seesNot('注意事项')
  // Leaving the workbench and coming back brings the reminder up again, since nothing has been
  // signed.
  await phone.tap('我的')
  await phone.tap('工作台')
  await phone.tap('去签署')
  await phone.tap('同意')
  await phone.isAt(web)
  await page.getByText('同意并签署').tap()
  await page.getByText('签署完成').waitFor()
  await phone.back()
  await phone.seesNot('注意事项')
})

journey('a web page gets a new login, and only the maker’s pages are obeyed', async ({ phone, server }) => {
  // The workbench offers a tool of somebody else's.
  await phone.page.route(/appTool\/getToolList/, async (route) => {
    const reply = await route.fetch()
    const body = (await reply.json()) as { data: { toolList: object[] }[] }
    // The first tool of the real answer is overwritten in place and the rest stays as the server
    // sent it. The route has to stand before the login, which loads the workbench.
    Object.assign(body.data[0]!.toolList[0]!, {
      toolName: '外部工具',
      toolPath: 'https://elsewhere.example/',
    })
    await route.fulfill({ json: body })
  })
  await phone.logIn('01')
  // The page sends both messages as soon as it loads, one reporting an invalid login and one
  // asking for a blue title bar.
  await phone.page.route('https://elsewhere.example/**', (route) =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: `<h1>别处的网页</h1><script>
        for (const message of [{ type: 'tokenInvalid' }, { type: 'navColor', backgroundColor: '#1b6ddb' }])
          parent.postMessage({ data: [message] }, '*')
      </script>`,
    }),
  )
  const bar = phone.page.locator(`[data-page="${web}"] .title-bar`).last()
  const colour = () => bar.evaluate((element) => getComputedStyle(element).backgroundColor)
  // The last iframe is looked up at each use, so this serves the maker's page as well as the
  // foreign one.
  const page = phone.page.frameLocator('iframe >> nth=-1')

  await phone.tap('服务保障')
  await phone.tap('内部任务')
  await phone.isAt(web)
  await page.getByText('陆远航').waitFor()
  await page.getByText('与应用通信').tap()
  await page.getByText('标题栏变蓝').tap()
  await expect.poll(colour).toBe('rgb(27, 109, 219)')

  // The address is kept because a new one shows that the page was loaded again after the login was
  // renewed.
  const before = await phone.page.locator('iframe').getAttribute('src')
  await page.getByText('登录已失效').tap()
  await expect.poll(() => phone.page.locator('iframe').getAttribute('src')).not.toBe(before)
  await page.getByText('陆远航').waitFor()
  expect(await server.heard('appReflush')).toHaveLength(1)
  await phone.back()
  await phone.isAt('pages/page/workspace/engineer/index')

  await phone.tap('现场工具')
  await phone.tap('外部工具')
  await page.getByText('别处的网页').waitFor()
  // A white bar and still a single `appReflush` mean that neither message was obeyed; #1b6ddb
  // would have read as rgb(27, 109, 219).
  expect(await colour()).toBe('rgb(255, 255, 255)')
  expect(await server.heard('appReflush')).toHaveLength(1)
})
