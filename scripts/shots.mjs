import { mkdirSync } from 'node:fs'
import { join, relative } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright-core'
import { findChromium } from './chromium.mjs'
import { root } from './installed.mjs'
import { startServer } from './serve.mjs'

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    at: { type: 'string' },
    tap: { type: 'string', multiple: true, default: [] },
    ios: { type: 'boolean' },
    wait: { type: 'string', default: '700' },
  },
})
if (!positionals.length) {
  console.log(`Pictures of pages, as phones of 360 and 430 px width show them:

  npm run shots -- --as 01 pages/page/notice/lists 'pages/page/notice/details?id=3'

  --as 01      logged in as 13900000001 (else as a visitor)
  --tap 更多    taps this text before the picture; can be given several times
  --wait 2000  milliseconds before the picture
  --at URL     takes the pages of a server that runs already`)
  process.exit()
}

const server = values.at ? undefined : await startServer()
const url = values.at ?? server.url
const folder = join(root, '.cache/shots')
mkdirSync(folder, { recursive: true })
const browser = await chromium.launch({ executablePath: findChromium() })

async function shoot(width, height) {
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
  })
  const page = await context.newPage()
  page.on('pageerror', (error) => console.error(`  ${error.stack ?? error}`))
  page.on('console', (message) => message.type() === 'error' && console.error(`  ${message.text()}`))
  await page.goto(url)
  for (const address of positionals) {
    // In a development build the app's modules are at hand by their address.
    await page.evaluate(async (address) => {
      const { openUrl } = await import('/src/platform/pages/index.ts')
      openUrl('/' + address)
    }, address)
    await page.waitForTimeout(Number(values.wait))
    for (const text of values.tap) {
      await page.getByText(text).filter({ visible: true }).last().tap()
      await page.waitForTimeout(Number(values.wait))
    }
    const file = join(folder, `${address.replace(/\?.*/, '').replaceAll('/', '-')}-${width}.png`)
    await page.screenshot({ path: file })
    console.log(relative(process.cwd(), file))
  }
  await context.close()
}

try {
  await Promise.all([shoot(360, 780), shoot(430, 932)])
} finally {
  await browser.close()
  await server?.close()
}
