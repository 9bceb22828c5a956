import { nim } from '@/api/nim'
import { forgetUnsent, isUnderWay, unsent } from '@/api/nim/unsent'
import type { DeletedMessage, Message } from '@/api/records/im'
import { parseConversationId } from '@/lib/im/message'
import { emit } from '@/platform/events'
import { batchDeleteMessages, batchInsertMessages } from './database/copies'

/** Removes messages from the open pages and from the phone. */
export async function dropMessages(messages: DeletedMessage[]): Promise<void> {
  for (const { messageClientId } of messages) forgetUnsent(messageClientId)
  emit('onMessageDeletedNotifications', messages)
  await batchDeleteMessages(messages.map((one) => one.messageClientId))
}

/**
 * The user's own messages that the service sends were delivered, even if their answers were lost, so they aren't unsent
 * any more.
 */
export function forgetArrived(messages: Message[]): void {
  for (const one of messages) if (one.isSelf && !isUnderWay(one)) forgetUnsent(one.messageClientId)
}

/** Messages that were being sent when the app closed may have been delivered. These are then shown as sent. */
export async function settleUnsent(): Promise<void> {
  const open = unsent().filter(
    (one) => !isUnderWay(one) && parseConversationId(one.conversationId).own === nim.account,
  )
  if (!open.length) return
  const messageClientIds = open.map((one) => one.messageClientId)
  const arrived = await nim.getMessageListByClientIds({ messageClientIds })
  forgetArrived(arrived)
  for (const one of arrived) emit('onSendMessage', one)
  await batchInsertMessages(arrived)
}
