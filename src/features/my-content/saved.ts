import type { Favorite } from '@/api/records/contact'
import type { Message } from '@/api/records/im'
import { conversationIdOf, cusMsgType, msgType, type MsgType } from '@/lib/im/message'

/** A saved message, record or note, in the form that the favourites show. */
export interface SavedItem {
  id: string
  groupId: string
  kind: '1' | '2' | '3'
  /** The name of the author. */
  from: string
  date: string
  /** The message for `MessageContent`; undefined for notes and unsupported kinds. */
  message?: Message
  /** The messages of a merged record. */
  record: Message[]
  /** The fields of a note: its text, its id, and the data for its page. */
  note: string
  noteId: string
  preview: string
  /** The time of the message, by which it is found in its chat. */
  timestamp: number
}

const TYPES: Record<string, MsgType> = {
  TEXT: msgType.text,
  PICTURE: msgType.image,
  AUDIO: msgType.audio,
  VIDEO: msgType.video,
  FILE: msgType.file,
  CUSTOM: msgType.custom,
}

const blank = {
  messageClientId: '',
  messageServerId: '',
  conversationId: '',
  conversationType: 1,
  senderId: '',
  receiverId: '',
  isSelf: false,
  fromNick: '',
  createTime: 0,
  messageType: msgType.text,
  text: '',
  serverExtension: '',
  sendingState: 1,
} as const satisfies Message

function read(text?: string): Record<string, unknown> {
  try {
    return (JSON.parse(text || '{}') as Record<string, unknown> | null) ?? {}
  } catch {
    return {}
  }
}

/** The id of the conversation that a saved message comes from, as the user who saved it has it. */
function chatOf({ accountId = '', fromAccount = '', toAccount = '', convType }: Favorite): string {
  if (convType !== 'PERSON') return conversationIdOf(accountId, 2, toAccount)
  return accountId === fromAccount
    ? conversationIdOf(fromAccount, 1, toAccount)
    : conversationIdOf(toAccount, 1, fromAccount)
}

/** `account` is the reader's own chat account. */
function messageOf(item: Favorite, account: string): Message | undefined {
  const messageType = TYPES[item.msgType ?? '']
  if (messageType === undefined) return undefined
  return {
    ...blank,
    messageType,
    messageClientId: item.msgidClient ?? '',
    messageServerId: item.msgidServer ?? '',
    conversationId: chatOf(item),
    conversationType: item.convType === 'TEAM' ? 2 : 1,
    senderId: item.fromAccount ?? '',
    receiverId: item.toAccount ?? '',
    fromNick: item.fromNick,
    isSelf: item.fromAccount === account,
    createTime: item.msgTimestamp ?? 0,
    text: item.body ?? '',
    serverExtension: item.serverExtension ?? '',
    ...(item.attach && { attachment: { ...read(item.attach), raw: item.attach } }),
  }
}

function recordOf({ messages = [], shareName }: Favorite): { message: Message; record: Message[] } {
  const messageName = shareName || '群聊'
  const record = messages.map(({ msgId, text, name, messageType, attachment }) => ({
    ...blank,
    messageServerId: msgId,
    fromNick: name,
    messageType: messageType as MsgType,
    // The title of the record, needed when it is forwarded.
    shareName: messageName,
    text: messageType === msgType.file ? `${attachment?.name ?? ''}${attachment?.ext ?? ''}` : text,
    ...(attachment && { attachment }),
  }))
  const card = {
    type: cusMsgType.forwardMsg,
    conversationId: '',
    messageName,
    messageList: record.map(({ messageServerId, messageType, fromNick: name, text: messageContent }) => ({
      messageId: messageServerId,
      messageType,
      name,
      messageContent,
    })),
  }
  const message = { ...blank, messageType: msgType.custom, attachment: { raw: JSON.stringify(card) } }
  return { message, record }
}

/** Undefined for kinds that this version doesn't know. */
export function savedItem(item: Favorite, account: string): SavedItem | undefined {
  const { id, groupId, favoriteType: kind, fromNick: from } = item
  const common = { id, groupId, kind, from, record: [], note: '', noteId: '', preview: '', timestamp: 0 }
  if (kind === '1')
    return {
      ...common,
      date: item.msgTime ?? '',
      timestamp: item.msgTimestamp ?? 0,
      message: messageOf(item, account),
    }
  if (kind === '2') return { ...common, date: item.updateTime ?? '', ...recordOf(item) }
  if (kind !== '3') return undefined
  return {
    ...common,
    from: '手动新建',
    date: item.createTime ?? '',
    noteId: item.noteId ?? '',
    note: item.richTextContent || item.onlyNoteText || '',
    preview: item.mainText ?? '',
  }
}

/** Why the name isn't allowed for a new group; "" if it is. */
export function lackOfName(name: string): string {
  const { length } = name.trim()
  if (!length) return '请输入分组名称'
  return length > 15 ? '分组名称不能超过15字符' : ''
}

/** The position of the menu for a touch at x, y. It opens to the other side if it would leave the window. */
export function placeOfTip(
  { x, y }: { x: number; y: number },
  size: { width: number; height: number },
  window: { width: number; height: number },
): { left: number; top: number } {
  const left = x + size.width > window.width ? x - size.width : x
  const top = y + size.height > window.height ? y - size.height : y
  return { left: Math.max(0, left), top: Math.max(0, top - 60) }
}
