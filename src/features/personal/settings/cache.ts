import { resetDatabase } from '@/features/im'
import { files } from '@/platform/files'
import { storage } from '@/platform/storage'

/**
 * Copies of what lies on a server: pictures that were looked at, and files that were downloaded. Unsent photos, films,
 * signatures and documents lie in other folders, and stay.
 */
const FOLDERS = ['imageCache', 'downloads', 'shared']

const copies = async () => (await Promise.all(FOLDERS.map((folder) => files.list(folder)))).flat()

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
