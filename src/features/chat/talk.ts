import { ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import { nim } from '@/api/nim'
import type { DeletedMessage, Message } from '@/api/records/im'
import { batchInsertMessages, getMessagesByConversationId, type KeptMessage } from '@/features/im'
import { FIRST_PAGE, HISTORY_LIMIT } from '@/lib/im/constants'
import { msgSendState } from '@/lib/im/message'

/** A message with the transcript of a voice message, which only the phone stores. */
export type ChatMessage = Message & Partial<Pick<KeptMessage, 'voiceText' | 'showVoiceText'>>

export interface Talk {
  /** The loaded messages, the oldest first. A change replaces a message's object. */
  messages: Readonly<ShallowRef<readonly ChatMessage[]>>
  loading: Readonly<Ref<boolean>>
  /** There are no older messages. */
  complete: Readonly<Ref<boolean>>
  /** Loads one more page of older messages, from the phone or the chat service. It rejects if neither answers. */
  loadOlder(): Promise<void>
  /** Loads older messages until this one is there, by its server id. Answers undefined if there is none. */
  find(messageServerId: string): Promise<ChatMessage | undefined>
  /** Adds new messages and updates known ones. Answers whether there was a new one. */
  add(more: readonly ChatMessage[]): boolean
  /** Updates known messages, and ignores others. */
  change(more: readonly ChatMessage[]): void
  remove(gone: readonly Pick<DeletedMessage, 'messageClientId'>[]): void
  clear(): void
}

/** The page size while it searches for one message. */
const SEARCH_LIMIT = 200

/**
 * The messages of a conversation. Those stored on the phone show at once; older ones come from the chat service. `since`
 * resolves to the time from which the user may read messages. If it rejects, the service isn't asked for any.
 */
export function useTalk(conversationId: string, since: () => Promise<number>): Talk {
  const messages = shallowRef<readonly ChatMessage[]>([])
  const loading = ref(false)
  const complete = ref(false)
  let opened = false
  /** The phone has no older messages. */
  let copyEnds = false
  /** Messages from the service that are still to be stored on the phone. */
  const fetched: Message[] = []

  function add(more: readonly ChatMessage[]): boolean {
    const list = [...messages.value]
    const places = new Map(list.map((one, index) => [one.messageClientId, index]))
    const fresh: ChatMessage[] = []
    for (const one of more) {
      const place = places.get(one.messageClientId)
      if (place === undefined) fresh.push(one)
      else list[place] = { ...voiceOf(list[place]!), ...one }
    }
    messages.value = [...list, ...fresh].sort((a, b) => placeOf(a) - placeOf(b))
    return fresh.length > 0
  }

  const change = (more: readonly ChatMessage[]) => {
    const known = new Set(messages.value.map((one) => one.messageClientId))
    const changed = more.filter((one) => known.has(one.messageClientId))
    if (changed.length) add(changed)
  }

  function remove(gone: readonly Pick<DeletedMessage, 'messageClientId'>[]): void {
    const ids = new Set(gone.map((one) => one.messageClientId))
    if (messages.value.some((one) => ids.has(one.messageClientId)))
      messages.value = messages.value.filter((one) => !ids.has(one.messageClientId))
  }

  /**
   * Passes the messages before `known` to `take`: first those on the phone, then, if they are too few, the service's.
   */
  async function page(
    limit: number,
    known: () => readonly ChatMessage[],
    take: (older: ChatMessage[]) => void,
  ) {
    const lastMsgId = known()[0]?.messageClientId
    const read = () => getMessagesByConversationId(conversationId, { limit, lastMsgId })
    const kept = copyEnds ? [] : await read().catch(() => [])
    copyEnds = kept.length < limit
    if (kept.length) take(kept.reverse())
    // The first page is small. If the phone can't fill it, the service is asked for a full page, so that the screen is
    // filled.
    if (kept.length < limit) await askService(opened ? limit : HISTORY_LIMIT, known, take)
  }

  async function askService(
    limit: number,
    known: () => readonly ChatMessage[],
    take: (older: ChatMessage[]) => void,
  ) {
    const beginTime = await since()
    const oldest = known().find((one) => one.messageServerId)
    const found = await nim.getMessageList({
      conversationId,
      limit,
      direction: 0,
      beginTime,
      ...(oldest && {
        anchorMessage: { messageServerId: oldest.messageServerId, createTime: oldest.createTime },
      }),
    })
    if (found.length < limit) complete.value = true
    fetched.push(...found)
    if (found.length) take(found.reverse())
  }

  /** Only one request runs at a time; further calls wait for it. */
  let underWay: Promise<void> | undefined
  function once(run: () => Promise<void>): Promise<void> {
    loading.value = true
    underWay ??= run().finally(() => {
      underWay = undefined
      loading.value = false
      if (fetched.length) void batchInsertMessages(fetched.splice(0))
    })
    return underWay
  }

  const loadOlder = async () => {
    if (complete.value) return
    const known = () => messages.value
    await once(() => page(opened ? HISTORY_LIMIT : FIRST_PAGE, known, add))
    opened = true
  }

  async function find(messageServerId: string): Promise<ChatMessage | undefined> {
    // The list may start another request as soon as one has ended.
    while (underWay) await underWay.catch(() => {})
    const found = () => messages.value.find((one) => one.messageServerId === messageServerId)
    if (found() || complete.value) return found()
    // The messages on the way are added in one go, so that the list is drawn only once.
    await once(async () => {
      let older: ChatMessage[] = []
      const known = () => (older.length ? older : messages.value)
      try {
        while (!complete.value && !older.some((one) => one.messageServerId === messageServerId))
          await page(SEARCH_LIMIT, known, (more) => (older = [...more, ...older]))
      } finally {
        if (older.length) add(older)
      }
    })
    return found()
  }

  return {
    messages,
    loading,
    complete,
    loadOlder,
    find,
    add,
    change,
    remove,
    clear: () => void (messages.value = []),
  }
}

const voiceOf = ({ voiceText, showVoiceText }: ChatMessage) =>
  voiceText === undefined ? {} : { voiceText, showVoiceText }

/**
 * Messages are sorted by the service's time, so that everybody reads them in the same order. Those that are still being
 * sent come last.
 */
const placeOf = ({ createTime, sendingState }: ChatMessage) =>
  sendingState === msgSendState.sending ? Number.MAX_SAFE_INTEGER : createTime
