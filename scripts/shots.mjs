import { mkdirSync } from 'node:fs'
import { join, relative } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright-core'
import { findChromium } from './chromium.mjs'
import { root } from './installed.mjs'
import { illegible } from './legible.mjs'
import { startServer } from './serve.mjs'

const { values, positionals: addresses } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    at: { type: 'string' },
    tap: { type: 'string', multiple: true, default: [] },
    wait: { type: 'string', default: '700' },
  },
})
if (!addresses.length) {
  console.log(`Pictures of pages, as phones of 360 and 430 px width show them side by side, and what on them is too pale to be
read in the sun, too small for a finger, too wide, or without a name for who can't see it:

  npm run shots -- --as 01 pages/page/notice/lists 'pages/page/notice/details?id=3'

  .            in place of an address: the page that the app shows by itself
  --as 01      logged in as 13900000001 (else as a visitor)
  --tap 更多    taps this text before the picture; can be given several times
  --wait 2000  milliseconds before the picture
  --at URL     takes the pages of a server that runs already, which is quicker`)
  process.exit()
}

// The phones are in China, and so is their server.
process.env.TZ = 'Asia/Shanghai'
const folder = join(root, '.cache/shots')
mkdirSync(folder, { recursive: true })
const [server, browser] = await Promise.all([
  values.at ? { url: values.at, close() {} } : startServer(),
  chromium.launch({ executablePath: findChromium() }),
])
const told = new Set()
const tell = (text) => !told.has(text) && told.add(text) && console.error(`  ${text}`)

try {
  // Phones log in one after another: a login ends the same person's earlier one.
  const pictures = addresses.map(() => [])
  for (const [width, height] of [
    [360, 780],
    [430, 932],
  ]) {
    const phone = await openPhone(width, height)
    for (const [index, address] of addresses.entries()) pictures[index].push(await shoot(phone, address))
    await phone.context().close()
  }
  for (const [index, address] of addresses.entries()) {
    const name = address === '.' ? 'first' : address.replace(/\?.*/, '').replaceAll('/', '-')
    const file = join(folder, `${name}.png`)
    await besideEachOther(pictures[index], file)
    console.log(relative(process.cwd(), file))
  }
} finally {
  await browser.close()
  await server.close()
}

async function openPhone(width, height) {
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
  })
  const page = await context.newPage()
  page.on('pageerror', (error) => tell(error.stack ?? error))
  page.on('console', (message) => message.type() === 'error' && tell(message.text()))
  await page.goto(server.url)
  if (values.as) await page.evaluate(logIn, `139000000${values.as}`)
  return page
}

async function logIn(phone) {
  while (!window.desk?.logInAs) await new Promise((resolve) => setTimeout(resolve, 50))
  await window.desk.logInAs(phone, '246810')
}

async function shoot(page, address) {
  // In a development build the app's modules can be imported by their address.
  const openPage = async (url) => (await import('/src/platform/pages/index.ts')).openUrl(url)
  if (address !== '.') await page.evaluate(openPage, `/${address}`)
  await page.waitForTimeout(Number(values.wait))
  for (const text of values.tap) {
    await page.getByText(text).filter({ visible: true }).last().tap()
    await page.waitForTimeout(Number(values.wait))
  }
  for (const complaint of await page.evaluate(illegible)) tell(`${address}: ${complaint}`)
  return page.screenshot()
}

async function besideEachOther(pictures, file) {
  const page = await browser.newPage({ viewport: { width: 1620, height: 1864 } })
  const images = pictures.map((picture) => `<img src="data:image/png;base64,${picture.toString('base64')}">`)
  await page.setContent(
    `<body style="margin:0;background:#888;display:flex;gap:40px;align-items:start">${images.join('')}`,
  )
  await page.screenshot({ path: file })
  await page.close()
}
