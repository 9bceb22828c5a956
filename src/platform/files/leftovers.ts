import { DAY } from '@/lib/time'
import { storage, storageIsWhole } from '../storage'
import { files } from './index'

/**
 * The folders of files that the user took, chose, filmed, recorded or signed. Each file is deleted when it has been
 * sent.
 */
const FOLDERS = ['pictures', 'documents', 'films', 'voices', 'signatures', 'shared']
const month = 30 * DAY

/** Removes quotes and backslashes: JSON within JSON escapes them once more at each level. */
const plain = (text: string) => text.replace(/["\\]/g, '')

/**
 * Deletes files that no stored value refers to (garbage collection): copies of what was sent in chats, and what an
 * abandoned form left behind. As long as some stored value can't be read, nothing is deleted, since it may refer to
 * any file.
 */
export async function clearLeftovers(): Promise<void> {
  if (!storageIsWhole()) return
  const all = (await Promise.all(FOLDERS.map((folder) => files.list(folder)))).flat()
  const old = all.filter(({ time }) => Date.now() - time > month)
  if (!old.length) return
  const stored = storage.keys().map((key) => plain(JSON.stringify(storage.get(key)) ?? ''))
  for (const { path } of old) if (!stored.some((text) => text.includes(plain(path)))) await files.remove(path)
}
