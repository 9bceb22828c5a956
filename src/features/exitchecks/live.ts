import { open, type QueryOf } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { session } from '@/session'

/**
 * The exit check whose page is open. If the app is killed, its next start opens the page again, since the engineer may
 * not leave yet.
 */

type Query = QueryOf<'pages/page/suborder/list/exitQuality'>

let isOpen = false

/** Stores the check. Answers a function that the page calls when it closes. */
export function keepCheck(query: Query): () => void {
  isOpen = true
  storage.set('exitCheck', { userId: session.user.id, query })
  return () => {
    isOpen = false
    storage.remove('exitCheck')
  }
}

export function reopenCheck(): void {
  const kept = storage.get('exitCheck')
  if (kept && !isOpen && kept.userId === session.user.id)
    open('pages/page/suborder/list/exitQuality', kept.query)
}
