import { msgSendState } from '@/lib/im/message'
import { storage } from '@/platform/storage'
import type { Message } from '../records/im'

declare module '@/platform/storage' {
  interface StoredValues {
    /** Messages that are on their way or failed, by client id. */
    imUnsent: Record<string, Message>
    /** The voice message that is being recorded. If the app crashes, it is left here. */
    imSpoken: Message
  }
}

const underWay = new Set<string>()

/** An in-memory copy: forwarding a hundred messages would otherwise parse and write all of them each time. */
let known: Map<string, Message> | undefined

let writing: ReturnType<typeof setTimeout> | undefined
function write(): void {
  clearTimeout(writing)
  writing = undefined
  storage.set('imUnsent', Object.fromEntries(all()))
}
function all(): Map<string, Message> {
  if (known) return known
  known = new Map(Object.entries(storage.get('imUnsent') ?? {}))
  const spoken = storage.get('imSpoken')
  if (spoken) {
    known.set(spoken.messageClientId, spoken)
    write()
    storage.remove('imSpoken')
  }
  return known
}

/** Changes within one task are written together, at its end. */
let asked = false
function writeNow(): void {
  if (asked) return
  asked = true
  queueMicrotask(() => {
    asked = false
    write()
  })
}

/** Stores a message until the service has received it, or the user deletes it. */
export function keepUnsent(message: Message): void {
  underWay.add(message.messageClientId)
  all().set(message.messageClientId, { ...message })
  writeNow()
}

/** Marks a message as failed. It stays, for the user to send it again. */
export const markFailed = ({ messageClientId }: Message): void => void underWay.delete(messageClientId)

export function forgetUnsent(messageClientId: string): void {
  underWay.delete(messageClientId)
  // Were the app killed before it is written, the service would say that it has it.
  if (all().delete(messageClientId)) writing ??= setTimeout(write, 200)
}

/**
 * All unsent messages, of every account on this phone. One whose sending was interrupted by the end of the app counts
 * as failed.
 */
export const unsent = (): Message[] =>
  [...all().values()].map((one) => ({
    ...one,
    sendingState: underWay.has(one.messageClientId) ? one.sendingState : msgSendState.failed,
  }))

/** Whether a message is being sent right now. */
export const isUnderWay = ({ messageClientId }: Message): boolean => underWay.has(messageClientId)
