import { computed, ref, shallowRef, watch } from 'vue'
import { draftOf, nim } from '@/api/nim'
import { unsent } from '@/api/nim/unsent'
import type { Conversation, LastMessage, Message } from '@/api/records/im'
import { msgSendState, parseConversationId } from '@/lib/im/message'
import { sortOfSessions } from '@/lib/im/order'
import { gather } from '@/lib/timing'
import { listen } from '@/platform/events'
import { batchInsertConversations, deleteConversations, getConversationList } from './database/copies'
import { PAUSE } from './database'
import { changeMarks } from './changeMarks'
import { marksOf } from './marks'
import { getLocalAccountInfo } from './profiles'
import { queryUnReadMsgCount } from './send'
import { imInfo, updateUnreadNum } from './store'

/**
 * The user's conversations, first from the phone's copy, then updated by the chat service. All lists use these records,
 * so a change shows everywhere.
 */
const known = shallowRef<ReadonlyMap<string, Conversation>>(new Map())
/** The newest unsent message of each conversation. */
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

/** A conversation by its id; undefined if the user doesn't have it. */
export function sessionOf(conversationId: string): Conversation | undefined {
  const found = known.value.get(conversationId)
  return found && shown(found)
}

export const allSessions = computed(() => [...known.value.values()].map(shown))
/** The conversations of the group "全部", sorted. */
export const sessionList = computed(() => sortOfSessions(allSessions.value))
const isSelf = ({ conversationId }: Conversation) =>
  parseConversationId(conversationId).target === imInfo.account
/** A conversation is unread if it has new messages, or if the user has marked it as unread. */
export const isUnread = (one: Conversation): boolean =>
  one.unreadCount > 0 || (!isSelf(one) && marksOf(one).unread === true)
export const unreadSessionList = computed(() => sessionList.value.filter((one) => !one.mute && isUnread(one)))
export const aitMeList = computed(() => sessionList.value.filter((one) => marksOf(one).aitInfo))

// ---- Loading and updating ----

/** An unchanged record keeps its object, so that its row isn't drawn again. */
function put(records: Conversation[], others: ReadonlyMap<string, Conversation> = known.value): void {
  const next = new Map(others)
  for (const one of records) {
    const before = known.value.get(one.conversationId)
    const isSame = before && JSON.stringify(before) === JSON.stringify(one)
    next.set(one.conversationId, isSame ? before : one)
  }
  known.value = next
}

/**
 * The account whose conversations the chat service has sent since the start of the app. From then on the phone's copy
 * isn't needed.
 */
const told = ref('')
/** The phone's copy is being read, which takes some seconds while a window that was just closed holds its files. */
const reading = ref(false)
const isUnknown = computed(() => !known.value.size && told.value !== imInfo.account)
/** Whether the phone's copy or the first answer of the service is still to come. */
export const isComing = computed(
  () => isUnknown.value && (reading.value || [1, 2].includes(imInfo.connectStatus)),
)
/** There is nothing to show, and no connection that could bring it. */
export const isCutOff = computed(() => isUnknown.value && !isComing.value)

/** Shows the phone's copy, until the service has answered and without a network. */
export async function showCopies(): Promise<void> {
  const { account } = imInfo
  if (!account || told.value === account || known.value.size) return
  readUnsent()
  reading.value = true
  const found = await getConversationList().catch(() => undefined)
  reading.value = false
  if (!found) return void setTimeout(showCopies, PAUSE + 100)
  if (told.value === account || imInfo.account !== account) return
  put(found)
  if (imInfo.loginStatus !== 1)
    updateUnreadNum(found.reduce((sum, one) => sum + (one.mute ? 0 : one.unreadCount), 0))
}

/** Loads the newest 100 conversations and the profiles of their people. Rejects without a connection. */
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

/** Loads conversations of a group or project that aren't among the newest 100. */
export async function knowSessions(conversationIds: string[]): Promise<void> {
  const missing = conversationIds.filter((id) => !known.value.has(id))
  if (!missing.length) return
  const found = await nim.getConversationListByIds({ conversationIds: missing })
  await knowPeople(found).catch(() => {})
  put(found)
}

/** Loads all profiles with one request, before the rows are drawn. */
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

/** Starts to listen to changes from the chat service and on this phone. */
export function followSessions(): void {
  // Changes are written in batches. If the last ones get lost, the next login loads them again.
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
  // Drafts are read only after a pause, since redrawing the list at each letter would slow down typing.
  let paused: ReturnType<typeof setTimeout> | undefined
  const readDrafts = () =>
    put([...known.value.values()].map((one) => ({ ...one, localExtension: draftOf(one.conversationId) })))
  nim.on('onDraftChanged', () => {
    clearTimeout(paused)
    paused = setTimeout(readDrafts, 200)
  })
  // Debounced, since forwarding can send a hundred messages at once.
  let reading: ReturnType<typeof setTimeout> | undefined
  const readSoon = () =>
    (reading ??= setTimeout(() => {
      reading = undefined
      readUnsent()
    }))
  listen('onSendMessage', (message) => {
    const one = known.value.get(message.conversationId)
    // Updates the row at once; the event of the service arrives a moment later.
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
    // The first load starts at once. Later ones can wait, since missed changes arrive as events.
    setTimeout(refresh, told.value === nim.account ? 2000 : 0)
  })

  // Opening a chat removes its marks for unread messages and mentions.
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
