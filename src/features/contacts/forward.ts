import { createCustomMessage, createForwardMessage, createTextMessage } from '@/api/nim/create'
import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { qx_sendMessage, type Chat } from '@/features/im'
import { cardOf, cusMsgType, msgType } from '@/lib/im/message'

/** Prepares and forwards messages, one by one or merged into one record. */

/** The messages to forward. Those from a chat or from saved records have more fields than the server's. */
export type Picked = Message & { nickName?: string; shareName?: string }
export const [ITEMS, MERGED] = [1, 2] as const
export type Kind = typeof ITEMS | typeof MERGED

const fileName = ({ attachment: { name = '', ext = '' } = {} }: Picked) => `${name}.${ext.replace(/^\./, '')}`

/** The text that replaces a message which can't be forwarded as it is; undefined for all others. */
function asText(message: Picked): string | undefined {
  if (message.messageType === msgType.audio) return '[语音]'
  const type = cardOf(message)?.type
  if (type === cusMsgType.quoteMsg) return message.text
  return type === cusMsgType.noticeMsg ? '[群公告]' : undefined
}

const nameOf = ({ nickName, fromNick, senderId }: Picked) => nickName || fromNick || senderId

/**
 * The card of a merged record. It contains only a summary; the messages are loaded from the server when it is opened.
 */
export function recordOf(messages: Picked[]): Cards['forwardMsg'] {
  const [first] = messages as [Picked]
  const names = new Map(messages.map((one) => [one.senderId, nameOf(one)]))
  return {
    conversationId: first.conversationId,
    type: cusMsgType.forwardMsg,
    messageList: messages.map((one) => ({
      messageId: one.messageServerId,
      messageType: one.messageType,
      name: nameOf(one),
      messageContent: one.messageType === msgType.file ? fileName(one) : (one.text ?? ''),
    })),
    messageName: first.shareName || (first.conversationType === 2 ? '群聊' : [...names.values()].join('和')),
  }
}

/** A chat that receives the messages. */
export type Receiver = Pick<Chat, 'conversationId' | 'name'>

/** The messages for one chat. They are created once, so that a retry sends the same ones, and none arrives twice. */
export interface Parcel extends Receiver {
  messages: Message[]
}

export function parcelFor({ conversationId, name }: Receiver, picked: Picked[], kind: Kind): Parcel {
  const messages =
    kind === MERGED
      ? [createCustomMessage('【卡片】聊天记录', JSON.stringify(recordOf(picked)))]
      : picked.map((one) => {
          const text = asText(one)
          return text === undefined ? createForwardMessage(one) : createTextMessage(text)
        })
  return { conversationId, name, messages }
}

/** Sends them to all chats in parallel, and answers those that failed. The chats show these as failed, too. */
export async function deliver(parcels: Parcel[]): Promise<Parcel[]> {
  const left = await Promise.all(
    parcels.map(async (parcel) => {
      const sent = await Promise.allSettled(
        parcel.messages.map((one) => qx_sendMessage(one, parcel.conversationId)),
      )
      const messages = parcel.messages.filter((_, index) => sent[index]!.status === 'rejected')
      return { ...parcel, messages }
    }),
  )
  return left.filter(({ messages }) => messages.length)
}

/** A summary of the messages in one line. A single picture or video is shown instead. */
export function previewOf(messages: Picked[], kind: Kind): string {
  const [one] = messages
  if (!one) return ''
  if (messages.length > 1)
    return kind === MERGED ? '[合并转发]聊天记录' : `[逐条转发]共${messages.length}条消息`
  if (one.messageType === msgType.file) return `[文件]${fileName(one)}`
  const card = cardOf<Cards['forwardMsg']>(one)
  if (card?.type === cusMsgType.forwardMsg) return `[聊天记录]${card.messageName}的聊天记录`
  if (one.messageType === msgType.audio) return '[语音]'
  return one.text ?? ''
}
