import { openLine } from '../../scripts/line.mjs'
import { NAMES, buildForEngineers, findNginx, startWebServer } from '../../scripts/web-server.mjs'

const workbench = 'pages/page/workspace/engineer/index'
const orders = 'pages/page/suborder/list/index'
const order = 'pages/page/suborder/list/serviceDetails'

/**
 * A new engineer's first day with one bar of signal, in the build that he gets: seconds from each tap until he sees what
 * he tapped for.
 */
export default async function ({ phone, server, figure }) {
  if (!findNginx())
    return console.log(
      '– One bar of signal: not measured, since nginx is missing (sudo apt-get install nginx)',
    )
  process.env.SHOWN_AT = NAMES.join()
  const app = await buildForEngineers()
  const web = await startWebServer({ app, port: server.port })

  /** Walks that day on such a line. `alone`: nothing is loaded but what he looks at. */
  async function day({ rate, delay, alone = false }) {
    const line = await openLine({ to: web.path, rate, delay })
    const names = NAMES.map((name) => `MAP ${name} 127.0.0.1:${line.port}`).join()
    const { open } = await phone({ args: [`--host-resolver-rules=${names}`, web.trust] })
    const page = await open('')
    page.setDefaultTimeout(200_000)
    if (alone)
      await page.addInitScript(() => (navigator.serviceWorker.register = () => new Promise(() => {})))
    const at = (address) => page.locator(`[data-page="${address}"]:not(.unseen)`)
    const button = (name) => page.getByRole('button', { name, exact: true })
    const seconds = {}
    async function step(name, act, content) {
      const begun = performance.now()
      await act()
      await content.first().waitFor()
      seconds[name] = (performance.now() - begun) / 1000
      // He looks at it.
      await page.waitForTimeout(2000)
    }
    const opened = performance.now()
    /** Seconds until what a site needs is on the phone. */
    async function kept() {
      const there = () => page.evaluate(async () => !!(await caches.match('/'))).catch(() => false)
      while (!(await there())) await page.waitForTimeout(500)
      return (performance.now() - opened) / 1000
    }

    await step('consent', () => page.goto(`https://${NAMES[0]}`, { waitUntil: 'commit' }), button('同意'))
    const keeping = alone ? 0 : kept()
    await button('同意').tap()
    await step('login', () => page.getByText('跳过').tap(), at('pages/login/login').locator('input'))
    await page.getByPlaceholder('请输入手机号').fill('13900000001')
    await page.getByRole('checkbox').tap()
    // The code comes by a message.
    await page.waitForTimeout(8000)
    await page.getByPlaceholder('请输入验证码').fill('246810')
    await step('workbench', () => button('登录').tap(), at(workbench).getByRole('tablist'))
    const tab = page.getByText('工单', { exact: true }).filter({ visible: true }).last()
    await step('orders', () => tab.tap(), at(orders).locator('.order'))
    await step('order', () => at(orders).locator('.order').first().tap(), at(order).getByText('任务清单'))
    // The first order of a day asks him something, which the back key closes first.
    while (!(await at(orders).count())) {
      await page.goBack()
      await page.waitForTimeout(1000)
    }
    await step('next', () => at(orders).locator('.order').nth(1).tap(), at(order).getByText('任务清单'))
    seconds.kept = await keeping
    await page.context().close()
    await line.close()
    return seconds
  }

  const bar = { rate: 25_000, delay: 400 }
  const days = [{ ...bar, alone: true }, bar, { rate: 1_500_000, delay: 50 }]
  const walked = []
  try {
    for (const line of days) walked.push(await day(line))
  } finally {
    await web.close()
  }
  const [alone, found, good] = walked

  figure('One bar of signal: the question for his consent', found.consent, 7, 's')
  for (const [step, name] of [
    ['workbench', 'from the login to the workbench'],
    ['orders', 'the list of orders'],
    ['order', 'the first order'],
    ['next', 'the next order'],
  ]) {
    const told = `One bar of signal: ${name} (${found[step].toFixed(1)} s)`
    // Nobody waits for what takes less than a second.
    const ratio = Math.max(found[step], 1) / Math.max(alone[step], 1)
    figure(told, ratio, 1.3, '× on a phone that loads nothing else')
  }
  figure('One bar of signal: until the app works at a site without any', found.kept, 120, 's')
  figure('The same on a good line', good.kept, 15, 's')
}
