import { beforeEach, expect, it, vi } from 'vitest'
import { choosePictures } from '.'
import { desk } from '../desk'
import { showOnlyText } from '../feedback'

const disk = vi.hoisted(() => ({ room: 9 }))
vi.mock('../files', async (original) => {
  const real = await original<typeof import('../files')>()
  real.files.save = async (_, name) =>
    disk.room-- > 0 ? `phone:/pictures/${name}` : Promise.reject({ errMsg: '手机存储空间不足' })
  return real
})
vi.mock('./opens', () => ({ opens: async (picture: File) => !picture.name.endsWith('.heic') }))
vi.mock('../feedback', () => ({
  withLoading: (_: string, work: () => Promise<void>) => work(),
  showOnlyText: vi.fn(),
}))
beforeEach(() => {
  vi.mocked(showOnlyText).mockClear()
  desk.album = ['a', 'b', 'c'].map((name) => new File(['…'], `${name}.jpg`))
})

it.each([
  ['there is room for all', 9, 9, 3, undefined],
  ['the page takes fewer', 2, 9, 2, /最多还能选2张/],
  ['the disk is full before the last', 9, 2, 3, /手机存储空间不足/],
])('hands over what it can and says what it cannot: %s', async (_, count, room, kept, told) => {
  disk.room = room
  expect(await choosePictures({ source: 'album', count })).toHaveLength(kept)
  if (told) expect(showOnlyText).toHaveBeenCalledWith(expect.stringMatching(told), expect.any(Number))
  else expect(showOnlyText).not.toHaveBeenCalled()
})

it('leaves out what the phone cannot open, and names it', async () => {
  desk.album!.push(new File(['…'], 'IMG_1.heic'))
  expect(await choosePictures({ source: 'album', count: 9 })).toHaveLength(3)
  expect(showOnlyText).toHaveBeenCalledWith(expect.stringMatching(/^IMG_1.heic打不开/), 5)
})
