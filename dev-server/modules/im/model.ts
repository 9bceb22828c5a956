import { createHash } from 'node:crypto'
import {
  conversationIdOf,
  isRecalled,
  msgSendState,
  msgType,
  parseConversationId,
  type NotificationType,
} from '../../../src/lib/im/message'
import {
  IM_CODE,
  type Attachment,
  type Conversation,
  type ConversationMarks,
  type ImEvents,
  type Message,
  type MessageConfig,
  type Team,
  type TeamMarks,
  type TeamMember,
} from '../../../src/api/records/im'
import { now, offset } from '../../clock'
import { tell, type Phone } from '../../socket'
import { refuse } from '../../on'
import { collection, newId, remembered } from '../../store'
import type { User } from '../../who'
import { personOf, profileOf } from './profiles'

/**
 * The data of the chat service. A message is stored once for all readers. The settings of a conversation (pinned,
 * muted, deleted, read) are stored for each user. Every change gets an increasing number, so that a phone that was
 * offline can request all changes after the last number it knows.
 */

// ---- Accounts ----

/** The credentials for the chat, which the app's server issues. */
interface Access {
  accountId: string
  token: string
}
const accesses = collection<Access>('im-accesses', 'accountId')

/** The token is the same after each reset, so that phones stay logged in. */
export function accessOf(user: User): Access {
  if (!user.imAccount) refuse('未开启沟通功能')
  const token = createHash('sha256').update(`weitu chat ${user.imAccount}`).digest('hex').slice(0, 32)
  return accesses.get(user.imAccount) ?? accesses.add({ accountId: user.imAccount, token })
}

/** The user's chat account. */
export const accountOf = ({ imAccount }: User) => imAccount || refuse('请先开启沟通功能')

export { personOf as userOf }

/** The phones that are logged in to the chat, by their sockets. */
export const chatPhones = () => remembered('chat phones', () => new Map<Phone['socket'], Chatting>())

interface Chatting {
  account: string
  phone: Phone
  /** The phone has got all missed events. Before that, no newer event may be sent to it. */
  caughtUp: boolean
}

const onOnline: ((accountId: string) => void)[] = []
/** Registers a listener for accounts that go online or offline. */
export const whenOnline = (listener: (typeof onOnline)[number]) => void onOnline.push(listener)

export function enter(phone: Phone, account: string): void {
  chatPhones().set(phone.socket, { account, phone, caughtUp: false })
  for (const listener of onOnline) listener(account)
}
export function leave({ socket }: Phone): void {
  const known = chatPhones().get(socket)
  chatPhones().delete(socket)
  if (known) for (const listener of onOnline) listener(known.account)
}

// ---- Event numbers ----

const counters = collection<{ id: string; last: number }>('im-counters')
export const lastSeq = () => counters.get('seq')?.last ?? 0
export function nextSeq(): number {
  const counter = counters.get('seq') ?? counters.add({ id: 'seq', last: 0 })
  return ++counter.last
}

/** Sends an event to all phones of an account, except the one that has caused it. */
export function news<E extends keyof ImEvents>(
  accountId: string,
  event: E,
  data: ImEvents[E],
  seq = nextSeq(),
  except?: Phone,
): void {
  for (const [socket, { account, phone, caughtUp }] of chatPhones())
    if (account === accountId && caughtUp && socket !== except?.socket) tellPhone(phone, event, data, seq)
}

export function tellPhone<E extends keyof ImEvents>(phone: Phone, event: E, data: ImEvents[E], seq: number) {
  tell(phone, 'im', { seq, event, data, time: Date.now() + offset() } as never, seq)
}

// ---- Teams ----

export interface StoredTeam {
  teamId: string
  name: string
  avatar: string
  joinMode: 0 | 1
  serverExtension: string
  members: TeamMember[]
  createTime: number
  dismissed: boolean
  /** The marks of the team that are copied into its members' conversations. */
  marks?: ConversationMarks
  /** "1": new members can read earlier messages. */
  queryMsgSet: '0' | '1'
}
export const teams = collection<StoredTeam>('im-teams', 'teamId')

export const memberOf = (team: StoredTeam | undefined, accountId: string) =>
  team?.members.find((one) => one.accountId === accountId)

export const teamRecord = (team: StoredTeam, reader: string): Team => ({
  teamId: team.teamId,
  name: team.name,
  avatar: team.avatar,
  joinMode: team.joinMode,
  serverExtension: team.serverExtension,
  ownerAccountId: team.members.find(({ memberRole }) => memberRole === 1)?.accountId ?? '',
  memberCount: team.members.length,
  isValidTeam: !team.dismissed && !!memberOf(team, reader),
  createTime: team.createTime,
})

// ---- Rooms: the messages of a team, or between two people ----

/** The partner of a conversation: a person or a team. */
export interface Talk {
  kind: 1 | 2
  /** The other person's account, or the team's id. */
  target: string
}

const roomOf = (account: string, { kind, target }: Talk) =>
  kind === 2 ? `2|${target}` : `1|${[account, target].sort().join('|')}`

/** Parses the id of a conversation and checks that it belongs to this account. */
export function talkOf(account: string, conversationId: string): Talk {
  const { own, kind, target } = parseConversationId(String(conversationId))
  if (own !== account || !target || (kind !== 1 && kind !== 2)) refuse('会话不存在', IM_CODE.notFound)
  if (kind === 2 && !teams.get(target)) refuse('群聊不存在', IM_CODE.notFound)
  return { kind, target }
}

// ---- Conversations ----

export interface Own {
  id: string
  account: string
  kind: 1 | 2
  target: string
  mute: boolean
  stickTop: boolean
  groupIds: string[]
  serverExtension: string
  unreadCount: number
  /** The id of the message that the list shows. */
  last: string
  createTime: number
  updateTime: number
  /** The user has cleared the messages up to this time; `clearedAt` is the number of that event. */
  cleared: number
  clearedAt: number
  deleted: boolean
  seq: number
}
export const conversations = collection<Own>('im-conversations')

export function conversationOf(account: string, talk: Talk): Own {
  const id = conversationIdOf(account, talk.kind, talk.target)
  const marks = talk.kind === 2 && teams.get(talk.target)?.marks
  return (
    conversations.get(id) ??
    conversations.add({
      id,
      account,
      ...talk,
      mute: false,
      stickTop: false,
      groupIds: [],
      serverExtension: marks ? JSON.stringify(marks) : '',
      unreadCount: 0,
      last: '',
      createTime: now(),
      updateTime: now(),
      cleared: 0,
      clearedAt: 0,
      deleted: true,
      seq: 0,
    })
  )
}

/** A text that can't be parsed counts as empty. */
function marksOf<Marks extends object>(text: string): Partial<Marks> {
  try {
    const marks = JSON.parse(text || '{}') as Marks | null
    return typeof marks === 'object' ? (marks ?? {}) : {}
  } catch {
    return {}
  }
}
export const marksIn = ({ serverExtension }: Pick<Own, 'serverExtension'>): ConversationMarks =>
  marksOf<ConversationMarks>(serverExtension)
/** The purpose of a team, such as its project or duty desk. Only the server can set it. */
export const marksOfTeam = ({ serverExtension }: Pick<StoredTeam, 'serverExtension'>): TeamMarks =>
  marksOf<TeamMarks>(serverExtension)

export function conversationRecord(own: Own): Conversation {
  const message = messages.get(own.last)
  const last = message && messageRecord(message, own.account)
  const team = own.kind === 2 ? teams.get(own.target) : undefined
  const person = own.kind === 1 ? profileOf(own.target) : undefined
  return {
    conversationId: own.id,
    type: own.kind,
    name: team?.name ?? person?.name ?? '',
    avatar: team?.avatar ?? person?.avatar ?? '',
    mute: own.mute,
    stickTop: own.stickTop,
    groupIds: [...own.groupIds],
    localExtension: '',
    serverExtension: own.serverExtension,
    unreadCount: own.unreadCount,
    createTime: own.createTime,
    updateTime: own.updateTime,
    ...(last && {
      lastMessage: {
        messageType: last.messageType,
        text: last.text,
        sendingState: msgSendState.success,
        senderName: profileOf(last.senderId)?.name ?? '',
        attachment: last.attachment,
        serverExtension: last.serverExtension,
        messageRefer: {
          senderId: last.senderId,
          createTime: last.createTime,
          messageClientId: last.messageClientId,
          messageServerId: last.messageServerId,
        },
      },
    }),
  }
}

/** Stores a change of a conversation and sends it to all phones of its owner. */
export function changed(
  own: Own,
  event: 'onConversationChanged' | 'onConversationCreated' = 'onConversationChanged',
) {
  own.seq = nextSeq()
  const record = conversationRecord(own)
  if (event === 'onConversationCreated') news(own.account, event, record, own.seq)
  else news(own.account, event, [record], own.seq)
}

export const conversationsOf = (account: string) =>
  conversations.filter((one) => one.account === account && !one.deleted)

export const unreadOf = (account: string) =>
  conversationsOf(account).reduce((sum, one) => sum + (one.mute ? 0 : one.unreadCount), 0)

// ---- Messages ----

export interface StoredMessage {
  id: string
  messageClientId: string
  room: string
  kind: 1 | 2
  senderId: string
  receiverId: string
  messageType: Message['messageType']
  text: string
  attachment?: Attachment
  serverExtension: string
  callbackExtension?: string
  messageConfig?: MessageConfig
  createTime: number
  modifyTime?: number
  modifyAccountId?: string
  seq: number
  /** The event number of its last change. */
  altered?: number
}
export const messages = collection<StoredMessage>('im-messages')
const rooms = collection<{ id: string; last: number }>('im-rooms')

/** Messages that a user has deleted for himself only. */
export const hidden = collection<{ id: string; account: string; message: string; seq: number }>('im-hidden')

/** The message in the form for one reader. */
export const messageRecord = (message: StoredMessage, reader: string): Message => {
  const { id, room: _, kind, seq: _seq, altered: _altered, ...more } = message
  const target = kind === 2 || message.senderId === reader ? message.receiverId : message.senderId
  return {
    ...more,
    // After a message was withdrawn, only its sender still gets the text, so that he can write it again.
    ...(isRecalled(message) && message.senderId !== reader && { text: '', attachment: undefined }),
    messageServerId: id,
    conversationId: conversationIdOf(reader, kind, target),
    conversationType: kind,
    isSelf: message.senderId === reader,
    fromNick: profileOf(message.senderId)?.name ?? '',
    sendingState: msgSendState.success,
  }
}

/** The time from which a user can read a conversation; undefined if he can't read it at all. */
function readsSince(account: string, talk: Talk): number | undefined {
  if (talk.kind === 1) return 0
  const team = teams.get(talk.target)
  const member = memberOf(team, account)
  if (!team || !member || team.dismissed) return undefined
  return team.queryMsgSet === '1' ? 0 : member.joinTime
}

/** The messages of a conversation that a user can read, the oldest first. */
export function messagesFor(account: string, talk: Talk): StoredMessage[] {
  const since = readsSince(account, talk)
  if (since === undefined) refuse('您不在该会话中', IM_CODE.notFound)
  const room = roomOf(account, talk)
  const cleared = conversations.get(conversationIdOf(account, talk.kind, talk.target))?.cleared ?? 0
  return messages
    .filter(
      (one) =>
        one.room === room &&
        one.createTime >= since &&
        one.createTime > cleared &&
        !hidden.get(`${account} ${one.id}`),
    )
    .sort((a, b) => a.createTime - b.createTime)
}

/** Whether a user can read this message in its own chat. */
export function maySee(account: string, message: StoredMessage): boolean {
  if (message.kind === 1) return [message.senderId, message.receiverId].includes(account)
  const since = readsSince(account, { kind: 2, target: message.receiverId })
  return since !== undefined && message.createTime >= since
}

/** Seeded messages are older than the server's start. They cause no answers and no notices. */
export const isOfThePast = ({ createTime }: Pick<StoredMessage, 'createTime'>): boolean =>
  createTime < Date.now() + offset() - 60_000

export interface Posted {
  messageClientId?: string
  messageType: Message['messageType']
  text?: string
  attachment?: Attachment
  serverExtension?: string
  callbackExtension?: string
  messageConfig?: MessageConfig
  pushPayload?: string
}

const onPosted: ((message: StoredMessage, readers: string[], pushPayload?: string) => void)[] = []
/** Registers a listener for new messages, with all accounts that can read them. */
export const whenPosted = (listener: (typeof onPosted)[number]) => void onPosted.push(listener)

/** Stores a message and sends it to all readers. If it is known already, the stored one is answered. */
export function post(senderId: string, talk: Talk, given: Posted, from?: Phone): StoredMessage {
  const { messageClientId = newId(), messageConfig = {}, pushPayload, ...content } = given
  const room = roomOf(senderId, talk)
  const known = messages.find((one) => one.messageClientId === messageClientId && one.senderId === senderId)
  if (known) return known
  const time = rooms.get(room) ?? rooms.add({ id: room, last: 0 })
  time.last = Math.max(now(), time.last + 1)
  const message = messages.add({
    id: newId(),
    messageClientId,
    room,
    kind: talk.kind,
    senderId,
    receiverId: talk.target,
    text: '',
    serverExtension: '',
    ...content,
    messageConfig,
    createTime: time.last,
    seq: nextSeq(),
  })
  const team = talk.kind === 2 ? teams.get(talk.target) : undefined
  // People who are named in a system message get it, too, even if they have left the team.
  const about = message.messageType === msgType.notification ? (message.attachment?.targetIds ?? []) : []
  const readers = team
    ? [...new Set([...team.members.map(({ accountId }) => accountId), ...about])]
    : [...new Set([senderId, talk.target])]
  for (const reader of readers) deliver(message, reader, from)
  for (const listener of onPosted) listener(message, readers, pushPayload)
  return message
}

function deliver(message: StoredMessage, reader: string, from?: Phone): void {
  const { conversationId, isSelf } = messageRecord(message, reader)
  news(reader, 'onReceiveMessages', [messageRecord(message, reader)], message.seq, from)
  const { lastMessageUpdateEnabled = true, unreadEnabled = true } = message.messageConfig ?? {}
  const own = conversationOf(reader, talkOf(reader, conversationId))
  const unread = !isSelf && unreadEnabled && message.messageType !== msgType.notification
  if (unread) own.unreadCount++
  if (lastMessageUpdateEnabled) {
    own.last = message.id
    own.updateTime = message.createTime
  } else if (!unread) return
  const isNew = own.deleted
  own.deleted = false
  changed(own, isNew ? 'onConversationCreated' : 'onConversationChanged')
  if (unread) news(reader, 'onTotalUnreadCountChanged', unreadOf(reader))
}

/** Changes a message for all readers. */
export function alter(
  message: StoredMessage,
  by: string,
  change: Partial<Pick<StoredMessage, 'text' | 'attachment' | 'serverExtension'>>,
  from?: Phone,
): void {
  Object.assign(message, change, { modifyTime: now(), modifyAccountId: by })
  message.altered = nextSeq()
  const team = message.kind === 2 ? teams.get(message.receiverId) : undefined
  const readers = team?.members.map(({ accountId }) => accountId) ?? [message.senderId, message.receiverId]
  for (const reader of readers) {
    if (!maySee(reader, message)) continue
    const record = messageRecord(message, reader)
    news(reader, 'onReceiveMessagesModified', [record], message.altered, from)
    const own = conversations.get(record.conversationId)
    if (own?.last === message.id) changed(own)
  }
}

/** Posts a system message in a team. The people in `targetIds` get it even if they aren't members any more. */
export const announce = (
  actor: string,
  teamId: string,
  type: NotificationType,
  more: Pick<Attachment, 'targetIds' | 'updatedTeamInfo'> = {},
) =>
  void post(
    actor,
    { kind: 2, target: teamId },
    { messageType: msgType.notification, attachment: { type, ...more } },
  )
