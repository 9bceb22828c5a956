import { ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import { nim } from '@/api/nim'
import type { DeletedMessage, Message } from '@/api/records/im'
import { batchInsertMessages, getMessagesByConversationId, type KeptMessage } from '@/features/im'
import { FIRST_PAGE, HISTORY_LIMIT } from '@/lib/im/constants'
import { msgSendState } from '@/lib/im/message'

/** A message as the chat holds it: of a voice message the phone also knows what it says. */
export type Said = Message & Partial<Pick<KeptMessage, 'voiceText' | 'showVoiceText'>>

export interface Talk {
  /** What was said and is loaded, the oldest first. A changed message is another record. */
  messages: Readonly<ShallowRef<readonly Said[]>>
  loading: Readonly<Ref<boolean>>
  /** Nothing older is to be had. */
  complete: Readonly<Ref<boolean>>
  /** One more page of older messages, from the phone or the service. Fails when neither answers. */
  loadOlder(): Promise<void>
  /** Loads back to a message, by its server id; answers it, or nothing when there is none. */
  find(messageServerId: string): Promise<Said | undefined>
  /** New messages, and newer records of known ones. Answers whether one came that wasn't there. */
  add(more: readonly Said[]): boolean
  /** Newer records of messages that are there; others stay away. */
  change(more: readonly Said[]): void
  remove(gone: readonly Pick<DeletedMessage, 'messageClientId'>[]): void
  clear(): void
}

/** While it looks for one message, the service is asked for more at a time. */
const SEARCH_LIMIT = 200

/**
 * What was said in a conversation. The phone's own copy stands there at once; where that ends, the service is
 * asked for what is older. `since` settles when it is known from when on the user may see it, and fails when that
 * can't be told: then nothing older is asked for.
 */
export function useTalk(conversationId: string, since: () => Promise<number>): Talk {
  const messages = shallowRef<readonly Said[]>([])
  const loading = ref(false)
  const complete = ref(false)
  let opened = false
  /** The phone has no older ones. */
  let copyEnds = false
  /** What the service told, for the phone's copy. */
  const fetched: Message[] = []

  function add(more: readonly Said[]): boolean {
    const list = [...messages.value]
    const places = new Map(list.map((one, index) => [one.messageClientId, index]))
    const fresh: Said[] = []
    for (const one of more) {
      const place = places.get(one.messageClientId)
      if (place === undefined) fresh.push(one)
      else list[place] = { ...voiceOf(list[place]!), ...one }
    }
    messages.value = [...list, ...fresh].sort((a, b) => placeOf(a) - placeOf(b))
    return fresh.length > 0
  }

  const change = (more: readonly Said[]) => {
    const known = new Set(messages.value.map((one) => one.messageClientId))
    const changed = more.filter((one) => known.has(one.messageClientId))
    if (changed.length) add(changed)
  }

  function remove(gone: readonly Pick<DeletedMessage, 'messageClientId'>[]): void {
    const ids = new Set(gone.map((one) => one.messageClientId))
    if (messages.value.some((one) => ids.has(one.messageClientId)))
      messages.value = messages.value.filter((one) => !ids.has(one.messageClientId))
  }

  /** One page older than `known`, handed on as it comes: from the phone's copy, and what that lacks from the service. */
  async function page(limit: number, known: () => readonly Said[], take: (older: Said[]) => void) {
    const lastMsgId = known()[0]?.messageClientId
    const read = () => getMessagesByConversationId(conversationId, { limit, lastMsgId })
    const kept = copyEnds ? [] : await read().catch(() => [])
    copyEnds = kept.length < limit
    if (kept.length) take(kept.reverse())
    // A first page that is too short to fill the screen brings a whole one.
    if (kept.length < limit) await askService(opened ? limit : HISTORY_LIMIT, known, take)
  }

  async function askService(limit: number, known: () => readonly Said[], take: (older: Said[]) => void) {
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

  /** One after another: who pulls while something loads waits for that. */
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

  async function find(messageServerId: string): Promise<Said | undefined> {
    // The list may ask for another page as soon as one is there.
    while (underWay) await underWay.catch(() => {})
    const found = () => messages.value.find((one) => one.messageServerId === messageServerId)
    if (found() || complete.value) return found()
    // All of it is drawn at once, when the message is among it.
    await once(async () => {
      let older: Said[] = []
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

const voiceOf = ({ voiceText, showVoiceText }: Said) =>
  voiceText === undefined ? {} : { voiceText, showVoiceText }

/**
 * Everybody reads the order in which the service got them. What is still on its way comes after all that is there: that
 * is where it will stand.
 */
const placeOf = ({ createTime, sendingState }: Said) =>
  sendingState === msgSendState.sending ? Number.MAX_SAFE_INTEGER : createTime
