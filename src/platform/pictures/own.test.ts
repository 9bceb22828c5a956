/*
 * Checks that a kept upload is found again by its code in differently built addresses, and that an
 * upload whose file can't be read leaves nothing behind. A map in memory plays the phone's files:
 * keepOwn saves into it, and ownPicture gets its URL from it.
 */
import { expect, it, vi } from 'vitest'
import { formatImageUrl, getImgFieldsCeph, serviceFile, servicePicture, systemFile } from '@/api/attachments'
import { keepOwn, ownPicture } from './own'

const disk = new Map([['phone:/pictures/a.jpg', new Blob(['a'])]])
vi.mock('../http', () => ({ networkType: () => 'none' }))
vi.mock('../files', () => ({
  isLocal: (path: string) => path.startsWith('phone:'),
  files: {
    pathOf: (name: string, folder: string) => `phone:/${folder}/${name}`,
    // Rejects for a path that isn't in the map; the second test relies on this to make the copy
    // fail.
    read: async (path: string) => disk.get(path) ?? Promise.reject(new Error('gone')),
    save: async (blob: Blob, name: string, folder: string) => void disk.set(`phone:/${folder}/${name}`, blob),
    // With an empty folder, a code becomes known only through keepOwn.
    list: async () => [],
    url: async (path: string) => (disk.has(path) ? `blob:${path}` : Promise.reject(new Error('gone'))),
  },
}))

it('a photo that this phone has uploaded is found by whatever URL shows it', async () => {
  await keepOwn('c0de', 'phone:/pictures/a.jpg')
  const addresses = [
    getImgFieldsCeph('c0de', false, 240, 240).thumbUrl,
    getImgFieldsCeph('c0de', true).url,
    formatImageUrl('c0de').thumbUrl,
    formatImageUrl('c0de').url,
    servicePicture('c0de'),
    serviceFile('c0de'),
    systemFile('c0de'),
  ]
  for (const address of addresses) expect(await ownPicture(address), address).toMatch(/^blob:.*c0de\.jpg$/)
  expect(await ownPicture(systemFile('other'))).toBe('')
  // This address holds no code, so the answer is empty before the list is asked.
  expect(await ownPicture('/icon.svg')).toBe('')
})

it('an upload whose copy is gone leaves nothing that could show', async () => {
  await keepOwn('lost', 'phone:/pictures/b.jpg')
  expect(await ownPicture(systemFile('lost'))).toBe('')
})
