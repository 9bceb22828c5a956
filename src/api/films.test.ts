/*
 * Drives uploadFilm and coverFilm against the dev server while the network between them fails in
 * chosen ways. A wrapper around fetch breaks only requests to film addresses, so credentials and
 * covers still get through. The long test is one story: each send builds on what the earlier ones
 * left on the server, and its steps can't be reordered. The last test checks credentialsOf alone.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { moveClock } from '../../dev-server/clock'
import { faults } from '../../dev-server/faults'
import { entries } from '../../dev-server/log'
import { readFile, storedFiles } from '../../dev-server/modules/files/store'
import { reset } from '../../dev-server/scenarios'
import { logIn, playServer } from '../../dev-server/testing'
import { coverFilm, credentialsOf, uploadFilm } from './films'
import './request'
import { setToken } from './token'

/**
 * Ten bytes, which a stretch of 4 cuts into pieces of 4, 4 and 2.
 */
const film = new File(['0123456789'], 'gate.mp4', { type: 'video/mp4' })
vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/files', () => ({ files: { read: async () => film } }))

/**
 * left is the number of film requests that still get through; portal has them answered by a web
 * page instead.
 */
const network = vi.hoisted(() => ({ left: Infinity, portal: false }))
beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  // Taken before the stub replaces it; otherwise the wrapper would call itself without end.
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (address: string, options: RequestInit) => {
    if (address.includes('/films/') && network.portal) return new Response('<h1>欢迎使用酒店网络</h1>')
    // With left at 2, two requests pass and the third throws a TypeError, as fetch does without a
    // network. Infinity stays Infinity when decremented.
    if (address.includes('/films/') && network.left-- <= 0) throw new TypeError()
    return fetch(address, options)
  })
})
beforeEach(async () => {
  network.left = Infinity
  await reset()
  setToken((await logIn('01')).token)
  // Cleared last, so that the login above isn't in the log.
  entries().length = 0
})

const send = (onProgress?: (percent: number) => void) =>
  uploadFilm('phone:/films/gate.mp4', { title: '大门-001', name: '7_gate.mp4', stretch: 4, onProgress })
const credentials = () => entries().filter(({ names }) => names.includes('createUploadVideoRequest'))
const stored = () => storedFiles.filter(({ name }) => name === '7_gate.mp4')

it('a long film outlives its credentials, and the network in its midst', async () => {
  network.left = 2
  await expect(send()).rejects.toMatchObject({ errMsg: expect.any(String) })
  network.left = Infinity
  network.portal = true
  await expect(send()).rejects.toMatchObject({ errMsg: '视频上传失败' })
  network.portal = false
  const seen: number[] = []
  // Each progress report moves the clock on by two minutes, so the credentials age while the film
  // is under way.
  const sent = await send((percent) => {
    seen.push(percent)
    moveClock(120_000)
  })
  // What had arrived isn't sent again.
  expect(seen).toEqual([40, 80, 100])
  // Five requests for three sends: at least one send had to ask again midway.
  expect(credentials()).toHaveLength(5)
  expect(stored().map(({ attachCode }) => String(readFile(attachCode)))).toEqual(['0123456789'])

  // The last answer got lost: the same film again, and the same cover.
  expect(await send()).toEqual(sent)
  faults().push({ key: 'shortVideoUpload', as: 'lost', times: 1 })
  await expect(coverFilm(sent, '大门-001', 'a-request-id-of-this-film')).rejects.toBeTruthy()
  // The repeat carries the same request id, so the server answers with the cover it already has
  // instead of storing a second one.
  expect(await coverFilm(sent, '大门-001', 'a-request-id-of-this-film')).toMatch(/^video_cover_/)
  expect(storedFiles.filter(({ name }) => name === '大门-001.png')).toHaveLength(1)
})

// In the first row line breaks and spaces vanish from the text, the record becomes JSON and the
// number 7 becomes text.
it.each([
  [{ uploadAuth: 'a\nb ', uploadAddress: { host: 1 }, videoId: 7 }, ['ab', '{"host":1}', '7', '']],
  [{ UploadAuth: 'a', upload_address: 'b', payUrl: '', playUrl: 'c' }, ['a', 'b', '', 'c']],
  [{}, ['', '', '', '']],
])('reads credentials out of %o', (data, found) => {
  // Compares by position, so it relies on the order of the fields in credentialsOf: auth, address,
  // id, address of play.
  expect(Object.values(credentialsOf(data))).toEqual(found)
})
