import { computed, ref, shallowRef, watch } from 'vue'
import { draftOf, nim } from '@/api/nim'
import { unsent } from '@/api/nim/unsent'
import type { Conversation, LastMessage, Message } from '@/api/records/im'
import { msgSendState, parseConversationId } from '@/lib/im/message'
import { sortOfSessions } from '@/lib/im/order'
import { gather } from '@/lib/timing'
import { listen } from '@/platform/events'
import { batchInsertConversations, deleteConversations, getConversationList } from './database/copies'
import { changeMarks } from './changeMarks'
import { marksOf } from './marks'
import { getLocalAccountInfo } from './profiles'
import { queryUnReadMsgCount } from './send'
import { imInfo, updateUnreadNum } from './store'

/**
 * The user's conversations, from the phone's copy at once and then as the service tells of them. All lists show
 * from here, so that what changes a conversation changes its row in each.
 */
const known = shallowRef<ReadonlyMap<string, Conversation>>(new Map())
/** What he wrote and hasn't arrived, the newest of each conversation. */
const underWay = shallowRef<Record<string, LastMessage>>({})

const lastOf = (message: Message): LastMessage => ({
  messageType: message.messageType,
  text: message.text,
  sendingState: message.sendingState,
  senderName: message.fromNick,
  attachment: message.attachment,
  serverExtension: message.serverExtension,
  messageRefer: {
    senderId: message.senderId,
    createTime: message.createTime,
    messageClientId: message.messageClientId,
    messageServerId: message.messageServerId,
  },
})
const timeOf = (last?: LastMessage) => last?.messageRefer.createTime ?? 0

function shown(one: Conversation): Conversation {
  const mine = underWay.value[one.conversationId]
  return mine && timeOf(mine) >= timeOf(one.lastMessage) ? { ...one, lastMessage: mine } : one
}

/** One of them; nothing when the user has none by this id. */
export function sessionOf(conversationId: string): Conversation | undefined {
  const found = known.value.get(conversationId)
  return found && shown(found)
}

export const allSessions = computed(() => [...known.value.values()].map(shown))
/** "全部", in its order. */
export const sessionList = computed(() => sortOfSessions(allSessions.value))
const isSelf = ({ conversationId }: Conversation) =>
  parseConversationId(conversationId).target === imInfo.account
/** Worked out from its count and its mark. */
export const isUnread = (one: Conversation): boolean =>
  one.unreadCount > 0 || (!isSelf(one) && marksOf(one).unread === true)
export const unreadSessionList = computed(() => sessionList.value.filter((one) => !one.mute && isUnread(one)))
export const aitMeList = computed(() => sessionList.value.filter((one) => marksOf(one).aitInfo))

// ---- Where they come from ----

/** Rows whose record says the same keep it, and have nothing to draw anew. */
function put(records: Conversation[], others: ReadonlyMap<string, Conversation> = known.value): void {
  const next = new Map(others)
  for (const one of records) {
    const before = known.value.get(one.conversationId)
    const isSame = before && JSON.stringify(before) === JSON.stringify(one)
    next.set(one.conversationId, isSame ? before : one)
  }
  known.value = next
}

/** The service has told of this account since the app started: then it knows better than the copy. */
const told = ref('')
/** Whether there may be conversations that nobody has asked for yet. */
export const isComing = computed(
  () => !known.value.size && told.value !== imInfo.account && [1, 2].includes(imInfo.connectStatus),
)

/** Before the service has answered, and without a network. */
export async function showCopies(): Promise<void> {
  const { account } = imInfo
  if (!account || told.value === account || known.value.size) return
  readUnsent()
  const found = await getConversationList().catch(() => [])
  if (told.value === account || imInfo.account !== account) return
  put(found)
  if (imInfo.loginStatus !== 1)
    updateUnreadNum(found.reduce((sum, one) => sum + (one.mute ? 0 : one.unreadCount), 0))
}

/** Asks for the newest hundred, with the names of who is in them. Fails where the service can't be asked. */
export async function refreshSessions(): Promise<void> {
  const { account } = nim
  const found = await nim.getConversationList({ offset: 0, limit: 100 })
  await knowPeople(found).catch(() => {})
  if (nim.account !== account) return
  const others = told.value === account ? known.value : new Map<string, Conversation>()
  told.value = account
  readUnsent()
  put(found, others)
  await batchInsertConversations(found)
}

/** Conversations that a group or a project names may be older than the newest hundred. */
export async function knowSessions(conversationIds: string[]): Promise<void> {
  const missing = conversationIds.filter((id) => !known.value.has(id))
  if (!missing.length) return
  const found = await nim.getConversationListByIds({ conversationIds: missing })
  await knowPeople(found).catch(() => {})
  put(found)
}

/** All at once, before the rows show. */
const knowPeople = (sessions: Conversation[]) =>
  getLocalAccountInfo(
    sessions.flatMap(({ type, conversationId, lastMessage }) => {
      const sender = lastMessage?.messageRefer.senderId
      return type === 1 ? parseConversationId(conversationId).target : sender ? [sender] : []
    }),
  )

function readUnsent(): void {
  const newest: Record<string, LastMessage> = {}
  for (const one of unsent().sort((a, b) => a.createTime - b.createTime))
    newest[one.conversationId] = lastOf(one)
  underWay.value = newest
}

export function forgetSessions(): void {
  told.value = ''
  known.value = new Map()
  underWay.value = {}
}

/** Follows the service and the phone, from now on. */
export function followSessions(): void {
  // The copy of them may lag behind: each login brings them anew.
  const copyChanged = gather<Conversation>((records) => batchInsertConversations(records), 50)
  const changed = (records: Conversation[]) => {
    put(records)
    void knowPeople(records).catch(() => {})
    copyChanged(records)
  }
  nim.on('onConversationCreated', (one) => changed([one]))
  nim.on('onConversationChanged', changed)
  nim.on('onConversationDeleted', (ids) => {
    const next = new Map(known.value)
    for (const id of ids) next.delete(id)
    known.value = next
    void deleteConversations(ids)
  })
  // Lists below the chat wait until he pauses: drawing them with each letter would hold up his typing.
  let paused: ReturnType<typeof setTimeout> | undefined
  const readDrafts = () =>
    put([...known.value.values()].map((one) => ({ ...one, localExtension: draftOf(one.conversationId) })))
  nim.on('onDraftChanged', () => {
    clearTimeout(paused)
    paused = setTimeout(readDrafts, 200)
  })
  // A hundred may go out at once.
  let reading: ReturnType<typeof setTimeout> | undefined
  const readSoon = () =>
    (reading ??= setTimeout(() => {
      reading = undefined
      readUnsent()
    }))
  listen('onSendMessage', (message) => {
    const one = known.value.get(message.conversationId)
    // The service tells so too, a moment later.
    const isLast =
      message.sendingState === msgSendState.success && timeOf(one?.lastMessage) < message.createTime
    if (one && isLast && message.messageConfig?.lastMessageUpdateEnabled !== false)
      put([{ ...one, lastMessage: lastOf(message), updateTime: message.createTime }])
    readSoon()
  })
  listen('onMessageDeletedNotifications', readUnsent)

  nim.on('onDataSync', (status) => {
    if (status !== 'finish') return
    const refresh = () =>
      refreshSessions()
        .then(queryUnReadMsgCount)
        .catch((error) => console.warn('The conversations could not be loaded', error))
    // At once when there is nothing to look at; else what was missed has come by events.
    setTimeout(refresh, told.value === nim.account ? 2000 : 0)
  })

  // Whoever reads a chat, from wherever he came, has dealt with its marks.
  watch(
    () => imInfo.chattingObj,
    (target) => {
      for (const one of target ? known.value.values() : []) {
        const { unread, aitInfo } = marksOf(one)
        const isOpen = parseConversationId(one.conversationId).target === target
        if (isOpen && (unread || aitInfo))
          void changeMarks(one.conversationId, { unread: false, aitInfo: undefined })
      }
    },
  )
}
