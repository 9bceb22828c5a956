import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { qx_forwardMessage, qx_sendCustomMessage, qx_sendTextMessage, type Target } from '@/features/im'
import { cardOf, cusMsgType, msgType } from '@/lib/im/message'
import { showOnlyText } from '@/platform/feedback'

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

/** Sends them off. What fails stands in its chat, where it can be sent again, and the user reads so. */
export async function forward(messages: Picked[], kind: Kind, targets: Target[]): Promise<void> {
  if (!messages.length) return
  if (kind === MERGED) {
    const record = recordOf(messages)
    const sent = await Promise.allSettled(
      targets.map(({ id, type }) => qx_sendCustomMessage('【卡片】聊天记录', record, id, type)),
    )
    const failed = sent.some(({ status }) => status === 'rejected')
    return showOnlyText(failed ? '创建转发消息失败!' : '转发成功')
  }
  // One after the other, so that they arrive in their order.
  for (const message of messages) {
    const text = asText(message)
    const send = text === undefined ? qx_forwardMessage(message, targets) : qx_sendTextMessage(text, targets)
    await send.catch(() => {})
  }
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
