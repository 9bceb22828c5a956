/*
 * Runs the real photo queue against the simulated server of `dev-server`, with a disk and an
 * IndexedDB that exist only in the test. A test takes photos with `take`, breaks the network, the
 * disk or a server call, and then compares the queue's list with the requests and records of the
 * server. `app.kill()` followed by `start()` plays a restart: the modules begin anew, while `disk`
 * and the database keep their contents. Before each test everything is emptied and one user logs
 * in, so requests and results are counted from zero.
 */
import { ORDER } from '@/api/records/states'
import 'fake-indexeddb/auto'
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { faults } from '../../../dev-server/faults'
import { entries } from '../../../dev-server/log'
import { storedFiles } from '../../../dev-server/modules/files'
import { orders } from '../../../dev-server/modules/orders/model'
import { sopItems, sopResults, type SopItemRecord } from '../../../dev-server/modules/sop/model'
import { reset } from '../../../dev-server/scenarios'
import { playServer } from '../../../dev-server/testing'
import { sessions, who } from '../../../dev-server/who'
import type { QueuedPhoto } from './photo'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/pages')
vi.mock('@/platform/pictures', () => ({
  makeThumbnail: (path: string, folder: string) => disk.files.save(new Blob(['small']), path, folder),
  compress: async (path: string) => {
    // Waits for the next promise in `lightening`, so a test can decide when a compression ends;
    // without one it goes on at once.
    await disk.room.lightening.shift()
    await disk.files.read(path)
    // The name gets longer with each compression, which shows how often a picture went through it.
    return disk.files.save(new Blob(['lighter']), `light ${path.split('/').pop()}`, 'pictures')
  },
}))

vi.mock('@/platform/films', () => ({ frameOf: async () => ({ picture: new Blob(['frame']) }) }))

/** A disk that survives restarts of the app. */
const disk = vi.hoisted(() => {
  const there = new Map<string, Blob>()
  // Switches for the tests: `left` false makes `save` fail, `broken` makes reading fail for the
  // time being, and `age` makes files look older by that many milliseconds.
  const room = { left: true, broken: false, age: 0, lightening: [] as Promise<void>[] }
  const read = async (path: string) => {
    // Without `gone`, the queue must take this as a passing failure; only the error below means
    // that the file is missing.
    if (room.broken) throw { errMsg: '文件暂时无法读取' }
    if (!there.has(path)) throw { errMsg: '文件不存在或已被删除', gone: true }
    return there.get(path)!
  }
  const pathOf = (name: string, folder: string) => `phone:/${folder}/${name.split('/').pop()}`
  const files = {
    pathOf,
    read,
    async save(blob: Blob, name: string, folder: string) {
      if (!room.left) throw { errMsg: '手机存储空间不足' }
      there.set(pathOf(name, folder), blob)
      return pathOf(name, folder)
    },
    // Works on a full disk too. Held files share the map with stored ones, so a test that kills
    // the app has to delete them itself.
    hold(blob: Blob, name: string) {
      there.set(pathOf(name, 'memory'), blob)
      return pathOf(name, 'memory')
    },
    info: async (path: string) => ({
      path,
      size: (await read(path)).size,
      time: path.includes('old') ? 0 : Date.now() - room.age,
    }),
    list: async (folder: string) =>
      Promise.all([...there.keys()].filter((path) => path.startsWith(`phone:/${folder}/`)).map(files.info)),
    remove: async (path: string) => void there.delete(path),
  }
  return { there, room, files }
})
vi.mock('@/platform/files', () => ({ files: disk.files, isHeld: () => false, noRoom: '' }))

/** Starts the app on the same disk, as after a kill. */
async function start() {
  // The queue keeps its lists, retries and held photos in module variables, so only fresh modules
  // forget them as a kill would.
  vi.resetModules()
  const { openStorage } = await import('@/platform/storage')
  await openStorage()
  const session = await import('@/session')
  session.restore()
  const { codeLogin } = await import('@/api/accounts')
  const { dropAnswers } = await import('@/api/renewal')
  const { desk } = await import('@/platform/desk')
  const { emit } = await import('@/platform/events')
  // Comes after the storage and the session, because the queue's watch on the user runs during the
  // import and reads that user's photos at once.
  const queue = await import('./queue')
  const { clear } = await import('./disk')
  const { photosOf } = await import('.')
  return {
    ...session,
    ...queue,
    clear,
    photosOf,
    emit,
    network: (state: 'good' | 'none') => void (desk.network = state),
    async enter(number: string) {
      const { data } = await codeLogin({ phone: `139000000${number}`, verificationCode: '246810' })
      session.logIn(data, 'code')
    },
    /** Simulates a kill: the app stops, and no answer reaches it. */
    kill() {
      // The old modules go on living in the test process. Without this, a late answer could still
      // change the stored entry.
      dropAnswers()
      // An empty id triggers the queue's watch, which raises `turn`, so that uploads under way
      // stop at their next check. Unlike `logOut`, it leaves the login for the next start.
      session.session.user = { ...session.session.user, id: '' }
    },
  }
}
let app: Awaited<ReturnType<typeof start>>

let step: SopItemRecord
let other: SopItemRecord
/**
 * Takes a new photo for `step`. With `blob: undefined` and a `path` it stands for a file that is
 * already on the phone, which the queue marks as `large` unless it is a film.
 */
const take = (more: object = {}) =>
  app.keepPhoto({
    blob: new Blob(['a photo']),
    orderCode: step.orderCode,
    taskId: step.taskId,
    typeId: step.id,
    typeName: step.name,
    pageType: '4',
    ...more,
  })
const heard = (name: string) => entries().filter(({ names }) => names.includes(name))
const arrived = () => sopResults.filter(({ itemId }) => itemId === step.id)
/**
 * Counts only files that were named by the queue, such as 20250307_141502_042.jpg; pictures that
 * came with a path keep a name of their own.
 */
const uploaded = () => storedFiles.filter(({ name }) => name.endsWith('.jpg') && !!name.match(/^\d{8}_/))
const status = () => app.photos.map((photo: QueuedPhoto) => photo.status)

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  vi.stubGlobal('navigator', {})
  await playServer()
})
beforeEach(async () => {
  indexedDB = new IDBFactory()
  disk.there.clear()
  Object.assign(disk.room, { left: true, broken: false, age: 0, lightening: [] })
  faults().length = 0
  await reset()
  // Steps without a result, so that `arrived()` starts empty. `other` has to belong to the same
  // order as `step`.
  const bare = sopItems.filter(
    ({ id, evidence }) => evidence === '1' && !sopResults.find(({ itemId }) => itemId === id),
  )
  step = bare[0]!
  other = bare.find(({ id, orderCode }) => id !== step.id && orderCode === step.orderCode)!
  orders.get(step.orderCode)!.orderStatus = ORDER.working
  app = await start()
  await app.enter('01')
  // Drops the requests of the login, so that `heard` finds only those of the test.
  entries().length = 0
})
afterEach(() => app.kill())

it('sends a photo to its step and gives its room back', async () => {
  await take()
  await vi.waitFor(() => expect(status()).toEqual([1]))
  expect(arrived()).toMatchObject([{ userId: who('13900000001')!.id, orderCode: step.orderCode }])
  // The queue frees the space 2 seconds after sending, so this wait needs a longer limit.
  await vi.waitFor(
    () =>
      expect([...disk.there.keys()]).toEqual([
        expect.stringContaining('thumbnails'),
        expect.stringContaining('own'),
      ]),
    5000,
  )
  expect(app.photosOf(step.orderCode)).toEqual([])
  // For a page that loaded before, the photo is still missing.
  expect(app.photosOf(step.orderCode, 0)).toHaveLength(1)
})

it('a picture from the album goes lighter, and only once so', async () => {
  const path = await disk.files.save(new Blob(['as large as it was taken']), 'roof.jpg', 'pictures')
  // The first upload fails, and the queue tries again after 1000 * 2 ** 1 = 2000 ms. A second
  // compression would change the name to "light light roof.jpg".
  faults().push({ key: 'fileUnloginUpload', as: '500', times: 1 })
  await take({ blob: undefined, path })
  await vi.waitFor(() => expect(status()).toEqual([1]), 5000)
  expect(storedFiles.filter(({ name }) => name.includes('roof'))).toMatchObject([
    { name: 'light roof.jpg', size: 'lighter'.length },
  ])
  expect(disk.there.has(path)).toBe(false)
})

it('a kill while a photo gives its room back leaves no entry that the next photo of its name would pass for', async () => {
  const path = await disk.files.save(new Blob(['wall']), 'wall.jpg', 'pictures')
  const { remove } = disk.files
  const killed = new Promise<void>((gone) => {
    // Deletes the compressed file and then never returns, so the app is stopped right between the
    // deletion and whatever would follow it.
    disk.files.remove = async (removed) => {
      await remove(removed)
      if (removed.includes('light wall')) await new Promise<void>(() => gone())
    }
  })
  await take({ blob: undefined, path })
  await killed
  app.kill()
  disk.files.remove = remove

  app = await start()
  // The path must be cleared on disk before the file goes. `keepPhoto` takes a path that it finds
  // in an entry for a second tap, and wouldn't add a new photo with that path.
  expect(app.photos).toMatchObject([{ status: 1, imgPath: '' }])
}, 10_000)

it('a film arrives once, after a kill in its midst, while photos go on', async () => {
  const path = await disk.files.save(new Blob(['a film']), 'gate.mp4', 'films')
  const film = { path, blob: undefined, film: { title: '大门-001' } }
  // Without `times` the fault lasts until the list is emptied, so the film can't finish before the
  // kill.
  faults().push({ key: 'shortVideoUpload', as: 'lost' })
  await take(film)
  await vi.waitFor(() => expect(heard('shortVideoUpload')).not.toHaveLength(0))
  await take({ typeId: other.id })
  // The film occupies one of the two parallel uploads, and the photo passes it in the other.
  await vi.waitFor(() => expect(status()).toEqual([0, 1]))
  app.kill()
  faults().length = 0

  app = await start()
  await vi.waitFor(() => expect(status()).toEqual([1, 1]))
  expect(arrived()).toMatchObject([{ attachCode: expect.stringMatching(/^video_cover_/) }])
  expect(storedFiles.filter(({ name }) => name.endsWith('gate.mp4'))).toHaveLength(1)
  await vi.waitFor(() => expect(disk.there.has(path)).toBe(false), 5000)
})

it('a picture from the album survives that its owner logs out and in while it is made lighter', async () => {
  const path = await disk.files.save(new Blob(['as large as it was taken']), 'roof.jpg', 'pictures')
  const made: (() => void)[] = []
  // One gate for the compression that begins before the logout, and one for that after the new
  // login.
  disk.room.lightening = [1, 2].map(() => new Promise((resolve) => made.push(resolve)))
  await take({ blob: undefined, path })
  app.logOut()
  await app.enter('01')
  await new Promise((resolve) => setTimeout(resolve, 20))
  // The earlier compression ends though its login is over, and the original disappears. The later
  // one then finds no original, and the photo must still arrive.
  made[0]!()
  await vi.waitFor(() => expect(disk.there.has(path)).toBe(false))
  made[1]!()
  await vi.waitFor(() => expect(status()).toEqual([1]))
  expect(arrived()).toHaveLength(1)
})

it('a start on which the storage does not open takes no photo away', async () => {
  app.network('none')
  for (let count = 0; count < 5; count++) await take()
  app.kill()
  disk.room.age = 2 * 3_600_000

  // Only the next opening fails; the start after that reads the database again.
  vi.spyOn(indexedDB, 'open').mockImplementationOnce(() => {
    throw new DOMException('', 'UnknownError')
  })
  app = await start()
  expect(app.photos).toEqual([])
  // With no entries to be read, all five files look as if nobody needed them, yet none may be
  // deleted.
  await app.clear()
  app.kill()

  app = await start()
  await vi.waitFor(() => expect(arrived()).toHaveLength(5))
})

it.each([
  ['before the upload', { key: 'fileUnloginUpload', as: 'none' }],
  ["while the upload's answer gets lost", { key: 'fileUnloginUpload', as: 'lost' }],
  ['between upload and result', { key: 'saveSopResult', as: 'none' }],
  ["while the result's answer gets lost", { key: 'saveSopResult', as: 'lost' }],
] as const)('a photo arrives once when the app is killed %s', async (_, fault) => {
  faults().push({ ...fault })
  await take()
  await vi.waitFor(() => expect(heard(fault.key)).toHaveLength(1))
  // Gives the queue time to handle the failed or lost answer before the kill.
  await new Promise((resolve) => setTimeout(resolve, 20))
  app.kill()
  faults().length = 0

  app = await start()
  await vi.waitFor(() => expect(status()).toEqual([1]))
  // The entry keeps `uploadId` and `resultId` over the restart, so the server recognises the
  // repeated requests and stores one file and one result.
  expect(arrived()).toHaveLength(1)
  expect(uploaded()).toHaveLength(1)
})

it('tries again by itself, and at once when the network is back', async () => {
  app.network('none')
  for (let count = 0; count < 5; count++) await take()
  expect(app.photosOf(step.orderCode)).toHaveLength(5)
  expect(heard('fileUnloginUpload')).toHaveLength(0)
  app.network('good')
  await vi.waitFor(() => expect(arrived()).toHaveLength(5))

  faults().push({ key: 'fileUnloginUpload', as: '500', times: 1 })
  await take()
  await vi.waitFor(() => expect(arrived()).toHaveLength(6))
  // Five uploads from before, one that failed and its repetition: 5 + 1 + 1 = 7.
  expect(heard('fileUnloginUpload')).toHaveLength(7)
})

it('renews an expired login first', async () => {
  // Ends all logins on the server, while the app still believes in its own.
  for (const session of sessions.all()) session.expires = 0
  await take()
  await vi.waitFor(() => expect(status()).toEqual([1]))
  expect(heard('appReflush')).toHaveLength(1)
})

it('keeps what the server refuses, with its words, until a tap or the next start', async () => {
  faults().push({ key: 'saveSopResult', as: 'refuse', text: '请先签到' })
  await take()
  await vi.waitFor(() =>
    expect(app.photosOf(step.orderCode)).toMatchObject([{ status: 2, error: '请先签到' }]),
  )
  // A returning network sends only photos with status 0, so the refused one stays. The count of
  // two below is the first attempt and the tap.
  app.network('none')
  app.network('good')
  app.emit('sop_uploadImg', { id: app.photos[0]!.id, imgPath: '' })
  await vi.waitFor(() => expect(heard('saveSopResult')).toHaveLength(2))
  await vi.waitFor(() => expect(status()).toEqual([2]))

  app.kill()
  faults().length = 0
  app = await start()
  await vi.waitFor(() => expect(status()).toEqual([1]))
  // The uploaded file was noted in the entry, so the later attempts repeat only the result.
  expect(uploaded()).toHaveLength(1)
})

it('neither shows nor sends the photos of another account', async () => {
  faults().push({ key: 'fileUnloginUpload', as: 'late', delay: 50, times: 1 })
  await take()
  // The answer takes 50 ms, so the request is looked for every 2 ms to log out before it arrives.
  await vi.waitFor(() => expect(heard('fileUnloginUpload')).toHaveLength(1), { interval: 2 })
  app.network('none')
  await take()
  app.logOut()
  expect(app.photos).toEqual([])
  app.network('good')
  await app.enter('02')
  const { id: userId } = who('13900000001')!
  // The photo was taken before the logout.
  await take({ owner: userId })
  expect(app.photos).toEqual([])
  // The late answer is in by now. The queue must drop it, since the user has changed, and not go
  // on to save a result.
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(heard('fileUnloginUpload')).toHaveLength(1)
  expect(heard('saveSopResult')).toHaveLength(0)
  app.kill()

  app = await start()
  await app.enter('01')
  await vi.waitFor(() => expect(status()).toEqual([1, 1, 1]))
  expect(arrived()).toMatchObject([{ userId }, { userId }, { userId }])
  // The first photo is uploaded again with the same request id, so there are three files and not
  // four.
  expect(uploaded()).toHaveLength(3)
})

it('holds a photo that the disk has no room for until it is safe, and sends it before all others', async () => {
  app.network('none')
  for (let count = 0; count < 4; count++) await take()
  disk.room.left = false
  const isSafe = vi.fn()
  // `take` resolves only when the photo is on disk or sent, so `isSafe` tells when the user could
  // rely on it.
  const held = take({ typeId: other.id }).then(isSafe)
  await vi.waitFor(() => expect(app.whyInMemory()).toBe('手机存储空间不足'))
  app.logOut()
  expect(app.whyInMemory()).toBeUndefined()
  expect(isSafe).not.toHaveBeenCalled()
  app.network('good')
  await app.enter('01')
  await held
  await vi.waitFor(() => expect(status()).toEqual([1, 1, 1, 1, 1]))
  const order = heard('saveSopResult').map(({ data }) => (data as { itemId: string }).itemId)
  // Two uploads run side by side, so the held photo may finish second, but not later.
  expect(order.indexOf(other.id)).toBeLessThan(2)

  app.network('none')
  const second = take()
  await vi.waitFor(() => expect(app.photosOf(step.orderCode)).toHaveLength(1))
  disk.room.left = true
  // The network is still off, so the answer can only come from the disk, which is tried again
  // every 3 seconds.
  expect(await second).toContain('phone:/photos/')
})

it('a photo that arrived while the disk was full is not called lost after a kill', async () => {
  const { add } = IDBObjectStore.prototype
  let isFull = false
  vi.spyOn(IDBObjectStore.prototype, 'add').mockImplementation(function (this: IDBObjectStore, ...given) {
    // Deleting the photo's own file is the only way to get free space.
    if (isFull && [...disk.there.keys()].some((path) => path.startsWith('phone:/photos/')))
      throw new DOMException('', 'QuotaExceededError')
    return add.apply(this, given)
  })
  await take()
  // The entry is stored already; from here on the status "sent" can't be written until the photo's
  // file is deleted.
  isFull = true
  await vi.waitFor(() => expect(status()).toEqual([1]))
  await vi.waitFor(() => expect([...disk.there.keys()].join()).not.toContain('photos/'), { timeout: 8000 })
  await new Promise((resolve) => setTimeout(resolve, 100))
  app.kill()
  vi.restoreAllMocks()

  app = await start()
  // Longer than the 1.5 seconds between the two checks for a missing file, so a photo wrongly
  // taken as unsent would have failed by now.
  await new Promise((resolve) => setTimeout(resolve, 2000))
  expect(status()).toEqual([1])
})

it('asks to check a photo that was killed in memory, from where it may have arrived', async () => {
  app.network('none')
  disk.room.left = false
  void take()
  await vi.waitFor(() => expect(app.whyInMemory()).toBeDefined())
  // Leaves time to store `unsure` in the entry, which decides that the user is asked to check
  // instead of to take the photo again.
  await new Promise((resolve) => setTimeout(resolve, 100))
  app.kill()
  for (const path of disk.there.keys()) if (path.includes('/memory/')) disk.there.delete(path)
  disk.room.left = true
  app = await start()
  await vi.waitFor(() => expect(app.photos[0]?.error).toMatch(/可能没有传上/), { timeout: 5000 })
})

it('a refused photo that was in memory only stays away once its user has given it up', async () => {
  disk.room.left = false
  faults().push({ key: 'saveSopResult', as: 'refuse', text: '任务已完成' })
  const settled = take()
  await vi.waitFor(() => expect(status()).toEqual([2]))
  const [photo] = app.photos
  app.removeFromQueue(photo!)
  // A second call finds the photo no longer in the list and must do nothing.
  app.removeFromQueue(photo!)
  expect(app.whyInMemory()).toBeUndefined()
  disk.room.left = true
  // The waiting loop sees that the photo isn't held any more and gives up before it would store it
  // on the disk, which has space again.
  await settled
  expect(app.photos).toEqual([])
  app.kill()
  app = await start()
  expect(app.photos).toEqual([])
})

it('a photo that the disk does not give just now is not taken for lost', async () => {
  app.network('none')
  await take()
  disk.room.broken = true
  app.network('good')
  await new Promise((resolve) => setTimeout(resolve, 20))
  // Status 0 and not 2: a failed reading leaves the photo waiting for its next attempt.
  expect(app.photos).toMatchObject([{ status: 0 }])
  disk.room.broken = false
  app.network('none')
  app.network('good')
  await vi.waitFor(() => expect(status()).toEqual([1]))
})

it('says so when a kill left only the entry of a photo, and frees what nobody needs', async () => {
  const { save } = disk.files
  await new Promise<void>((begun) => {
    // The file never gets stored, and `begun` reports that the queue has come this far.
    disk.files.save = () => (begun(), new Promise(() => {}))
    void take()
  })
  await (await import('@/platform/storage')).saved()
  app.kill()
  disk.files.save = save
  // A file without an entry; "old" in its name gives it the time 0.
  disk.there.set('phone:/photos/old.jpg', new Blob(['x']))

  app = await start()
  await vi.waitFor(() => expect(app.photos).toMatchObject([{ status: 2, error: '照片没有存好，请重新拍摄' }]))
  app.removeFromQueue(app.photos[0]!)
  app.network('none')
  const kept = await take()
  expect(app.photos).toHaveLength(1)
  // Has to delete the file without an entry and to spare the photo that still waits.
  await app.clear()
  // The queue may still make a thumbnail for a photo of an earlier test.
  expect([...disk.there.keys()].filter((path) => path.startsWith('phone:/photos/'))).toEqual([kept])
})
