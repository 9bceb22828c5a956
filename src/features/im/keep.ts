import { forgetUnsent } from '@/api/nim/unsent'
import type { Conversation, DeletedMessage, Message } from '@/api/records/im'
import { emit } from '@/platform/events'

/** Where the phone keeps conversations and messages, so that they stand there without a network. */
export interface MessageStore {
  batchInsertConversations(conversations: Conversation[]): Promise<unknown>
  batchInsertMessages(messages: Message[]): Promise<unknown>
  /** By client id. */
  batchDeleteMessages(messageClientIds: string[]): Promise<unknown>
  deleteMessagesByConversationIds(conversationIds: string[]): Promise<unknown>
}

const none = async () => {}

/**
 * What arrives goes in here before it counts as received: when a write fails, the service sends it again. Until
 * a store hangs itself in, nothing is kept.
 */
export const kept: MessageStore = {
  batchInsertConversations: none,
  batchInsertMessages: none,
  batchDeleteMessages: none,
  deleteMessagesByConversationIds: none,
}

export const keepMessagesIn = (store: MessageStore): void => void Object.assign(kept, store)

/** Takes messages off the open pages and off the phone. */
export async function dropMessages(messages: DeletedMessage[]): Promise<void> {
  for (const { messageClientId } of messages) forgetUnsent(messageClientId)
  emit('onMessageDeletedNotifications', messages)
  await kept.batchDeleteMessages(messages.map((one) => one.messageClientId))
}
