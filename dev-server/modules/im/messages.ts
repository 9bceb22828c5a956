/** The functions of the chat service for messages. */
import { msgType, isRecalled } from '../../../src/lib/im/message'
import { IM_CODE, LONGEST_TEXT, type Message } from '../../../src/api/records/im'
import { now } from '../../clock'
import { refuse } from '../../on'
import { chat } from './chat'
import {
  alter,
  conversations,
  changed,
  hidden,
  maySee,
  messageRecord,
  messages,
  messagesFor,
  news,
  nextSeq,
  talkOf,
  post,
  userOf,
} from './model'
import { checkHandedOn } from './reading'
import { heardIn } from './voice'

/**
 * Notifications are missing on purpose: only the server posts them, through `announce`, so a phone
 * can't forge a system message.
 */
const SENDABLE: number[] = [
  msgType.text,
  msgType.image,
  msgType.audio,
  msgType.video,
  msgType.file,
  msgType.custom,
]
const RECALL_TIME = 30 * 60_000
/** The greatest size of what comes with a text. Cards with a thousand messages are smaller. */
const LARGEST = 200_000

/** The phones of all readers must process the message, so its size is limited. */
function checkSize(text: unknown, ...more: unknown[]): void {
  // Both limits count characters, not bytes. In the second, undefined parts become null within the
  // list, so there is always a string to measure.
  if (String(text ?? '').length > LONGEST_TEXT) refuse(`消息最多${LONGEST_TEXT}字，请分几条发送`, 414)
  if (JSON.stringify(more).length > LARGEST) refuse('消息内容过大', 414)
}

/** Forbidden words, for testing how the app handles them. */
const FORBIDDEN = /代开发票|刷单返利/g

chat('sendMessage', ({ data, account, phone }) => {
  const { message, conversationId, pushPayload, replacement = '******' } = data
  const talk = talkOf(account, conversationId)
  // A single chat needs a partner whose account is open. For a team, `messagesFor` is called only
  // for its refusal, which stops people who aren't members and teams that are dismissed; its
  // result is dropped.
  if (talk.kind === 1) {
    const other = userOf(talk.target)
    if (!other || other.closed) refuse('对方账号不存在或已注销', IM_CODE.notFound)
  } else messagesFor(account, talk)
  const { messageClientId, messageType, attachment, serverExtension, callbackExtension, messageConfig } =
    message
  // `post` recognises a repeated message by its client id, so none is accepted without one.
  if (!messageClientId || !SENDABLE.includes(messageType)) refuse('消息无法识别', 414)
  if (attachment?.path) refuse('文件还没有上传', 414)
  checkSize(message.text, attachment, serverExtension, callbackExtension, messageConfig, pushPayload)
  const text = String(message.text ?? '').replace(FORBIDDEN, replacement)
  // Checked after the replacement, because an empty `replacement` can leave nothing of a text.
  if (messageType === msgType.text && !text) refuse('消息是空的', 414)
  checkHandedOn(account, { messageType, attachment })
  // `post` spreads what it is given over the new record, so the fields are picked by name.
  // Otherwise a phone could send its own `senderId` along.
  const given = { messageType, text, attachment, serverExtension, callbackExtension, messageConfig }
  // The sending phone is left out of the events and gets the record as its answer.
  const stored = post(account, talk, { ...given, messageClientId, pushPayload }, phone)
  return messageRecord(stored, account)
})

chat('modifyMessage', ({ data, account, phone }) => {
  const { messageServerId, text, attachment, serverExtension } = data
  const message = messages.get(messageServerId)
  if (!message || message.senderId !== account) refuse('只能修改自己的消息', IM_CODE.notFound)
  checkSize(text, attachment, serverExtension)
  if (attachment) checkHandedOn(account, { messageType: message.messageType, attachment })
  const recalls = serverExtension !== undefined && isRecalled({ serverExtension })
  if (recalls && now() - message.createTime > RECALL_TIME) refuse('撤回消息超过时间限制', IM_CODE.tooLate)
  // A recall is stored in one fixed form, and other marks sent with it are dropped.
  const change = { text, attachment, serverExtension: recalls ? '{"isRevoke":true}' : serverExtension }
  // `alter` assigns the change onto the message, so an undefined field would erase the stored
  // value. With only an attachment given, the text stays.
  const given = Object.entries(change).filter(([, value]) => value !== undefined)
  alter(message, account, Object.fromEntries(given), phone)
  return { errorCode: 200, message: messageRecord(message, account) }
})

chat('deleteMessages', ({ data: { conversationId, messageClientIds }, account }) => {
  // Ids that the account can't read, or has deleted already, are passed over silently.
  const gone = messagesFor(account, talkOf(account, conversationId)).filter((one) =>
    messageClientIds.includes(one.messageClientId),
  )
  if (!gone.length) return
  // One number covers the whole deletion, both in the stored entries and in the event, so a phone
  // that was away finds all of them when it catches up.
  const seq = nextSeq()
  for (const { id } of gone) hidden.add({ id: `${account} ${id}`, account, message: id, seq })
  const records = gone.map((one) => messageRecord(one, account))
  news(account, 'onMessageDeletedNotifications', records, seq)
  const own = conversations.get(conversationId)
  if (own && gone.some(({ id }) => id === own.last)) {
    // This must follow the hiding above, so that `messagesFor` no longer returns the deleted
    // messages. If none is left, the list shows no message.
    own.last = messagesFor(account, own).at(-1)?.id ?? ''
    changed(own)
  }
})

chat('getMessageList', ({ data, account }): Message[] => {
  const { conversationId, limit, direction = 0, anchorMessage, beginTime = 0, endTime, messageTypes } = data
  const end = endTime || Infinity
  // Without an anchor, reading back starts at the newest message and reading forward at the
  // oldest.
  const anchor = anchorMessage?.createTime ?? (direction ? -Infinity : Infinity)
  const found = messagesFor(account, talkOf(account, conversationId)).filter(
    (one) =>
      one.createTime >= beginTime &&
      one.createTime <= end &&
      one.id !== anchorMessage?.messageServerId &&
      (direction ? one.createTime >= anchor : one.createTime <= anchor) &&
      (!messageTypes?.length || messageTypes.includes(one.messageType)),
  )
  // Direction 0 answers the newest first, otherwise the oldest come first. With messages at times
  // 1 to 5 and a limit of 2, no anchor gives 5 and 4, and the anchor 4 then gives 3 and 2.
  const page = direction ? found.slice(0, limit) : found.slice(-limit).reverse()
  return page.map((one) => messageRecord(one, account))
})

// Client ids are matched only among the account's own messages, as `post` does, since they
// identify a message only together with its sender.
chat('getMessageListByClientIds', ({ data: { messageClientIds }, account }) =>
  messages
    .filter((one) => one.senderId === account && messageClientIds.includes(one.messageClientId))
    .map((one) => messageRecord(one, account)),
)

chat('voiceToText', ({ data: { voiceUrl }, account }) => {
  // The address alone isn't enough: it must belong to an audio message that the account can see,
  // or the answer is empty.
  const message = messages.find(
    (one) => one.messageType === msgType.audio && one.attachment?.url === voiceUrl && maySee(account, one),
  )
  return message ? heardIn(message) : ''
})
