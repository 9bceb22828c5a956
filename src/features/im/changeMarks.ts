import { nim } from '@/api/nim'
import type { ConversationMarks } from '@/api/records/im'
import { marksOf } from './marks'
import { updateConversation } from './send'

const changing = new Map<string, Promise<void>>()

/**
 * Changes a conversation's marks. They are stored as a whole, so changes go one after another, each on what stands
 * there by then: none takes another back. Never fails, since no user waits for a mark.
 */
export function changeMarks(conversationId: string, change: Partial<ConversationMarks>): Promise<void> {
  const done = (changing.get(conversationId) ?? Promise.resolve())
    .then(async () => {
      const before = marksOf(await nim.getConversation({ conversationId }))
      await updateConversation(conversationId, JSON.stringify({ ...before, ...change }))
    })
    .catch((error) => console.warn('A mark could not be set', error))
    .finally(() => changing.get(conversationId) === done && changing.delete(conversationId))
  changing.set(conversationId, done)
  return done
}
