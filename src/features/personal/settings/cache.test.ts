/*
 * Checks that neither the size nor the clearing of the cache includes a file that an unsent
 * message still needs. A Map from path to size plays the phone's disk.
 */
import { expect, it, vi } from 'vitest'
import { keepUnsent } from '@/api/nim/unsent'
import type { Message } from '@/api/records/im'
import { cacheSize, clearCache } from './cache'

const lying = new Map([
  ['phone:/shared/unsent.jpg', 5],
  ['phone:/shared/sent.jpg', 7],
])
vi.mock('@/features/im', () => ({ resetDatabase: vi.fn() }))
vi.mock('@/platform/files', () => ({
  files: {
    // Matches by substring, so of the cache's folders only `shared` finds files.
    list: async (folder: string) =>
      [...lying].filter(([path]) => path.includes(folder)).map(([path, size]) => ({ path, size })),
    remove: async (path: string) => void lying.delete(path),
  },
}))

it('a picture that was shared into a chat and hasn’t got through stays', async () => {
  keepUnsent({ messageClientId: 'a', attachment: { path: 'phone:/shared/unsent.jpg' } } as Message)
  // Of the 5 + 7 bytes, the 5 of the unsent picture don't count.
  expect(await cacheSize()).toBe(7)
  await clearCache()
  expect([...lying.keys()]).toEqual(['phone:/shared/unsent.jpg'])
})
