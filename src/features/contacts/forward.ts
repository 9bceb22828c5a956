import { createCustomMessage, createForwardMessage, createTextMessage } from '@/api/nim/create'
import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { qx_sendMessage, type Chat } from '@/features/im'
import { cardOf, cusMsgType, msgType } from '@/lib/im/message'

/** Messages on their way to other conversations: each by itself, or all as one record. */

/** What was picked; the chat and saved records know more of it than the service. */
export type Picked = Message & { nickName?: string; shareName?: string }
export const [ITEMS, MERGED] = [1, 2] as const
export type Kind = typeof ITEMS | typeof MERGED

const fileName = ({ attachment: { name = '', ext = '' } = {} }: Picked) => `${name}.${ext.replace(/^\./, '')}`

/** What goes as plain words; nothing for what goes as it is. */
function asText(message: Picked): string | undefined {
  if (message.messageType === msgType.audio) return '[语音]'
  const type = cardOf(message)?.type
  if (type === cusMsgType.quoteMsg) return message.text
  return type === cusMsgType.noticeMsg ? '[群公告]' : undefined
}

const nameOf = ({ nickName, fromNick, senderId }: Picked) => nickName || fromNick || senderId

/** The card that lists them; whoever opens it gets the messages themselves from the server. */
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

/** A chat to which something goes. */
export type Receiver = Pick<Chat, 'conversationId' | 'name'>

/** What one chat gets, in its order. Made once: however often it is tried, it arrives once. */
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

/**
 * Sends them, to all chats side by side, and answers what didn't arrive, which stands in its chats meanwhile, marked as
 * failed.
 */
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

/** What goes off, in a line; a single picture or film shows itself. */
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
