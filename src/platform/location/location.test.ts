import { afterEach, expect, it, vi } from 'vitest'
import { desk } from '../desk'
import { getLocation } from '.'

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
