/*
 * Checks storage by what survives a restart: a test sets values, waits for them to be written,
 * then loads the module anew on the same fake IndexedDB and compares. Within a test the disk
 * outlives each start, while what the module held in memory doesn't; between tests the disk is
 * replaced. Some tests also dump the raw database, to see what can be read there without the
 * module. The last group drives Disk itself, with records that fail or are missing.
 */
import 'fake-indexeddb/auto'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { Disk, UNREAD } from './disk'

/**
 * vi.mock is moved above the imports, so the function that its factory hands out must exist even
 * earlier.
 */
const showOnlyText = vi.hoisted(() => vi.fn())
vi.mock('../feedback', () => ({ showOnlyText }))

/** The app starts anew on the same disk. */
async function start() {
  // Without this the import would answer the module already loaded, with its values in memory, and
  // a test would pass without any reading from disk.
  vi.resetModules()
  const module = await import('.')
  await module.openStorage()
  return module
}

const everythingOn = async (database: string): Promise<string> => {
  const request = indexedDB.open(database)
  await new Promise((resolve) => (request.onsuccess = resolve))
  const stores = [...request.result.objectStoreNames]
  // One transaction serves all stores. It stays usable because every getAll is requested before
  // the first await.
  const reader = request.result.transaction(stores)
  const all = await Promise.all(
    stores.map((name) => {
      const found = reader.objectStore(name).getAll()
      return new Promise((resolve) => (found.onsuccess = () => resolve(found.result)))
    }),
  )
  request.result.close()
  const { inspect } = await import('node:util')
  // By default inspect cuts off deep objects, long arrays and long strings. A secret in the part
  // cut off would go unnoticed by the tests that expect not to find it.
  return inspect(all, { depth: 9, maxArrayLength: null, maxStringLength: null })
}

beforeEach(() => {
  // A new factory has no databases, so nothing written by one test reaches the next.
  indexedDB = new IDBFactory()
  showOnlyText.mockClear()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => void vi.restoreAllMocks())

it('keeps values with their types, apart from what the caller does with them later', async () => {
  const { storage, saved } = await start()
  const values = {
    flag: false,
    count: 2,
    text: '',
    list: [1, { a: null }],
    when: new Date(5),
    none: undefined,
  }
  for (const [key, value] of Object.entries(values)) storage.set(key, value)
  const order = reactive({ team: [{ name: '顾清和' }] })
  storage.set('order', order)
  // Neither this change to the object handed in, nor the next one to the object handed out, may
  // reach what is stored, although both come before saved().
  order.team[0]!.name = '别人'
  storage.get<typeof order>('order')!.team.push({ name: '再来一个' })
  storage.set('gone', 1)
  storage.remove('gone')
  await saved()

  const { storage: next } = await start()
  for (const [key, value] of Object.entries(values)) expect(next.get(key)).toEqual(value)
  expect(next.get('order')).toEqual({ team: [{ name: '顾清和' }] })
  // Neither 'none', set to undefined, nor 'gone', removed before the save, counts as a key.
  expect(next.keys().sort()).toEqual(['count', 'flag', 'list', 'order', 'text', 'when'])
})

it('keeps long texts to the letter, also over several starts', async () => {
  // Three cases for packed, all above its 500 characters: whole surrogate pairs become bytes (4 ×
  // 300 = 1200 units), a leading byte order mark must survive decoding, and a lone half of a pair
  // keeps the text a string.
  const texts = ['现场😀'.repeat(300), '\uFEFF' + 'a'.repeat(600), '\uD83D' + 'b'.repeat(600)]
  const first = await start()
  texts.forEach((text, index) => first.storage.set(`text ${index}`, text))
  await first.wipeRemoved()
  const second = await start()
  second.storage.set('text 1', 'short now')
  await second.wipeRemoved()
  const { storage } = await start()
  expect([0, 1, 2].map((index) => storage.get(`text ${index}`))).toEqual([texts[0], 'short now', texts[2]])
})

it('keeps secrets, but not so that the disk tells them', async () => {
  const { secrets, storage, saved } = await start()
  secrets.set('zraccountAndPs', { account: '13900000001', password: 'Veitu_8351' })
  storage.set('seen', 'in clear')
  await saved()
  const disk = await everythingOn('phone 1')
  // Proves that the dump shows stored values at all; otherwise the next check would hold for an
  // empty dump, too.
  expect(disk).toContain('in clear')
  expect(disk).not.toContain('Veitu_8351')

  const { secrets: next, storage: plain } = await start()
  expect(next.get('zraccountAndPs')).toEqual({ account: '13900000001', password: 'Veitu_8351' })
  expect(plain.keys()).toEqual(['seen'])
})

it('writes a user and his token together, so that no kill leaves one with that of another', async () => {
  const { secrets, storage, saved } = await start()
  const add = vi.spyOn(IDBObjectStore.prototype, 'add')
  for (const who of ['陆远航', '沈慕白']) {
    secrets.set('wtp_token', `token of ${who}`)
    storage.set('zruserinfo', { name: who })
  }
  await saved()
  const batches = add.mock.calls.map(([batch]) => [...(batch as Map<string, unknown>).keys()])
  // Exactly one batch may hold the user, though he was set twice, and the sealed token must be in
  // that same batch. Sealing is asynchronous, so the user has to wait for it.
  expect(batches.filter((keys) => keys.includes('zruserinfo'))).toEqual([
    expect.arrayContaining(['zruserinfo', 'sealed wtp_token']),
  ])
})

it('a full disk loses nothing but says so, and takes the rest when there is room again', async () => {
  const { storage, saved } = await start()
  const add = IDBObjectStore.prototype.add
  const full = vi.spyOn(IDBObjectStore.prototype, 'add').mockImplementation(function (
    this: IDBObjectStore,
    record,
  ) {
    // Fails each record that contains 'large', whatever else is in it. So 'small' gets to the disk
    // only in a record without it.
    if ((record as Map<string, unknown>).has('large')) throw new DOMException('', 'QuotaExceededError')
    return add.call(this, record)
  })
  storage.set('large', 'x'.repeat(9))
  storage.set('small', 1)
  await expect(saved()).rejects.toEqual({ errMsg: expect.stringContaining('剩余空间') })
  expect(storage.get('large')).toBe('xxxxxxxxx')
  expect(showOnlyText).toHaveBeenCalledOnce()
  // The new start sees just the disk. The first instance still has 'large' in memory and can write
  // it later.
  expect((await start()).storage.keys()).toEqual(['small'])

  full.mockRestore()
  // Only 'small' is set again, yet the save that follows must bring 'large' to the disk as well.
  storage.set('small', 2)
  await saved()
  expect((await start()).storage.get('large')).toBe('xxxxxxxxx')
})

it('says that all is on disk only when it is, also while the app is being left', async () => {
  // Node has no document. This one stands in before start(), so that listeners added during the
  // start find it.
  const document = Object.assign(new EventTarget(), { hidden: true })
  vi.stubGlobal('document', document)
  const { storage, saved } = await start()
  // Since start() has reset the modules, the Disk imported at the top is another class than the
  // one in use. Importing it here gets the current one.
  const slow = vi.spyOn((await import('./disk')).Disk.prototype, 'write')
  const written = vi.fn()
  // A write now takes 30 ms and reports its end through `written`. If saved() resolved while it is
  // under way, the count below would be 0; a second write for the same value would make it 2.
  slow.mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 30)).then(written))
  storage.set('photo', 'lies elsewhere now')
  document.dispatchEvent(new Event('visibilitychange'))
  await saved()
  vi.unstubAllGlobals()
  expect(written).toHaveBeenCalledOnce()
})

it('leaves nothing on the disk of what was removed, at once or with the next start', async () => {
  const { storage, saved, wipeRemoved } = await start()
  const name = (await indexedDB.databases())[0]!.name!
  const customers = ['周店长 13900000203', '魏馆长 13900000204']
  customers.forEach((customer, index) => storage.set(`order ${index}`, { customer }))
  storage.set('consent', 'stays')
  await saved()
  await wipeRemoved()
  // Shows that a customer's text is legible in the dump as long as his order exists, which gives
  // the later checks their meaning.
  expect(await everythingOn(name)).toContain(customers[1])

  storage.remove('order 0')
  await wipeRemoved()
  expect(await everythingOn(name)).not.toContain(customers[0])

  storage.remove('order 1')
  // This time only the removal is saved, without wipeRemoved(), so the wiping is left to the next
  // start.
  await saved()
  // Only these two are faked; whatever else the database needs to get on stays real, so the start
  // can finish.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const opening = start()
  await vi.waitFor(() => expect(vi.getTimerCount()).toBeGreaterThan(0))
  await opening
  // Sets off what the start has put off with a timer. The wiping itself is asynchronous, hence the
  // polling below with real timers.
  vi.advanceTimersByTime(3000)
  vi.useRealTimers()
  await vi.waitFor(async () => expect(await everythingOn(name)).not.toContain(customers[1]))
  expect(await everythingOn(name)).toContain('stays')
})

it('goes on in memory when the browser has no storage to give', async () => {
  vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new DOMException('', 'SecurityError')
  })
  const { storage } = await start()
  storage.set('a', 1)
  expect(storage.get('a')).toBe(1)
  expect(showOnlyText).toHaveBeenCalledOnce()
})

describe('the disk', () => {
  // Leaves a disk with a history: twelve single writes, a gathering of all, then a write that
  // removes one value and replaces another. Answers what a read must find: 'value 1' as 'new' and
  // 'value 2' to 'value 11' as their numbers, eleven entries.
  const filled = async () => {
    const disk = new Disk('phone', () => {})
    await disk.read()
    const values = new Map<string, unknown>()
    for (let index = 0; index < 12; index++) {
      values.set(`value ${index}`, index)
      await disk.write(new Map([[`value ${index}`, index]]))
    }
    await disk.gather(values)
    // In a write, undefined stands for a removal.
    await disk.write(
      new Map<string, unknown>([
        ['value 0', undefined],
        ['value 1', 'new'],
      ]),
    )
    values.delete('value 0')
    values.set('value 1', 'new')
    return values
  }
  const read = () => new Disk('phone', () => {}).read()

  it('reads what was gathered and what came after', async () => {
    expect(await read()).toEqual({ values: new Map(), unread: [] })
    const values = await filled()
    expect(await read()).toEqual({ values, unread: [] })
  })

  it('loses nothing to a start that could not read it', async () => {
    const values = await filled()
    // This disk writes without having read, so it doesn't know the eleven values there. Its gather
    // is given just 'new' and must not take that for everything: twelve values are expected
    // afterwards.
    const blind = new Disk('phone', () => {})
    for (let index = 0; index < 12; index++) await blind.write(new Map([['new', index]]))
    await blind.gather(new Map([['new', 11]]))
    expect(await read()).toEqual({ values: values.set('new', 11), unread: [] })
  })

  it.each(['unreadable', 'gone'])('a record that is %s takes no other with it', async (how) => {
    const values = await filled()
    const get = IDBObjectStore.prototype.get
    const trouble = vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementation(function (
      this: IDBObjectStore,
      key,
    ) {
      // Asks for a key that doesn't exist, so the request succeeds with undefined, unlike the
      // exception on the next line.
      if (key === 'all' && how === 'gone') return get.call(this, 'nothing')
      if (key === 'all' || key === 'value 5') throw new DOMException('', 'DataError')
      return get.call(this, key)
    })
    // With the gathered record out of reach the other values must still be found, and the one
    // whose own record fails is named in `unread`.
    const found = new Map(values)
    found.delete('value 5')
    const disk = new Disk('phone', () => {})
    expect(await disk.read()).toEqual({ values: found, unread: ['value 5'] })

    // It comes back as soon as it can be read, also after the others have been gathered anew.
    await disk.write(new Map([[UNREAD, ['value 5']]]))
    // Gathers without 'value 5' but names it under UNREAD, so its record has to be spared. The
    // last read finds it again.
    await disk.gather(found.set(UNREAD, ['value 5']))
    trouble.mockRestore()
    expect(await read()).toEqual({ values: values.set(UNREAD, ['value 5']), unread: [] })
  })
})
