import { createTextMessage } from '@/api/nim/create'
import type { ForwardedMessages } from '@/api/records/contact'
import type { Message } from '@/api/records/im'
import { cusMsgType, msgType, type MsgType } from '@/lib/im/message'

/**
 * The cards that a merged record shows in full. Of the others it shows only the summary, since they make sense only in
 * their own chat.
 */
const drawn: unknown[] = [
  cusMsgType.forwardMsg,
  cusMsgType.orderInfoMsg,
  cusMsgType.richTextCardMsg,
  cusMsgType.universalCardMsg,
  cusMsgType.universalCardWithOrderMsg,
  cusMsgType.forwardNotesMsg,
]

/** A message of a merged record, in the form that the chat's components draw. */
export function messageIn(one: ForwardedMessages['msgList'][number]): Message {
  const { accountId: senderId, name: fromNick, text, attachment, attach } = one
  const message = { ...createTextMessage(text), senderId, fromNick, isSelf: false }
  if (one.messageType === msgType.audio) return { ...message, text: '语音暂时不支持播放' }
  if (one.messageType !== msgType.custom)
    return { ...message, messageType: one.messageType as MsgType, attachment }
  if (!drawn.includes(attach?.type)) return message
  return { ...message, messageType: msgType.custom, attachment: { raw: JSON.stringify(attach) } }
}
