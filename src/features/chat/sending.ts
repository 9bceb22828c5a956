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
 * Sends a message. Answers the stored message, or undefined if it failed: then the message is marked in the chat, and
 * the user has read the reason.
 */
export async function deliver(
  message: Message,
  conversationId: string,
  onShown?: () => void,
): Promise<Message | undefined> {
  try {
    return (await qx_sendMessage(message, conversationId, onShown)).data
  } catch (failure) {
    const { data } = failure as { data?: { message?: string } }
    showOnlyText(data?.message || failed[message.messageType] || '发消息失败!')
  }
}

/** Sends a text. It resolves once the message is stored and shown in the chat, and rejects if that never happens. */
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
  // A robot can answer only a message that the server has.
  const arrived = () => void askRobot(room, { text, serverExtension: extension })
  await new Promise<void>((onShown, fail) => {
    const message = { ...createTextMessage(text), serverExtension: extension }
    const sent = quoted
      ? qx_sendQuoteMessage(quoted, conversationId, text, extension, onShown).then(arrived)
      : deliver(message, conversationId, onShown).then((stored) => stored && arrived())
    // This has an effect only if the message was refused before it was shown. Afterwards the chat itself shows the
    // result.
    sent.then(fail, fail)
  })
}

/**
 * Sends the card of an order or meeting if the text contains a link to it. Answers whether there was such a link, and
 * throws if its card couldn't be sent.
 */
async function sendLinked(room: Room, text: string): Promise<boolean> {
  const orderCode = orderInLink(text)
  const meeting = orderCode ? '' : vaildMeeintLink(text)
  if (!orderCode && !meeting) return false
  if (await (orderCode ? sendOrderCard(room, orderCode) : sendMeetingLink(room, meeting))) return true
  throw new Error('The card behind a link could not be had')
}

/** Asks a robot to answer in the team, if it is the only one mentioned. */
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
