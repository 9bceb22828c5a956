/*
 * Saves twice through `files.save` on a fake private file system whose first root fails and whose
 * second works.
 */
import { expect, it, vi } from 'vitest'
import { files } from '.'

it('says that the disk fails, and finds its way anew for the next file', async () => {
  const written: string[] = []
  const folderWhich = (getFileHandle: (name: string, how?: { create: boolean }) => Promise<unknown>) => {
    const folder = { getFileHandle, getDirectoryHandle: async () => folder, removeEntry: async () => {} }
    return folder
  }
  const broken = folderWhich(
    () => new Promise((_, fail) => setTimeout(fail, 0, new DOMException('', 'InvalidStateError'))),
  )
  // Unless asked to create, it reports each name as free; otherwise `create` would count up
  // without end.
  const sound = folderWhich(async (name, how) => {
    if (!how?.create) throw new DOMException('', 'NotFoundError')
    const createWritable = async () => ({ write: async () => written.push(name), close: async () => {} })
    return { name, createWritable }
  })
  // `findFolder` asks for the root once per walk, so the second save gets the sound one only if
  // the failure emptied the cache.
  const getDirectory = vi.fn().mockResolvedValueOnce(broken).mockResolvedValue(sound)
  vi.stubGlobal('navigator', { storage: { getDirectory } })
  vi.spyOn(console, 'warn').mockImplementation(() => {})

  const photo = new Blob(['photo'])
  await expect(files.save(photo, 'a.jpg')).rejects.toEqual({ errMsg: '文件保存失败' })
  expect(await files.save(photo, 'b.jpg')).toBe('phone:/files/b.jpg')
  expect(written).toEqual(['b.jpg'])
})
