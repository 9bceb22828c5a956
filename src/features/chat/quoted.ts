import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { REPLY_MSG_TYPE_MAP } from '@/lib/im/constants'
import { cardOf, cusMsgType, msgType } from '@/lib/im/message'

/** The message that a reply answers, with the name of its sender in this chat. */
export type Quoted = Message & { nickName: string }

/** The quoted message in one line. */
export function quotedText(message: Pick<Message, 'messageType' | 'text' | 'attachment'>): string {
  const { messageType, text } = message
  if (messageType === msgType.text) return text
  if (messageType !== msgType.custom) return `[${REPLY_MSG_TYPE_MAP[messageType] ?? '消息'}]`
  return cardOf(message)?.type === cusMsgType.forwardMsg ? '[聊天记录]' : text
}

/** The quoted message of the user's own reply, read from the reply's card. */
export function quotedIn(reply: Message): Quoted | undefined {
  const card = cardOf<Cards['quoteMsg']>(reply)
  if (card?.type !== cusMsgType.quoteMsg) return undefined
  return {
    ...reply,
    messageServerId: card.quoteMessageId,
    text: card.quoteMeesageText,
    messageType: card.quoteMeesageType as Message['messageType'],
    senderId: card.quoteAccountId,
    nickName: card.quoteName,
    isSelf: card.quetoIsSelf,
    attachment: card.quoteAttach,
  }
}
