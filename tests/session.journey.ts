/*
 * Checks how long a login lives: through a reload and restarts, through an expiry just before a
 * submit, and until the same account logs in on another phone. The journeys look at the screens
 * and also at the requests the server heard, which tell a resumed login from a new one. The last
 * one reads the phone's IndexedDB through `onDisk` to see customer data arrive and disappear.
 */
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

const account = '13900000001'
const centre = 'pages/page/personal/personalCenter/index'

journey(
  'a login outlives a reload, a restart of the phone and one of the server',
  async ({ phone, server }) => {
    await phone.logIn('01')
    await phone.tap('我的')
    await phone.isAt(centre)
    await phone.reload()
    await phone.isAt(centre)
    await server.restart()
    await phone.start()
    await phone.isAt('pages/page/workspace/engineer/index')
    await phone.tap('我的')
    await phone.sees('陆远航')
    // Zero shows that the kept login was resumed and not quietly replaced by a new one.
    expect(await server.heard('codeLogin')).toHaveLength(0)
  },
)

journey(
  'a login that expires in the middle of a submit is renewed, and the submit arrives',
  async ({ phone, server }) => {
    await phone.logIn('01')
    await phone.tap('我的')
    await phone.tap('公告')
    const unread = phone.page.locator('.unread-row')
    await unread.first().waitFor()
    await server.turn('session', { account, do: 'expire' })
    await phone.tap('全部已读')
    await unread.first().waitFor({ state: 'detached' })
    expect(await server.heard('appReflush')).toHaveLength(1)
    // The line may have renewed the login a moment before the submit.
    const tries = await server.heard('readingAllNotice')
    // A try answered with 1401 was refused and doesn't count. With a refusal first the list holds
    // two tries and one remains; with an early renewal it holds just one.
    expect(tries.filter(({ answer }) => answer?.status !== 1401)).toHaveLength(1)
  },
)

/** All that the phone keeps on its disk. */
const onDisk = ({ page }: Phone) =>
  page.evaluate(async () => {
    const found: unknown[] = []
    for (const { name } of await indexedDB.databases()) {
      const opening = indexedDB.open(name!)
      // The handler is set in the same task as the request, so the event can't fire before it.
      await new Promise((done) => (opening.onsuccess = done))
      for (const store of opening.result.objectStoreNames) {
        const reading = opening.result.transaction(store).objectStore(store).getAll()
        await new Promise((done) => (reading.onsuccess = done))
        found.push(reading.result)
      }
      opening.result.close()
    }
    // JSON would turn a Map into `{}`, and a number kept inside one would escape the search.
    return JSON.stringify(found, (_, value: unknown) => (value instanceof Map ? [...value] : value))
  })

journey('who logs in elsewhere is sent out here, once, with a reason', async ({ phone, another, server }) => {
  const site = '水月坊书院'
  await server.order(site)
  await phone.logIn('01')
  await phone.tap('工单')
  await phone.tap(new RegExp(site))
  await phone.sees('执行团队')
  const customer = '13900000201'
  // The number must be on the disk first, or finding it gone later would prove nothing.
  await expect.poll(() => onDisk(phone), { timeout: 20_000 }).toContain(customer)
  const other = await another()
  await other.logIn('01')
  await phone.sees('您的账号在其他设备已登录，请重新登录')
  await phone.isAt('pages/login/login')
  expect(await server.heard('appReflush')).toHaveLength(1)
  // His customers are nobody's business any more.
  await expect.poll(() => onDisk(phone)).not.toContain(customer)

  await phone.start()
  await phone.isAt('pages/login/login')
  await other.tap('我的')
  await other.sees('陆远航')
})
