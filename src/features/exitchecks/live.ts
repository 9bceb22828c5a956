import { open, type QueryOf } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { session } from '@/session'

/** The check on whose page the engineer is. An app that was killed leads back there: he may not go yet. */

type Query = QueryOf<'pages/page/suborder/list/exitQuality'>

let isOpen = false

/** Answers what to call when the page closes. */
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
