import { nim } from '@/api/nim'
import type { ConversationMarks } from '@/api/records/im'
import { marksOf } from './marks'

const changing = new Map<string, Promise<unknown>>()

/**
 * Changes marks of a conversation. The service stores all marks as one text, so changes run one after another, each on
 * the newest state, and don't overwrite each other. Rejects with the service's reason.
 */
export function setMarks(conversationId: string, change: Partial<ConversationMarks>): Promise<void> {
  const before = changing.get(conversationId) ?? Promise.resolve()
  const done = before.then(async () => {
    const marks = marksOf(await nim.getConversation({ conversationId }))
    const serverExtension = JSON.stringify({ ...marks, ...change })
    await nim.updateConversationServerExtension({ conversationId, serverExtension })
  })
  const settled = done
    .catch(() => {})
    .then(() => void (changing.get(conversationId) === settled && changing.delete(conversationId)))
  changing.set(conversationId, settled)
  return done
}

/** The same for changes in the background: a failure is only logged. */
export const changeMarks = (conversationId: string, change: Partial<ConversationMarks>): Promise<void> =>
  setMarks(conversationId, change).catch((error) => console.warn('A mark could not be set', error))
