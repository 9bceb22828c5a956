import { readFileSync } from 'node:fs'
import type { Browser, BrowserContext, BrowserContextOptions, Locator, Page, Response } from 'playwright-core'
import { expect } from 'vitest'
import type { Server } from './server'

/** How long an action may take, in milliseconds: a busy machine is slow. */
const patience = 30_000

/** A phone in somebody's hand. What is found by its text is what the user sees now, the topmost of it. */
export class Phone {
  page!: Page
  /** What went wrong behind the user's back; any of it fails the journey. */
  readonly problems: string[] = []
  private readonly requests: string[] = []

  private constructor(
    private readonly context: BrowserContext,
    private readonly server: Server,
  ) {}

  static async on(
    browser: Browser,
    server: Server,
    more: BrowserContextOptions = {},
    before?: () => void,
  ): Promise<Phone> {
    const context = await browser.newContext({
      viewport: { width: 360, height: 780 },
      deviceScaleFactor: 2,
      isMobile: true,
      hasTouch: true,
      locale: 'zh-CN',
      timezoneId: 'Asia/Shanghai',
      // Nothing of one journey is to stay for another.
      serviceWorkers: 'block',
      ...more,
    })
    context.setDefaultTimeout(patience)
    // Runs in each page before the app does.
    if (before) await context.addInitScript(before)
    const phone = new Phone(context, server)
    await phone.start()
    return phone
  }

  /** Opens the app; a phone that is in use closes it first, as a restart does. */
  async start(): Promise<void> {
    await this.page?.close()
    this.page = await this.context.newPage()
    this.page.on('pageerror', (error) => this.problems.push(error.stack ?? String(error)))
    this.page.on('console', (message) => {
      if (message.type() !== 'error') return
      const told = /^(Failed to load resource|WebSocket connection to)/.test(message.text())
      if (!told || !this.server.troubled) this.problems.push(`${message.text()} (${message.location().url})`)
    })
    this.page.on('response', (response) => this.hear(response))
    this.page.on('requestfailed', (request) =>
      this.requests.push(`${request.method()} ${request.url()} failed: ${request.failure()?.errorText}`),
    )
    // Comes over the first order of each day, whichever that is.
    const notice = this.page.getByRole('dialog', { name: '开工提醒' })
    await this.page.addLocatorHandler(notice, async () => {
      // It may be fading already.
      const close = notice.getByRole('button', { name: '关闭' })
      await close.tap({ timeout: 5000 }).catch(() => {})
    })
    // Comes over the chats once a day, until the phone lets them show over other apps.
    const overlay = this.page.getByRole('dialog').filter({ hasText: '申请获取悬浮窗权限' })
    await this.page.addLocatorHandler(overlay, async () => {
      await overlay
        .getByRole('button', { name: '取消' })
        .tap({ timeout: 5000 })
        .catch(() => {})
    })
    // By its name: the closed window may hold it a moment longer, and the app would take this for another phone.
    await this.page.goto(`${this.server.door}?phone=1`)
  }

  private hear(response: Response): void {
    const { pathname } = new URL(response.url())
    if (!/^\/+(api|system)/.test(pathname)) return
    this.requests.push(`${response.request().method()} ${pathname} ${response.status()}`)
    if (response.status() === 501) this.problems.push(`Nothing answers ${pathname}`)
  }

  /** The app ends without a chance to save anything, as by an empty battery. */
  async crash(): Promise<void> {
    const crashed = this.page.waitForEvent('crash')
    const browser = await this.context.newCDPSession(this.page)
    void browser.send('Page.crash').catch(() => {})
    await crashed
  }

  async reload(): Promise<void> {
    await this.page.reload()
  }

  /** The phone's back key. */
  async back(): Promise<void> {
    await this.page.evaluate(() => history.back())
  }

  /** From the next start on, the phone needs half a second to open its storage, as an old or a full one does. */
  async opensSlowly(): Promise<void> {
    await this.page.addInitScript(() => {
      let opening: Promise<unknown> | undefined
      const after = (opened: unknown) => new Promise((done) => setTimeout(() => done(opened), 500))
      Object.defineProperty(window, 'storageOpening', {
        get: () => opening,
        set(given?: Promise<unknown>) {
          opening = given?.then(after)
        },
      })
    })
  }

  /** A guest's network, or a proxy, that lets ordinary requests pass, and no web socket until `false`. */
  async barsSockets(are = true): Promise<void> {
    this.server.troubled = true
    if (!are) return this.page.evaluate(() => sessionStorage.removeItem('barred'))
    await this.page.addInitScript(() => {
      sessionStorage.setItem('barred', 'yes')
      window.WebSocket = class extends WebSocket {
        constructor(address: string | URL) {
          super(sessionStorage.getItem('barred') ? 'ws://127.0.0.1:1' : address)
        }
      }
    })
    await this.reload()
  }

  async offline(off = true): Promise<void> {
    this.server.troubled = true
    await this.context.setOffline(off)
  }

  /**
   * Dark, in the pocket: the browser halts the app where it stands, and what comes over its line waits. What is returned
   * takes it out again.
   */
  async pocket(): Promise<() => Promise<void>> {
    await this.hide(true)
    const browser = await this.context.newCDPSession(this.page)
    await browser.send('Debugger.enable')
    await browser.send('Debugger.pause')
    // It halts with the next line that runs.
    void browser.send('Runtime.evaluate', { expression: '0' }).catch(() => {})
    return async () => {
      await browser.detach()
      await this.hide(false)
    }
  }

  private hide(hidden: boolean): Promise<void> {
    return this.page.evaluate((hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, hidden)
  }

  /** Put away, carried to another place, and taken out again so many hours later. */
  async travel(place: string, hours: number): Promise<void> {
    await this.hide(true)
    const { now } = (await this.server.turn('clock', { by: hours * 3_600_000 })) as { now: number }
    const clock = now - Date.now()
    await this.page.evaluate((there) => void Object.assign(window.desk!, there), { place, clock })
    await this.hide(false)
  }

  /** The server does what it is asked next at this address, but the phone doesn't hear of it. */
  async losesAnswer({ address }: { address: string }): Promise<void> {
    this.server.troubled = true
    await this.page.route(
      `**${address}`,
      async (route) => {
        await route.fetch()
        await route.abort()
      },
      { times: 1 },
    )
  }

  /** Something with this text on it, or by this name: a button, a link, an entry. */
  find(text: string | RegExp): Locator {
    return this.all(text).last()
  }
  private all(text: string | RegExp): Locator {
    const exact = typeof text === 'string'
    return this.page
      .getByRole('button', { name: text, exact })
      .or(this.page.getByRole('tab', { name: text, exact }))
      .or(this.page.getByText(text, { exact }))
      .filter({ visible: true })
  }

  async tap(text: string | RegExp): Promise<void> {
    // Nothing happens by a tap on a title, which often reads like the button below it.
    const title = 'h1, h1 :not(button, button *)'
    const found = this.all(text)
      .and(this.page.locator(`:not(${title})`))
      .last()
    // What is found may go away before the finger is there, as a closing sheet does: then it looks again.
    const last = Date.now() + patience
    // No trial tap: on a slow machine one that times out can still come through.
    const inReach = () => found.scrollIntoViewIfNeeded({ timeout: 2000 })
    while (await inReach().catch((error: Error) => error)) if (Date.now() > last) break
    await found.tap({ timeout: patience }).catch(async (error: Error) => {
      if (!(await found.count()) && (await this.all(text).and(this.page.locator(title)).count()))
        error.message = `${text} is only a title here, which can't be tapped\n${error.message}`
      const dialogs = this.page.getByRole('dialog').filter({ visible: true })
      const above = (await dialogs.allInnerTexts()).at(-1)
      if (above) error.message = `The user can't tap ${text} while he is asked: ${above}\n${error.message}`
      throw error
    })
  }

  /** Fills the field with this label or placeholder. */
  async type(field: string | RegExp, text: string): Promise<void> {
    await this.field(field).fill(text)
  }

  field(name: string | RegExp): Locator {
    return this.page.getByLabel(name).or(this.page.getByPlaceholder(name)).filter({ visible: true }).last()
  }

  async sees(text: string | RegExp): Promise<void> {
    const found = this.page.getByText(text).filter({ visible: true }).first()
    await found.waitFor().catch(async () => {
      const fields = await this.page.locator('input, textarea').filter({ visible: true }).all()
      const values = await Promise.all(fields.map((field) => field.inputValue()))
      const entered = values.find((value) => value.match(text))
      const hint = entered ? `, but a field with "${entered}": ask for its inputValue()` : ''
      expect.fail(`The user doesn't see ${text}${hint}`)
    })
  }

  async seesNot(text: string | RegExp): Promise<void> {
    const found = this.page.getByText(text).filter({ visible: true }).first()
    await found.waitFor({ state: 'hidden' }).catch(() => expect.fail(`The user still sees ${text}`))
  }

  /** Waits until the page with this address is on top. */
  async isAt(address: string): Promise<void> {
    await expect.poll(() => this.address(), { timeout: patience }).toBe(address)
  }

  /** The address of the page on top; none while pages move, since taps wait then. */
  async address(): Promise<string | null> {
    return this.page.evaluate(() => {
      if (document.querySelector('.pages > .shield')) return null
      return (
        [...document.querySelectorAll<HTMLElement>('.page[data-page]:not(.unseen)')].at(-1)?.dataset.page ??
        null
      )
    })
  }

  /** A new phone's first start: agrees, and leaves the guide for the login page. */
  async passGuide(): Promise<void> {
    await this.isAt('pages/init/guide')
    await this.tap('同意')
    await this.tap('跳过')
    await this.isAt('pages/login/login')
  }

  /**
   * Logs in at once, as one of the seeded accounts ("01") or with a whole number, on a new phone too. Who begins in
   * the community is asked for its terms there, and puts them off unless the journey is about them.
   */
  async logIn(who: string, { terms = false } = {}): Promise<void> {
    const number = who.length === 2 ? `139000000${who}` : who
    await this.page.waitForFunction(() => window.desk?.logInAs)
    await this.page.evaluate((number) => window.desk!.logInAs!(number, '246810'), number)
    await expect.poll(() => this.address(), { timeout: patience }).toMatch(/^(?!pages\/(login|init))/)
    if (!terms && (await this.address())?.endsWith('/ecologicalCommunity')) await this.putOffTerms()
  }

  /** Whoever begins in the community, after a login or a start of the app, is asked for its terms. */
  async putOffTerms(): Promise<void> {
    await this.sees('社区公约与隐私说明')
    await this.tap('不同意')
    await this.seesNot('社区公约与隐私说明')
  }

  /** Whoever has no photo of his face yet is led to it after his login, and has no time now. */
  async putOffPhoto(): Promise<void> {
    await this.tap('好的')
    await this.isAt('pages/login/recentPhotos')
    await this.back()
  }

  /** Enters the chats for the first time, by their tab, and opens one by its name. */
  async openChat(name: string): Promise<void> {
    await this.tap(/沟通$/)
    await this.tap('同意并使用')
    // A question that comes just then may take the tap.
    const opened = async () => {
      if ((await this.address()) === 'pages/page/im/home') await this.tap(name)
      return this.address()
    }
    await expect.poll(opened, { timeout: patience, interval: 1000 }).toBe('pages/page/im/pages/chat/index')
  }

  /** So many photos are what the album offers next. */
  async fillAlbum(count: number): Promise<void> {
    await this.page.evaluate(
      ([photo, count]) => {
        const bytes = Uint8Array.from(atob(photo), (sign) => sign.charCodeAt(0))
        window.desk!.album = Array.from(
          { length: count },
          (_, index) => new File([bytes], `照片${index + 1}.jpg`),
        )
      },
      [readFileSync('tests/photo.jpg').toString('base64'), count] as const,
    )
  }

  /** Holds something before the camera: a box with this label, or else a paper of this name. */
  async holdUp(name: string, kind: 'boxed' | 'scene' = 'boxed'): Promise<void> {
    await this.page.evaluate(async (address) => {
      const picture = new Image()
      picture.src = address
      await picture.decode()
      const canvas = new OffscreenCanvas(1600, 1200)
      canvas.getContext('2d')!.drawImage(picture, 0, 0, 1600, 1200)
      window.desk!.camera = await canvas.convertToBlob({ type: 'image/jpeg' })
    }, `/dev/${kind}/${name}`)
  }

  /** Signs on the page that asks for it. */
  async sign(): Promise<void> {
    const sheet = this.page.getByLabel('签名区')
    await sheet.waitFor()
    const { x, y, width, height } = (await sheet.boundingBox())!
    const { mouse } = this.page
    await mouse.move(x + width * 0.4, y + height * 0.5)
    await mouse.down()
    for (let step = 1; step <= 12; step++)
      await mouse.move(x + width * (0.4 + 0.02 * (step % 4)), y + height * (0.5 + 0.03 * step))
    await mouse.up()
    await this.tap('完成')
  }

  /** Nothing lies over what needs the whole screen, though a notice has come. */
  async holdsNotices(push: () => Promise<unknown>): Promise<void> {
    const banners = this.page.locator('.banner')
    await expect.poll(() => banners.count()).toBe(0)
    await push()
    await new Promise((done) => setTimeout(done, 1000))
    expect(await banners.count()).toBe(0)
  }

  /** In a call: the picture of somebody else moves. */
  async seesMoving(name: string): Promise<void> {
    const moves = () =>
      this.page
        .getByRole('dialog', { name: '通话' })
        .getByLabel(name)
        .last()
        .evaluate((video: HTMLVideoElement) => video.currentTime)
    await expect.poll(moves, { timeout: 30_000 }).toBeGreaterThan(0.5)
  }

  /** For a failed journey: what was on the screen, and what it asked last. */
  async remember(file: string): Promise<string> {
    await this.page.screenshot({ path: file }).catch(() => {})
    return [`Picture: ${file}`, 'Last calls:', ...this.requests.slice(-12)].join('\n  ')
  }

  async putAway(): Promise<void> {
    // A call that a journey holds back may still be under way.
    await this.page.unrouteAll({ behavior: 'ignoreErrors' }).catch(() => {})
    await this.context.close()
  }
}
