import { nim } from '@/api/nim'
import { serviceTime } from '@/api/nim/time'
import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import {
  AT_ALL_ACCOUNT,
  cardOf,
  cusMsgType,
  getMsgContentTipByType,
  parseConversationId,
  parseMsgServerExtension,
} from '@/lib/im/message'
import { date } from '@/lib/date'
import { DAY, MINUTE } from '@/lib/time'
import { device } from '@/platform/device'
import { emit } from '@/platform/events'
import { topAddress } from '@/platform/pages'
import { inFront } from '@/platform/pages/front'
import { showNotice } from '@/platform/push'
import { DISCONNECTED, type SocketFailure } from '@/platform/socket'
import { storage } from '@/platform/storage'
import { hasTab, session } from '@/session'
import { setMarks } from './changeMarks'
import { HOME, imInfo } from './store'

/** "[@所有人]" or "[有人@我]"; "" if the message doesn't mention the user. */
export function mentionIn(message: Message, account: string): string {
  if (message.isSelf || !message.serverExtension?.includes('AitPersonnel')) return ''
  const { AitPersonnel = [] } = parseMsgServerExtension(message.serverExtension) ?? {}
  const meant = AitPersonnel.findLast(
    ({ accountId }) => accountId === AT_ALL_ACCOUNT || accountId === account,
  )
  if (!meant) return ''
  return meant.accountId === account ? '[有人@我]' : '[@所有人]'
}

/**
 * Marks a conversation in which the user was mentioned. Rejects without a network, so that the service sends the
 * messages again.
 */
export async function markMentions(messages: Message[]): Promise<void> {
  const last = messages.findLast((one) => mentionIn(one, imInfo.account))
  if (!last || last.receiverId === imInfo.chattingObj) return
  const { conversationId } = last
  const aitInfo = mentionIn(last, imInfo.account)
  try {
    // The user may have read a missed message on another device. After a restart only the service knows that.
    const isMissed = imInfo.dataSyncStatus === 'start'
    if (isMissed && !(await nim.getConversation({ conversationId })).unreadCount) return
    await setMarks(conversationId, { aitInfo })
  } catch (failure) {
    if ((failure as SocketFailure).code === DISCONNECTED) throw failure
    console.warn('A mention could not be marked', failure)
  }
}

/** The ids of the calls that have rung, since an event can arrive twice. */
const rung = new Set<string>()

/** Lets the phone ring if one of the messages is an invitation to a call of the last minute. */
export function handleCallMessage(messages: Message[]): void {
  for (const message of messages) {
    const card = cardOf<Cards['initiateCallMsg']>(message)
    if (card?.type !== cusMsgType.initiateCallMsg || message.isSelf) continue
    if (!imInfo.vqToken || card.calledUserToken !== imInfo.vqToken) continue
    if (serviceTime() - message.createTime >= MINUTE || rung.has(message.messageClientId)) continue
    rung.add(message.messageClientId)
    return emit('callInvited', card)
  }
}

/** Whether the user finds a new message by himself: in the open chat, in the list of chats, or by their tab's badge. */
const findsIt = ({ conversationId }: Message): boolean =>
  inFront.value &&
  (topAddress() === HOME || hasTab(HOME) || parseConversationId(conversationId).target === imInfo.chattingObj)

/** Shows a notice for each unread message that the user would miss. */
export async function notify(messages: Message[]): Promise<void> {
  // The user reads them on his computer.
  if (storage.get('loginClientChangedStatus') === 2 && storage.get('multiNotice') === 1) return
  for (const message of messages) {
    if (message.isSelf || findsIt(message) || serviceTime() - message.createTime > DAY) continue
    // In the app the call shows by itself; on Android the call component shows its own notice.
    const calls = cardOf(message)?.type === cusMsgType.initiateCallMsg
    if (calls && (inFront.value || device.system === 'android')) continue
    const { conversationId, fromNick, messageType } = message
    const conversation = await nim.getConversation({ conversationId }).catch(() => undefined)
    if (!conversation || conversation.mute) continue
    showNotice({
      to: session.user.userAccount,
      title: conversation.name || device.appName,
      content: `${fromNick}:${getMsgContentTipByType(message)}`,
      extras: {
        noticeType: 100,
        type: messageType,
        converssationId: conversationId,
        attachment: '',
        pushTime: date(message.createTime),
      },
    })
  }
}
