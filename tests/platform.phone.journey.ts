/*
 * Checks that windows of one browser act as separate phones, both in who is logged in and in which
 * files they hold. The first journey works through the app's own desk object; the second bundles
 * the file module with vite, serves it under the app's origin and calls it from pages named by
 * ?phone=. Closing a page and opening another under the same name stands for a restart.
 */
import type { Page } from 'playwright-core'
import { build, type Rolldown } from 'vite'
import { expect } from 'vitest'
import type { Desk } from '@/platform/desk'
import type { files as Files } from '@/platform/files'
import { journey } from './journey'

declare const desk: Desk
declare const files: typeof Files

const user = (page: Page) => page.evaluate(() => desk.user!())
const logIn = (page: Page, phone: string) => page.evaluate((phone) => desk.logInAs!(phone, '246810'), phone)

journey('two windows of one browser are two phones, each with its own user', async ({ phone, server }) => {
  const first = phone.page
  const second = await first.context().newPage()
  await second.goto(server.url)
  await logIn(first, '13900000001')
  await logIn(second, '13900000000')
  // Both logins come before both reloads, so a user kept in storage shared by the windows would
  // show the same number twice.
  await Promise.all([first.reload(), second.reload()])
  await expect.poll(() => user(second)).toBe('13900000000')
  await expect.poll(() => user(first)).toBe('13900000001')
})

/** What the app keeps files with, as a script for any page of the same origin. */
async function filesScript(): Promise<string> {
  const entry = 'files-of-the-phone'
  const { output } = (await build({
    logLevel: 'silent',
    plugins: [
      {
        name: entry,
        resolveId: (id) => (id === entry ? entry : undefined),
        // The entry exists only in memory: it resolves to itself, and its source puts files on
        // window, where the pages reach it.
        load: (id) =>
          id === entry ? `import { files } from '@/platform/files'; window.files = files` : null,
      },
    ],
    build: { write: false, rolldownOptions: { input: entry, output: { codeSplitting: false } } },
  })) as Rolldown.RolldownOutput
  // Without code splitting the whole bundle is the first output.
  return output[0].code
}

journey(
  'files keep their names and contents through a restart, on their own phone',
  async ({ phone, server }) => {
    const body = await filesScript()
    await phone.page
      .context()
      .route('**/files.js', (route) => route.fulfill({ contentType: 'text/javascript', body }))
    const start = async (name: string) => {
      const page = await phone.page.context().newPage()
      await page.goto(`${server.url}/?phone=${name}`)
      await page.addScriptTag({ type: 'module', url: '/files.js' })
      await page.waitForFunction(() => 'files' in window)
      return page
    }

    const page = await start('one')
    const paths = await page.evaluate(() =>
      Promise.all(
        ['屋顶 A&B.jpg', '屋顶 A&B.jpg', '../../a.txt', '..'].map((name, index) =>
          files.save(new Blob([`${index}`]), name),
        ),
      ),
    )
    // Equal names get a number, slashes become underscores, and '..' gets a prefix. The four are
    // saved at once, so the numbering must hold for saves that overlap.
    expect(paths).toEqual(
      ['屋顶 A&B.jpg', '屋顶 A&B(1).jpg', '.._.._a.txt', 'file..'].map((name) => `phone:/files/${name}`),
    )
    await page.close()

    const again = await start('one')
    const found = await again.evaluate(async (paths) => {
      const address = await files.url(paths[0]!)
      const texts = await Promise.all(
        [fetch(address), ...paths.map(files.read)].map(async (one) => (await one).text()),
      )
      await files.remove(paths[0]!)
      // If url refuses the removed path, the old address is tried instead, and that must fail too.
      const gone = await fetch(await files.url(paths[0]!).catch(() => address)).catch(() => 'gone')
      return { texts, gone, left: (await files.list()).length }
    }, paths)
    expect(found).toEqual({ texts: ['0', '0', '1', '2', '3'], gone: 'gone', left: 3 })

    // A picture far down the page still loads when its file is deleted.
    const shown = await again.evaluate(async () => {
      const canvas = document.createElement('canvas')
      const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
      const path = await files.save(drawn!, 'a.png')
      const image = document.body.appendChild(new Image())
      image.loading = 'lazy'
      image.style.marginTop = '9000px'
      const event = new Promise<string>((resolve) => {
        // Both events settle the promise, so a failed load reads 'error' instead of hanging.
        image.onload = image.onerror = (one) => resolve((one as Event).type)
      })
      image.src = await files.url(path)
      await files.remove(path)
      // Lazy and 9000px down, the picture is not due to load until now, after its file was
      // removed.
      image.scrollIntoView()
      return [await event, (await files.list()).length]
    })
    expect(shown).toEqual(['load', 3])

    const other = await start('two')
    expect(await other.evaluate(() => files.list())).toEqual([])
  },
)
