import { DAY } from '@/lib/time'
import { storage, storageIsWhole } from '../storage'
import { files } from './index'

/** Where lies what the user took, chose, filmed, said or signed, until it is sent and let go. */
const FOLDERS = ['pictures', 'documents', 'films', 'voices', 'signatures', 'shared']
const month = 30 * DAY

/** However often a text was written into another one. */
const plain = (text: string) => text.replace(/["\\]/g, '')

/**
 * Gives back the room of files that nothing names any more: the phone's copies of what went out in chats, and what a
 * form that was given up left behind. As long as something stored can't be read, each file may still be needed.
 */
export async function clearLeftovers(): Promise<void> {
  if (!storageIsWhole()) return
  const all = (await Promise.all(FOLDERS.map((folder) => files.list(folder)))).flat()
  const old = all.filter(({ time }) => Date.now() - time > month)
  if (!old.length) return
  const stored = storage.keys().map((key) => plain(JSON.stringify(storage.get(key)) ?? ''))
  for (const { path } of old) if (!stored.some((text) => text.includes(plain(path)))) await files.remove(path)
}
