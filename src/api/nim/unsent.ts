import { msgSendState } from '@/lib/im/message'
import { storage } from '@/platform/storage'
import type { Message } from '../records/im'

declare module '@/platform/storage' {
  interface StoredValues {
    /** Messages that are on their way or failed, by client id. */
    imUnsent: Record<string, Message>
  }
}

const underWay = new Set<string>()

/** What hasn't reached the service stays on the phone until it has, or the user takes it away. */
export function keepUnsent(message: Message): void {
  underWay.add(message.messageClientId)
  storage.set('imUnsent', { ...storage.get('imUnsent'), [message.messageClientId]: message })
}

/** It stays, for the user to send it again. */
export const markFailed = ({ messageClientId }: Message): void => void underWay.delete(messageClientId)

export function forgetUnsent(messageClientId: string): void {
  underWay.delete(messageClientId)
  const { [messageClientId]: gone, ...others } = storage.get('imUnsent') ?? {}
  if (gone) storage.set('imUnsent', others)
}

/** All that haven't arrived, whoever wrote them. One that the app's end interrupted counts as failed. */
export const unsent = (): Message[] =>
  Object.values(storage.get('imUnsent') ?? {}).map((one) => ({
    ...one,
    sendingState: underWay.has(one.messageClientId) ? one.sendingState : msgSendState.failed,
  }))

export const unsentOf = (conversationId: string): Message[] =>
  unsent().filter((one) => one.conversationId === conversationId)

/** Whether it is being sent right now. */
export const isUnderWay = ({ messageClientId }: Message): boolean => underWay.has(messageClientId)
