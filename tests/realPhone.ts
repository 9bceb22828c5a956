import { createHash } from 'node:crypto'
import { cpSync, mkdirSync, mkdtempSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium, type Browser } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { buildApp } from '../scripts/build-app.mjs'
import { findChromium } from '../scripts/chromium.mjs'
import { loginKey } from '../scripts/login-key.mjs'
import { Phone } from './phone'
import { Server } from './server'

/** The host names of the app and of the maker's web pages. */
const NAMES = ['weitu.test', 'pages.weitu.test']
const [app, pages] = NAMES.map((name) => `http://${name}`) as [string, string]

/**
 * The app as the maker's engineers get it, without a desk: under host names of its own, with Chromium's own position
 * and camera, and files that stay on the phone. Each file of journeys that needs it has a server and a browser of its own.
 */
export function realPhones() {
  const folder = mkdtempSync(join(tmpdir(), 'weitu-app-'))
  const server = new Server(folder, NAMES)
  let browser: Browser
  beforeAll(async () => {
    const {
      folder: built,
      code,
      output,
    } = await buildApp({
      VITE_ENV_NAME: 'online',
      VITE_MAIN_HOST: app,
      VITE_PAGES_HOST: pages,
      VITE_LOGIN_KEY: loginKey().publicKey,
    })
    if (code) throw new Error(output)
    cpSync(built, folder, { recursive: true })
    await server.start()
    const { host } = new URL(server.url)
    const args = [
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      `--host-resolver-rules=${NAMES.map((name) => `MAP ${name} ${host}`).join()}`,
      // Camera, place and kept files want a certificate.
      `--unsafely-treat-insecure-origin-as-secure=${app},${pages}`,
    ]
    browser = await chromium.launch({ executablePath: findChromium({ whole: true }), args })
  }, 600_000)
  afterAll(async () => {
    await browser?.close()
    server.clean()
    rmSync(folder, { recursive: true, force: true })
  })

  /** As `journey`, on such a phone at the development server's site. `old`: an iPhone with iOS 17, as Chromium plays one. `keeps`: the app's files stay on the phone. */
  function journey(
    name: string,
    go: (phone: Phone) => Promise<void>,
    { old = false, keeps = true } = {},
  ): void {
    test(
      name,
      async () => {
        if (!server.runs) await server.start()
        await server.reset()
        const options = {
          serviceWorkers: keeps ? ('allow' as const) : ('block' as const),
          permissions: ['geolocation', 'camera'],
          geolocation: { longitude: 120.7342, latitude: 31.2764, accuracy: 12 },
          ...(old && { userAgent: IPHONE }),
        }
        const phone = await Phone.on(browser, server, options, old ? forget : undefined)
        try {
          await go(phone)
          expect(phone.problems).toEqual([])
        } catch (error) {
          mkdirSync('.cache/journeys', { recursive: true })
          const told = await phone.remember(`.cache/journeys/${name.replace(/\W+/g, '-')}.png`)
          if (error instanceof Error) error.message += `\n\n${[told, ...phone.problems].join('\n')}`
          throw error
        } finally {
          await phone.putAway()
        }
      },
      300_000,
    )
  }

  return {
    server,
    journey,
    /** Puts a new version in the place of the old one: its file with these words says others. Answers how its new files end. */
    release: (words: string, others: string) => release(folder, words, others),
  }
}

const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.0 Mobile/15E148 Safari/604.1'

/** What its browser lacks. */
function forget(): void {
  const all = globalThis as unknown as Record<string, unknown>
  for (const name of [
    'FileSystemWritableFileStream',
    'ImageDecoder',
    'MediaStreamTrackGenerator',
    'MediaStreamTrackProcessor',
    'requestIdleCallback',
    'scheduler',
  ])
    delete all[name]
  delete (FileSystemFileHandle.prototype as Partial<FileSystemFileHandle>).createWritable
  delete (Element.prototype as Partial<Element>).requestFullscreen
  delete (Element.prototype as Partial<Element>).checkVisibility
  const lacking = ['connection', 'vibrate', 'wakeLock', 'setAppBadge', 'clearAppBadge']
  for (const name of lacking) delete (Navigator.prototype as unknown as Record<string, unknown>)[name]
}

let releases = 0
function release(folder: string, words: string, others: string): string {
  const end = `new${++releases}.js`
  const assets = join(folder, 'assets')
  /** Gives the file in which these words stand a new name, as a build does. */
  const change = (words: string, others: string) => {
    const name = readdirSync(assets).find(
      (file) => file.endsWith('.js') && readFileSync(join(assets, file), 'utf8').includes(words),
    )!
    const next = name.replace(/.{4}\.js$/, end)
    const text = readFileSync(join(assets, name), 'utf8')
    rmSync(join(assets, name))
    writeFileSync(join(assets, next), text.replaceAll(words, others))
    return [name, next] as const
  }
  const page = change(words, others)
  // Only the list of all pages names it.
  const list = change(...page)
  const rename = (text: string) => text.replaceAll(`"/assets/${list[0]}"`, `"/assets/${list[1]}"`)
  const before = readFileSync(join(folder, 'index.html'), 'utf8')
  const after = rename(before).replace(markOf(before), markOf(rename(before)))
  writeFileSync(join(folder, 'index.html'), after)
  const worker = readFileSync(join(folder, 'sw.js'), 'utf8')
    .replace(JSON.stringify(before), () => JSON.stringify(after))
    .replaceAll(`"/assets/${page[0]}"`, `"/assets/${page[1]}"`)
  writeFileSync(join(folder, 'sw.js'), rename(worker))
  return end
}

/** The page's policy names its map of files by this mark. */
const markOf = (page: string) =>
  createHash('sha256')
    .update(/<script type="importmap">(.*?)<\/script>/s.exec(page)![1]!)
    .digest('base64')

/** Logs in as a user does who has no desk. */
export async function logIn(phone: Phone, number = '13900000001'): Promise<void> {
  await phone.passGuide()
  await phone.type('请输入手机号', number)
  await phone.page.getByRole('checkbox').tap()
  await phone.tap('获取验证码')
  await phone.type('请输入验证码', '246810')
  await phone.tap('登录')
  await phone.isAt('pages/page/workspace/engineer/index')
}

/** What a site needs has arrived on the phone; `whole`: all of the app. */
export async function isKept(phone: Phone, { whole = false, seconds = 120 } = {}): Promise<void> {
  const kept = () =>
    phone.page.evaluate(async (name) => !!(await caches.match(name)), whole ? '/settled' : '/')
  await expect.poll(kept, { timeout: seconds * 1000, interval: 500 }).toBe(true)
}
