import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { REPLY_MSG_TYPE_MAP } from '@/lib/im/constants'
import { cardOf, cusMsgType, msgType } from '@/lib/im/message'

/** A message that is being answered, with its sender as the chat names him. */
export type Quoted = Message & { nickName: string }

/** What is said of it in one line. */
export function quotedText(message: Pick<Message, 'messageType' | 'text' | 'attachment'>): string {
  const { messageType, text } = message
  if (messageType === msgType.text) return text
  if (messageType !== msgType.custom) return `[${REPLY_MSG_TYPE_MAP[messageType] ?? '消息'}]`
  return cardOf(message)?.type === cusMsgType.forwardMsg ? '[聊天记录]' : text
}

/** The message that an own reply answered, read back from its card. */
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
