import { choices } from '@/api/env'
import { createCustomMessage } from '@/api/nim/create'
import type { CallNotice } from '@/api/records/call'
import type { Message } from '@/api/records/im'
import { withFreshToken } from '@/api/renewal'
import { getToken } from '@/api/token'
import { callType, checkMeetingEnd, meetType } from '@/lib/calls'
import { conversationIdOf } from '@/lib/im/message'
import { vqMeetingCancelCall } from '@/platform/calls'
import { keepSocket, socket, type Socket } from '@/platform/socket'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { qx_sendMessage } from '../send'
import { imInfo } from '../store'
import { isSettled, meetingCard, refreshCard } from './card'

/**
 * The socket for notices about meetings and calls. For a call that the user has started, it sends a card to the chat
 * with the other person. The server repeats each notice until it is confirmed.
 */

let notices: Socket | undefined
let greeted = (_answer: { status: number }) => {}

/** Opens the socket for the user who is logged in. It stays open until the logout. */
export function sokectInit(): void {
  if (notices) return
  const greet = () =>
    withFreshToken({
      token: getToken(),
      send: (token) =>
        new Promise<{ status: number }>((resolve) => {
          greeted = resolve
          mine.send(JSON.stringify({ token }))
        }),
      statusOf: ({ status }) => status,
    })
  const mine = (notices = keepSocket({
    address: `${choices.meetingSocket}/websocket/app-${session.user.userAccount}`,
    opened: () => void greet().catch(() => mine.renew()),
    heard: (text) => void hear(text).catch((error) => console.error('发送失败 失败原因 ====', error)),
  }))
}

export function qx_closeSocket(): void {
  notices?.close()
  notices = undefined
}

async function hear(text: string): Promise<void> {
  if (text === '连接成功') return greeted({ status: 0 })
  const notice = JSON.parse(text) as CallNotice | { status: number }
  if ('status' in notice) return greeted(notice)
  storage.set('multiNotice', notice.multiNotice)
  if (notice.webSocketMsgType !== 1) return
  if (notice.msgType === 1) await post(notice)
  else if (notice.msgType === 2 || notice.msgType === 5) await vqMeetingCancelCall()
}

const titleOf = ({ meetingType, callType: kind, taskNo }: CallNotice) => {
  if (Number(meetingType) === meetType.qualityTest) return String(taskNo)
  if (Number(meetingType) !== meetType.call) return '[视频会议]'
  return Number(kind) === callType.video ? '[视频通话]' : '[语音通话]'
}

/** The messages with the user's own cards of open calls and meetings, by room. */
const open = new Map<string, Message>()
/** Updates the card of a meeting when it ends, for everybody in the chat. */
export const follow = (roomNo: string, message: Message): void => void open.set(roomNo, message)

async function post(notice: CallNotice): Promise<void> {
  const { formAccountId, toAccountId, sid, msgId, roomNo, meetingState, meetingType, createTime, taskNo } =
    notice
  if (formAccountId === toAccountId || formAccountId !== imInfo.account) return
  const title = titleOf(notice)
  const card = meetingCard({
    roomNo,
    title,
    meetingState,
    meetingType,
    callType: notice.callType,
    createTime,
    taskNo,
  })
  const message = createCustomMessage(`【卡片】${title}`, JSON.stringify(card))
  // The id of the notice becomes that of the message, so that a repeated notice doesn't send a second one.
  message.messageClientId = msgId
  const { data } = await qx_sendMessage(message, conversationIdOf(imInfo.account, 1, toAccountId))
  notices?.send(JSON.stringify({ sid, webSocketMsgType: 1, roomNo, msgId }))
  open.set(roomNo, data)
  await settle(roomNo)
}

/** Writes the result of a finished call into its card. */
async function settle(roomNo: string): Promise<void> {
  const message = open.get(roomNo)
  const card = message && (await refreshCard(message))
  if (card && isSettled(card)) open.delete(roomNo)
}

socket.on('callRoom', ({ roomNo, meetingType, state }) => {
  if (checkMeetingEnd(meetingType, state)) void settle(roomNo).catch(() => {})
})
