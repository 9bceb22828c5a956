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

/** At hand, since whoever forwards a hundred would read and copy all of them with each. */
let known: Map<string, Message> | undefined
const all = () => (known ??= new Map(Object.entries(storage.get('imUnsent') ?? {})))

let writing: ReturnType<typeof setTimeout> | undefined
function write(): void {
  clearTimeout(writing)
  writing = undefined
  storage.set('imUnsent', Object.fromEntries(all()))
}
/** What comes together is written together, before the task is over. */
let asked = false
function writeNow(): void {
  if (asked) return
  asked = true
  queueMicrotask(() => {
    asked = false
    write()
  })
}

/** What hasn't reached the service stays on the phone until it has, or the user takes it away. */
export function keepUnsent(message: Message): void {
  underWay.add(message.messageClientId)
  all().set(message.messageClientId, { ...message })
  writeNow()
}

/** It stays, for the user to send it again. */
export const markFailed = ({ messageClientId }: Message): void => void underWay.delete(messageClientId)

export function forgetUnsent(messageClientId: string): void {
  underWay.delete(messageClientId)
  // Were the app killed before it is written, the service would say that it has it.
  if (all().delete(messageClientId)) writing ??= setTimeout(write, 200)
}

/** All that haven't arrived, whoever wrote them. One that the app's end interrupted counts as failed. */
export const unsent = (): Message[] =>
  [...all().values()].map((one) => ({
    ...one,
    sendingState: underWay.has(one.messageClientId) ? one.sendingState : msgSendState.failed,
  }))

/** Whether it is being sent right now. */
export const isUnderWay = ({ messageClientId }: Message): boolean => underWay.has(messageClientId)
