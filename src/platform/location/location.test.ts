import { afterEach, expect, it, vi } from 'vitest'
import { desk } from '../desk'
import { storage } from '../storage'
import { getLocation, placeToRead, placeWords } from '.'
import { nowhere as bare } from './finder'

afterEach(() => void vi.unstubAllGlobals())

it.each([
  ['lets nobody be stopped by a phone that finds no position', 2, { fix: false }],
  ['fails for who refuses to tell', 1, { refused: true }],
])('%s', async (_, code, outcome) => {
  desk.place = 'browser'
  const getCurrentPosition = (_found: unknown, fail: (error: { code: number }) => void) => fail({ code })
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
  expect(await getLocation().catch((error: unknown) => error)).toMatchObject(outcome)
})

it('no words name the site where no place was found, and a position without an address says its coordinates', async () => {
  desk.place = 'browser'
  const getCurrentPosition = (_found: unknown, fail: (error: { code: number }) => void) => fail({ code: 2 })
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
  storage.set('orderAddress', '苏州市星湖街218号')
  const nowhere = await getLocation()
  const { detailAddress, simplifyAddress } = placeWords(nowhere)
  expect([detailAddress, simplifyAddress].map(placeToRead)).toEqual(Array(2).fill('未获取到地理位置'))

  const found = placeWords({
    ...nowhere,
    fix: true,
    longitude: 120.738591,
    latitude: 31.27428,
    address: bare,
  })
  expect([found.detailAddress, found.simplifyAddress].map(placeToRead)).toEqual(
    Array(2).fill('120.73859,31.27428'),
  )
})

it('reads a position whose fields lie in its class, as a browser gives it', async () => {
  class Coordinates {
    get longitude() {
      return 120.7345
    }
    get latitude() {
      return 31.2763
    }
    get accuracy() {
      return 8
    }
  }
  const getCurrentPosition = (found: (position: object) => void) => found({ coords: new Coordinates() })
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
  desk.place = 'browser'
  const place = await getLocation()
  expect(place).toMatchObject({ fix: true, accuracy: 8, altitude: 0, speed: 0 })
  expect([place.longitude, place.latitude].map((one) => one.toFixed(2))).toEqual(['120.74', '31.27'])
})
