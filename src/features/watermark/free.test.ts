/*
 * Checks two things about photos without an order: the address they get while being sent, and the
 * numbering that goes on from those still waiting. The photo queue and the server call are mocked,
 * so the tests run the real handler by hand.
 */
import { expect, it, vi } from 'vitest'
import { waterMarkPhotoSave } from '@/api/camera'
import { findAddressesWith, nowhere } from '@/platform/location/finder'

/**
 * Hoisted because the mock factories below, which vitest moves above the imports, refer to it.
 * Importing './free' registers its handler, which lands in `follow`; `waiting` stands in for the
 * queue.
 */
const known = vi.hoisted(() => ({ follow: (_photo: object): unknown => undefined, waiting: [] as object[] }))
vi.mock('@/features/photos', () => ({
  photosOf: () => known.waiting,
  photoKind: (_kind: string, follow: (photo: object) => unknown) => (known.follow = follow),
}))
vi.mock('@/api/camera', () => ({ waterMarkPhotoSave: vi.fn(async () => ({ ok: true })) }))
vi.mock('./own', () => ({ isBegun: () => false, renamed: vi.fn() }))

it('a photo taken without a network finds its address on its way to the album', async () => {
  await import('./free')
  const asked = vi.fn(async () => ({ ...nowhere, city: '苏州市', poiName: '云栖里' }))
  findAddressesWith(asked)
  // The first two have no place name, so the address is looked up and put before any time in
  // brackets. The third already has a text and is sent unchanged, hence two lookups.
  for (const more of [
    { locationAddr: '', gpsLatitude: 31.27, gpsLongitude: 120.73 },
    { locationAddr: '（9:05定位）', gpsLatitude: 31.27, gpsLongitude: 120.73 },
    { locationAddr: '未获取到地理位置', gpsLatitude: '', gpsLongitude: '' },
  ])
    await known.follow({ more, file: { attachCode: 'a' } })
  const said = vi.mocked(waterMarkPhotoSave).mock.calls.map(([photo]) => photo?.locationAddr)
  expect(said).toEqual(['苏州市云栖里', '苏州市云栖里（9:05定位）', '未获取到地理位置'])
  expect(asked).toHaveBeenCalledTimes(2)
})

it('a template chosen again goes on after the photos that wait, not after what its list says', async () => {
  const { linesOfWaiting } = await import('./free')
  const { countOn, numberedAs } = await import('./record')
  // The newest waiting photo of a template counts: 8 for cabinets gives 9, 3 for cables gives 4.
  // Doors has none waiting, so its list's own 2 stays.
  known.waiting = ['7', '8', '3'].map((fieldValue, at) => ({
    kind: 'watermark',
    more: {
      templateId: at < 2 ? 'cabinets' : 'cables',
      watermarkInfoList: [{ fieldName: '编号', fieldValue }],
    },
  }))
  const stale = [
    { dataType: 11, itemName: '编号', itemContent: '2' },
    { dataType: 8, itemName: '柜号', itemContent: 'A-1' },
  ]
  const next = (id: string) =>
    numberedAs(stale, countOn(linesOfWaiting(id))).map(({ itemContent }) => itemContent)
  expect([next('cabinets'), next('cables'), next('doors')]).toEqual([
    ['9', 'A-1'],
    ['4', 'A-1'],
    ['2', 'A-1'],
  ])
})
