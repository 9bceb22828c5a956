import { unsent } from '@/api/nim/unsent'
import { resetDatabase } from '@/features/im'
import { files } from '@/platform/files'
import { storage } from '@/platform/storage'

/**
 * The folders of files that can be downloaded again. Photos, films, signatures and documents that wait for their upload
 * lie in other folders.
 */
const FOLDERS = ['imageCache', 'own', 'downloads', 'shared']

/** All cached files, except attachments of messages that haven't been sent yet. */
async function copies() {
  const needed = new Set(unsent().map(({ attachment }) => attachment?.path))
  const all = await Promise.all(FOLDERS.map((folder) => files.list(folder)))
  return all.flat().filter(({ path }) => !needed.has(path))
}

/** The size in bytes. */
export const cacheSize = async (): Promise<number> =>
  (await copies()).reduce((sum, { size }) => sum + size, 0)

/** Deletes all cached files and the cache of the chats. Unsent messages and drafts remain. */
export async function clearCache(): Promise<void> {
  const gone = await copies()
  for (const { path } of gone) await files.remove(path)
  for (const key of storage.keys()) if (key.startsWith('imageCache-')) storage.remove(key)
  storage.remove('IMFileStorageMap')
  await resetDatabase()
}
