import { unsent } from '@/api/nim/unsent'
import { resetDatabase } from '@/features/im'
import { files } from '@/platform/files'
import { storage } from '@/platform/storage'

/**
 * Copies of what lies on a server: pictures that were looked at, and files that were downloaded. Unsent photos, films,
 * signatures and documents lie in other folders, and stay.
 */
const FOLDERS = ['imageCache', 'downloads', 'shared']

/** Without what a message that hasn't got through was given to take along. */
async function copies() {
  const needed = new Set(unsent().map(({ attachment }) => attachment?.path))
  const all = await Promise.all(FOLDERS.map((folder) => files.list(folder)))
  return all.flat().filter(({ path }) => !needed.has(path))
}

/** In bytes. */
export const cacheSize = async (): Promise<number> =>
  (await copies()).reduce((sum, { size }) => sum + size, 0)

/** Lets go of all copies, also that of the chats, which keeps unsent messages and drafts by itself. */
export async function clearCache(): Promise<void> {
  const gone = await copies()
  for (const { path } of gone) await files.remove(path)
  for (const key of storage.keys()) if (key.startsWith('imageCache-')) storage.remove(key)
  storage.remove('IMFileStorageMap')
  await resetDatabase()
}
