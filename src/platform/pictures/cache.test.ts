/*
 * Runs the picture cache with a map in place of the phone's files and a stubbed fetch. The tests
 * fill the cache through cacheImage and look at what getImageCache answers: a blob URL for a kept
 * copy, else the address itself.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { FileInfo } from '../files'
import { storage } from '../storage'
import { cacheImage, getImageCache } from './cache'

const disk = new Map<string, FileInfo>()
vi.mock('../files', () => ({
  files: {
    save: async (blob: Blob, name: string) => {
      const path = `phone:/imageCache/${name}`
      // The map's size serves as a rising time, 0 for the first copy, so the order of saving
      // decides which is oldest.
      disk.set(path, { path, name, size: blob.size, time: disk.size })
      return path
    },
    url: async (path: string) => (disk.has(path) ? `blob:${path}` : Promise.reject(new Error('gone'))),
    list: async () => [...disk.values()],
    remove: async (path: string) => void disk.delete(path),
  },
}))

const answers = (headers: Record<string, string>, status = 200) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response('…', { status, headers: { 'Content-Type': 'image/png', ...headers } })),
  )
beforeEach(() => {
  disk.clear()
  for (const key of storage.keys()) storage.remove(key)
  answers({})
})

it('a picture that was seen shows from the phone, until its copy is deleted', async () => {
  // The second call finds the first still under way and shares its promise.
  await Promise.all([cacheImage('/a'), cacheImage('/a')])
  expect(fetch).toHaveBeenCalledOnce()
  expect(await getImageCache('/a')).toMatch(/^blob:phone:.*\.png$/)
  disk.clear()
  expect(await getImageCache('/a')).toBe('/a')
})

it.each([
  ['closes with the login', { 'Cache-Control': 'private, no-cache' }, 200],
  ['is no picture', { 'Content-Type': 'text/html' }, 200],
  ['is not there', {}, 404],
])('nothing is kept of what %s', async (_, headers, status) => {
  answers(headers as Record<string, string>, status)
  await cacheImage('/a')
  expect(await getImageCache('/a')).toBe('/a')
})

it('the oldest copies make room', async () => {
  for (let count = 0; count < 101; count++) {
    await cacheImage(`/${count}`)
    // Room is made on every hundredth save, so 101 saves reach it after this step. Counted from
    // the newest, /9 to /6 bring the total to about 40 MB; /5 passes the limit of 50 MB and goes,
    // with all older ones.
    if (count === 9) for (const one of disk.values()) one.size = 10_000_000
  }
  expect(await getImageCache('/0')).toBe('/0')
  expect(storage.get('imageCache-/0')).toBeUndefined()
  expect(await getImageCache('/9')).toMatch(/^blob/)
})
