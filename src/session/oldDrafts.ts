import { DAY, now } from '@/lib/time'
import { storage } from '@/platform/storage'
import { beginning, type Kept } from './drafts'

const oldest = 90 * DAY
const most = 50

/**
 * Deletes old drafts, for instance of orders that others have finished. Only when there are many: after a phone's
 * clock was wrong for a while, new drafts may look old.
 */
export function clearOldDrafts(): void {
  const timeOf = (key: string) => storage.get<Kept>(key)?.time ?? 0
  const drafts = storage.keys().filter((key) => key.startsWith(beginning))
  for (const key of drafts.sort((a, b) => timeOf(b) - timeOf(a)).slice(most))
    if (now() - timeOf(key) > oldest) storage.remove(key)
}
