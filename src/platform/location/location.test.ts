/*
 * Drives the location module through a faked browser geolocation and fake timers, so that minutes
 * pass at once. The module keeps its last place, search and address in module variables, so the
 * setup resets the modules and imports them anew before each test. `at` reports a position, `pass`
 * moves the clock, and `ask` puts a question and returns the words read, or undefined while it
 * waits.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nowhere as bare } from './finder'

let location: typeof import('.')
/** What the browser calls while it looks for the phone. */
let browser: { found: (position: object) => void; failed: (error: { code: number }) => void } | undefined

beforeEach(async () => {
  vi.useFakeTimers()
  const geolocation = {
    watchPosition: (found: () => void, failed: () => void) => void (browser = { found, failed }),
    clearWatch: () => (browser = undefined),
  }
  vi.stubGlobal('navigator', { geolocation })
  // Each phone begins without a place.
  vi.resetModules()
  // Imported after the reset, so that this is the instance which the location module reads.
  const { desk } = await import('../desk')
  desk.place = 'browser'
  const { findAddressesWith } = await import('./finder')
  // The shift to GCJ-02 is a small fraction of a degree, so rounding gives back the test's number.
  findAddressesWith(async (latitude) => ({ ...bare, city: `${Math.round(latitude)}市` }))
  location = await import('.')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** The phone is at this degree of latitude, or was so many minutes ago. */
async function at(latitude: number, ago = 0) {
  browser?.found({ coords: { latitude, longitude: 120, accuracy: 8 }, timestamp: Date.now() - ago * 60_000 })
  await pass(0)
}
const pass = async (seconds: number) => {
  // The library for coordinates is loaded meanwhile.
  await vi.dynamicImportSettled()
  await vi.advanceTimersByTimeAsync(seconds * 1000)
}

/** What somebody reads who asks now, while this happens; undefined: he still waits after so many seconds. */
async function ask(seconds: number, meanwhile: () => unknown = () => {}): Promise<string | undefined> {
  let read: string | undefined
  location.getLocation().then(
    (place) => (read = location.placeToRead(location.placeWords(place).detailAddress)),
    ({ refused }) => (read = refused && '不允许'),
  )
  await pass(0)
  await meanwhile()
  await pass(seconds)
  return read
}

it('a position that takes 6 s is no place after 4, but reaches who looks on, and is there at the next tap', async () => {
  const heard = vi.fn()
  location.followLocation(heard)
  expect(await ask(3.9)).toBeUndefined()
  // The first question is still open at 3.9 s, so `inVain` isn't set yet and this one waits its
  // full 4 s too.
  expect(await ask(4)).toBe('未获取到地理位置')
  await at(31)
  expect(heard).toHaveBeenCalledWith(expect.objectContaining({ fix: true }))
  expect(await ask(0)).toBe('31市')
})

it('who is found only outdoors is still there for some minutes, and his place names its time', async () => {
  vi.setSystemTime(new Date(2027, 0, 4, 9, 5))
  const heard = vi.fn()
  location.followLocation(heard)
  expect(await ask(0, () => at(31))).toBe('31市')
  browser!.failed({ code: 2 })
  expect(await ask(0)).toBe('31市')
  await pass(9 * 60)
  expect(await ask(4)).toBe('31市（9:05定位）')
  expect(heard).toHaveBeenLastCalledWith(expect.objectContaining({ fix: true }))
  // 9 min, 4 s and 60 s make 604 s, past the ten minutes of `STAYS`.
  await pass(60)
  const { clockMoved } = await import('@/lib/day')
  clockMoved()
  expect(await ask(4)).toBe('未获取到地理位置')
  expect(heard).toHaveBeenLastCalledWith(expect.objectContaining({ fix: false }))
})

it('nobody waits long where he was found a moment ago, nor twice where there is no position', async () => {
  expect(await ask(0, () => at(31))).toBe('31市')
  // The phone has stopped looking meanwhile.
  await pass(60)
  expect(await ask(0, () => at(32))).toBe('32市')
  await pass(60)
  // At 60 s the last place isn't old yet, so the wait is 300 ms and that place answers, though the
  // new search has told nothing.
  expect(await ask(0.3)).toBe('32市')
  await pass(10 * 60)
  expect(await ask(3.9)).toBeUndefined()
  await pass(0.1)
  // The phone still looks after the vain search, so `inVain` cuts the wait from 4000 to 1000 ms.
  expect(await ask(1)).toBe('未获取到地理位置')
})

it('a position that the phone knew from before is taken only if no newer one comes', async () => {
  // Five minutes exceed the two of `isOld`, so this position doesn't end the wait.
  expect(await ask(0, () => at(31, 5))).toBeUndefined()
  expect(await ask(0, () => at(32))).toBe('32市')

  await pass(10 * 60)
  expect(await ask(4, () => at(33, 3))).toMatch(/^33市（.*定位）$/)
})

it('who takes the permission back is nowhere, and is found once he has given it again', async () => {
  const heard = vi.fn()
  location.followLocation(heard)
  await ask(0, () => at(31))
  browser!.failed({ code: 1 })
  expect(heard).toHaveBeenLastCalledWith(undefined)
  // After a refusal `getLocation` begins a new search, so the browser must refuse that one too
  // before the question is rejected.
  expect(await ask(0, () => browser!.failed({ code: 1 }))).toBe('不允许')
  expect(await ask(0, () => at(31))).toBe('31市')
})

it('asks for another address only where the phone has moved, and again when the network is back', async () => {
  const { findAddressesWith } = await import('./finder')
  const find = vi.fn(async (latitude: number) => ({ ...bare, city: `${latitude.toFixed(1)}市` }))
  find.mockRejectedValueOnce({ errMsg: '访问失败' })
  findAddressesWith(find)
  location.followLocation(() => {})
  expect(await ask(0, () => at(31))).toMatch(/^120\.\d+,3\d\.\d+$/)
  const { networkIsBack } = await import('@/lib/online')
  networkIsBack()
  await pass(0)
  // 0.0001° of latitude is about 11 m, inside the 50 m of `AROUND`, so the address found after the
  // reconnect is used again without a third lookup.
  await at(31.0001)
  expect(await ask(0)).toBe('31.0市')
  expect(find).toHaveBeenCalledTimes(2)
  await at(31.1)
  expect(await ask(0)).toBe('31.1市')
})
