import { teamAitRobot } from '@/api/im'
import { createTextMessage } from '@/api/nim/create'
import type { Message } from '@/api/records/im'
import { imInfo, qx_sendMessage, qx_sendQuoteMessage } from '@/features/im'
import { msgType, parseMsgServerExtension, type Mention } from '@/lib/im/message'
import { showOnlyText } from '@/platform/feedback'
import { session } from '@/session'
import { sendMeetingLink } from './calls'
import { sendOrderCard } from './orderCard'
import type { Quoted } from './quoted'
import type { Room } from './room'
import { hanldeMsgServerExtension, orderInLink, vaildMeeintLink } from './words'

const failed: Partial<Record<number, string>> = {
  [msgType.image]: '发送图片失败',
  [msgType.audio]: '发送音频失败',
  [msgType.video]: '发送视频失败',
  [msgType.file]: '发送文件失败',
}

/**
 * Sends a message into its chat. Answers it as it was stored; nothing when it failed, which stands in the chat and
 * which the user has read, with the reason.
 */
export async function deliver(
  message: Message,
  conversationId: string,
  stands?: () => void,
): Promise<Message | undefined> {
  try {
    return (await qx_sendMessage(message, conversationId, stands)).data
  } catch (failure) {
    const { data } = failure as { data?: { message?: string } }
    showOnlyText(data?.message || failed[message.messageType] || '发消息失败!')
  }
}

/**
 * Sends what was written. Settles once it stands in the chat, from where nothing loses it; fails when it never came
 * so far.
 */
export async function sendWords(
  room: Room,
  text: string,
  members: readonly Mention[],
  quoted?: Quoted,
): Promise<void> {
  const card = await sendLinked(room, text)
  if (card && !/\s/.test(text.trim())) return
  const { conversationId } = room
  const extension = hanldeMsgServerExtension(room, text, members)
  // A robot can only answer what has arrived.
  const arrived = () => void askRobot(room, { text, serverExtension: extension })
  await new Promise<void>((stands, fail) => {
    const message = { ...createTextMessage(text), serverExtension: extension }
    const sent = quoted
      ? qx_sendQuoteMessage(quoted, conversationId, text, extension, stands).then(arrived)
      : deliver(message, conversationId, stands).then((stored) => stored && arrived())
    // This counts only for a message that was refused before it stood in the chat, which else shows how it went.
    sent.then(fail, fail)
  })
}

/** A link to an order or a meeting goes out as its card. Answers whether there was one; fails when it can't be had. */
async function sendLinked(room: Room, text: string): Promise<boolean> {
  const orderCode = orderInLink(text)
  const meeting = orderCode ? '' : vaildMeeintLink(text)
  if (!orderCode && !meeting) return false
  if (await (orderCode ? sendOrderCard(room, orderCode) : sendMeetingLink(room, meeting))) return true
  throw new Error('The card behind a link could not be had')
}

/** Who is asked alone in a team answers there. */
export async function askRobot(
  room: Room,
  { text: talkContent, serverExtension }: Pick<Message, 'text' | 'serverExtension'>,
): Promise<void> {
  const [robot, ...others] = parseMsgServerExtension(serverExtension)?.AitPersonnel ?? []
  if (!robot?.isRobot || others.length) return
  const { accountId: robotAccountId } = robot
  const asked = { robotAccountId, talkContent, accountId: imInfo.account, name: session.user.name }
  await teamAitRobot({ ...asked, tid: room.target }, { quiet: true }).catch(() => {})
}
