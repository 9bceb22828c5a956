/** The login of a phone to the chat, and the events that it has missed. */
import { IM_CODE, type ImEvents } from '../../../src/api/records/im'
import { msgType } from '../../../src/lib/im/message'
import { hear, whenSocket, type Phone } from '../../socket'
import { refuse } from '../../on'
import { chat } from './chat'
import {
  accessOf,
  chatPhones,
  conversationRecord,
  conversations,
  conversationsOf,
  enter,
  hidden,
  lastSeq,
  leave,
  maySee,
  memberOf,
  messageRecord,
  messages,
  messagesFor,
  teams,
  tellPhone,
  unreadOf,
  type Own,
  type StoredMessage,
} from './model'

hear('imLogin', ({ data: { account, token, seen }, user, phone }) => {
  if (!user.imAccount || user.imAccount !== account || accessOf(user).token !== token)
    refuse('沟通账号已失效', IM_CODE.badLogin)
  enter(phone, account)
  const seq = lastSeq()
  // A phone without earlier data for this account only needs the unread messages. That includes a phone whose data are
  // from before a reset.
  const isNew = seen === undefined || seen > seq
  // The answer to the login is sent first.
  setTimeout(() => catchUp(phone, account, isNew ? seq : seen, isNew))
  return { seq }
})

hear('imLogout', ({ phone }) => leave(phone))
whenSocket({ closed: leave })

/** A second login of an account closes the first phone's connection, so this is usually empty. */
const others = (account: string, { sessionId }: Phone) =>
  [...chatPhones().values()].filter((one) => one.account === account && one.phone.sessionId !== sessionId)

chat('getLoginClients', ({ account, phone }) =>
  others(account, phone).map((one) => ({ clientId: one.phone.sessionId ?? '', name: one.phone.name })),
)
chat('kickLoginClient', ({ data: { clientId }, account, phone }) => {
  for (const other of others(account, phone))
    if (other.phone.sessionId === clientId) other.phone.socket.close()
})
// Ignored: push services of phone makers don't reach a browser.
chat('setOfflinePush', () => {})

/** The messages from the first unread one on, without gaps. */
function unreadIn(own: Own): StoredMessage[] {
  // The user may have been removed from the team since.
  if (own.kind === 2 && !memberOf(teams.get(own.target), own.account)) return []
  if (own.kind === 2 && teams.get(own.target)?.dismissed) return []
  const all = messagesFor(own.account, own)
  // The same rule by which unread messages are counted.
  const others = all.filter(
    ({ senderId, messageType, messageConfig }) =>
      senderId !== own.account &&
      messageType !== msgType.notification &&
      messageConfig?.unreadEnabled !== false,
  )
  const first = others.at(-own.unreadCount)
  return first ? all.slice(all.indexOf(first)) : all
}

/** The greatest number of messages in one event. */
const MOST = 200

/**
 * Sends everything after the last event that the phone has got. Only the final event counts as progress, so after an
 * interruption everything is sent again.
 */
function catchUp(phone: Phone, account: string, seen: number, isNew: boolean): void {
  const known = chatPhones().get(phone.socket)
  if (!known) return
  known.caughtUp = true
  const tell = <E extends keyof ImEvents>(event: E, data: ImEvents[E], seq = seen) =>
    tellPhone(phone, event, data, seq)
  tell('onDataSync', 'start')

  const moved = conversations.filter((one) => one.account === account && one.seq > seen)
  const here = moved.filter(({ deleted }) => !deleted)
  if (here.length) tell('onConversationChanged', here.map(conversationRecord))
  const gone = moved.filter(({ deleted }) => deleted).map(({ id }) => id)
  if (gone.length) tell('onConversationDeleted', gone)

  const mine = (one: StoredMessage) => maySee(account, one) && !hidden.get(`${account} ${one.id}`)
  const rooms: Record<string, StoredMessage[]> = {}
  for (const one of messages.filter((message) => message.seq > seen && mine(message)))
    (rooms[one.room] ??= []).push(one)
  if (isNew) for (const own of conversationsOf(account)) if (own.unreadCount) rooms[own.id] = unreadIn(own)
  for (const missed of Object.values(rooms)) {
    const records = missed
      .sort((a, b) => a.createTime - b.createTime)
      .map((one) => messageRecord(one, account))
    for (let from = 0; from < records.length; from += MOST)
      tell('onReceiveMessages', records.slice(from, from + MOST))
  }

  const altered = messages.filter((one) => (one.altered ?? 0) > seen && one.seq <= seen && mine(one))
  if (altered.length)
    tell(
      'onReceiveMessagesModified',
      altered.map((one) => messageRecord(one, account)),
    )
  const cleared = moved.filter((one) => one.clearedAt > seen).map(({ id }) => ({ conversationId: id }))
  if (cleared.length) tell('onClearHistoryNotifications', cleared)
  const deleted = hidden
    .filter((one) => one.account === account && one.seq > seen)
    .flatMap(({ message }) => messages.get(message) ?? [])
    .map((one) => messageRecord(one, account))
  if (deleted.length) tell('onMessageDeletedNotifications', deleted)

  tell('onTotalUnreadCountChanged', unreadOf(account))
  tell('onDataSync', 'finish', lastSeq())
}
