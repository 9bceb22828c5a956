import { mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { availableParallelism, loadavg, tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium } from 'playwright-core'
import { buildApp } from './build-app.mjs'
import { hear } from './check.mjs'
import { findChromium, installChromium } from './chromium.mjs'
import { installPackages, root } from './installed.mjs'
import { startServer } from './serve.mjs'

// `npm run bench` measures the performance of the production build on a throttled processor (four times slower;
// workers run at full speed); `npm run bench -- start` runs only tests/bench/start.mjs. It fails when a figure is
// above its limit.

const wanted = process.argv.slice(2)
await installPackages()
await installChromium()
const app = await buildApp()
if (app.code) throw new Error(app.output)
for (const page of ['bare', 'app', 'parts']) {
  const outDir = join(app.folder, 'bench')
  const command = `vite build --bypass-lock --config tests/bench/vite.config.ts --outDir ${outDir} --logLevel warn`
  const { code, output } = await hear(command, { BENCH_PAGE: page })
  if (code) throw new Error(output)
}

const server = await startServer({ built: app.folder })
let phones = []
let failed = 0

/**
 * Opens a browser profile of its own, as a real phone has its own disk. `bare`: without the service worker, so it
 * keeps no app files. `args` are those of the browser.
 */
async function phone({ bare = false, args = [] } = {}) {
  const disk = mkdtempSync(join(tmpdir(), 'bench-'))
  const context = await chromium.launchPersistentContext(disk, {
    executablePath: findChromium({ whole: true }),
    viewport: { width: 360, height: 780 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    serviceWorkers: bare ? 'block' : 'allow',
    args,
  })
  phones.push(async () => {
    await context.close()
    rmSync(disk, { recursive: true, force: true })
  })
  await context.addInitScript(addClock)
  const self = {
    context,
    /** Opens a new window whose processor is throttled from the first moment. */
    async open(path = '/') {
      const page = await context.newPage()
      const devtools = await context.newCDPSession(page)
      await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
      if (path) await page.goto(server.url + path)
      return page
    },
    /**
     * Makes the page report, at each start from now on, when the element that `selector` finds has been painted. The
     * page reports by itself, because polling it would slow the start down.
     */
    async starts(page, selector) {
      await page.addInitScript(
        (selector) =>
          window
            .painted(() => document.querySelector(selector)?.checkVisibility())
            .then((time) => console.debug(`${selector} seen ${time}`)),
        selector,
      )
      return async (begin) => {
        const told = page.waitForEvent('console', (message) => message.text().startsWith(`${selector} seen`))
        await begin()
        return Number((await told).text().split(' ').at(-1))
      }
    },
    /** Measures how long a new window takes from its opening until the element of `selector` has been painted. */
    async start(path, selector, { slow = false } = {}) {
      const page = await self.open('')
      if (slow) {
        const devtools = await context.newCDPSession(page)
        const rate = (1.6 * 1024 * 1024) / 8
        const line = { offline: false, latency: 150, downloadThroughput: rate, uploadThroughput: rate }
        await devtools.send('Network.emulateNetworkConditions', line)
      }
      const time = await (await self.starts(page, selector))(() => page.goto(server.url + path))
      await page.close()
      return time
    },
    /** Waits until the service worker has stored the app's own files on the phone. */
    async keeps(page) {
      const kept = () => page.evaluate(async () => !!(await caches.match('/settled')))
      while (!(await kept())) await page.waitForTimeout(500)
    },
  }
  return self
}

/** Closes all browsers, so that the next measurement has the machine for itself. */
async function putAway() {
  await Promise.all(phones.map((end) => end()))
  phones = []
}

/** Adds `painted(look)` to every page: it resolves when the element that `look` finds has been painted. */
function addClock() {
  window.painted = (look) =>
    new Promise((resolve, reject) => {
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => resolve(performance.now())
      const started = performance.now()
      const check = () => {
        if (look()) port2.postMessage(0)
        else if (performance.now() - started < 30_000) requestAnimationFrame(check)
        else reject(new Error(`Never shown: ${look}; the page says ${document.body.innerText}`))
      }
      requestAnimationFrame(check)
    })
}

const median = (values) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]

/** Runs the variants in turn, so that other load on the machine hits all of them alike, and returns their medians. */
async function inTurn(rounds, ways) {
  const found = Object.fromEntries(Object.keys(ways).map((name) => [name, []]))
  for (let round = 0; round <= rounds; round++)
    for (const [name, way] of Object.entries(ways)) {
      const value = await way()
      if (round) found[name].push(value) // the first round only warms up
    }
  return Object.fromEntries(Object.entries(found).map(([name, values]) => [name, median(values)]))
}

function figure(name, value, limit, unit) {
  const good = value <= limit
  if (!good) failed++
  const round = (number) => (number < 10 ? number.toFixed(2) : number.toFixed(0))
  console.log(`${good ? '✓' : '✗'} ${name}: ${round(value)} ${unit} (at most ${limit})`)
}

const busy = loadavg()[0] / availableParallelism()
if (busy > 0.7)
  console.log(`This machine is busy with other work (${busy.toFixed(1)} × its processors): times say little.`)

const folder = join(root, 'tests/bench')
try {
  for (const file of readdirSync(folder)
    .filter((name) => name.endsWith('.mjs'))
    .sort()) {
    if (wanted.length && !wanted.includes(file.replace('.mjs', ''))) continue
    const { default: measure } = await import(pathToFileURL(join(folder, file)))
    await measure({ phone, server, inTurn, median, figure })
    await putAway()
  }
} finally {
  await putAway()
  await server.close()
}
process.exit(failed ? 1 : 0)
