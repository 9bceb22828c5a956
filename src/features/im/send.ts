import { nim } from '@/api/nim'
import { createCustomMessage } from '@/api/nim/create'
import { sendMessage } from '@/api/nim/send'
import type { Card, Cards } from '@/api/records/card'
import type { Message, MessageConfig } from '@/api/records/im'
import { cardOf, cusMsgType } from '@/lib/im/message'
import { device } from '@/platform/device'
import { emit } from '@/platform/events'
import { showOnlyText } from '@/platform/feedback'
import { qx_actionReport } from '@/session'
import { updateMessages } from './database/copies'
import { conversationWith, type Target } from './startChat'
import { imInfo, updateUnreadNum } from './store'
import { dropMessages } from './unsent'

/** The data of the push notice for a closed app, in the formats that the phone makers' services need. */
function pushPayload(message: Message, converssationId: string): string {
  const card = cardOf<Cards['initiateCallMsg']>(message)
  const attachment = card?.type === cusMsgType.initiateCallMsg ? card : ''
  const type = message.messageType
  const data = JSON.stringify({ type, converssationId, attachment })
  return JSON.stringify({
    noticeType: 100,
    type,
    converssationId,
    attachment,
    channel_id: '129250',
    vivoField: { skipType: 1, category: 'IM' },
    oppoField: { action_parameters: data, click_action_type: 0, badge_operation_type: 1 },
    hwField: {
      click_action: { type: 3 },
      badge: { add_num: 1, class: LAUNCH_CLASS },
      androidConfig: { data, category: 'IM' },
    },
    honorField: {
      notification: {
        importance: 'NORMAL',
        clickAction: { type: 3 },
        badge: { addNum: 1, badgeClass: LAUNCH_CLASS },
      },
      data,
    },
  })
}

/** The Android activity that a tap on the notice starts. */
const LAUNCH_CLASS = 'com.weitu.app.MainActivity'

/**
 * Sends a message with the options that all messages of the app need. `onShown` is called when the message appears in
 * its chat. Answers the stored message, and rejects with the reason.
 */
export async function qx_sendMessage(
  message: Message,
  conversationId: string,
  onShown?: () => void,
): Promise<{ success: true; data: Message }> {
  if (imInfo.connectStatus !== 1)
    qx_actionReport({ eventName: '发消息断连', page: '聊天', element: '发消息' })
  if (!conversationId) throw { success: false, data: { message: '会话不存在' } }
  const callbackExtension = JSON.stringify({ 'QX-Source': 'WTP-APP', 'X-VERSION': device.appVersion })
  try {
    const options = { pushPayload: pushPayload(message, conversationId), replacement: '******' }
    return {
      success: true,
      data: await sendMessage({ ...message, callbackExtension }, conversationId, options, onShown),
    }
  } catch (failure) {
    throw { success: false, data: failure }
  }
}

/** Sends a card. `text` is its summary in lists and notices. If it rejects, the caller has to tell the user. */
export async function qx_sendCustomMessage(
  text: string,
  card: Card,
  targetId: string,
  type: Target['type'],
  messageConfig: MessageConfig = {},
  serverExtension = '',
): Promise<void> {
  const message = createCustomMessage(text, JSON.stringify(card))
  Object.assign(message, { messageConfig: { ...messageConfig }, serverExtension })
  await qx_sendMessage(message, conversationWith({ id: targetId, type }))
}

/** Replies to a message. */
export async function qx_sendQuoteMessage(
  quoted: Message & { nickName?: string },
  conversationId: string,
  text: string,
  serverExtension = '',
  onShown?: () => void,
): Promise<void> {
  const { path: _, ...quoteAttach } = quoted.attachment ?? {}
  const card: Cards['quoteMsg'] = {
    quoteMessageId: quoted.messageServerId,
    quoteMeesageText: quoted.text,
    quoteMeesageType: quoted.messageType,
    type: cusMsgType.quoteMsg,
    quoteAccountId: quoted.senderId,
    quoteName: quoted.nickName ?? quoted.fromNick,
    quetoIsSelf: quoted.isSelf,
    quoteAttach,
  }
  const message = createCustomMessage(text, JSON.stringify(card))
  message.serverExtension = serverExtension
  try {
    await qx_sendMessage(message, conversationId, onShown)
  } catch (failure) {
    showOnlyText('发送引用消息失败!')
    throw failure
  }
}

/** Recalls a message, whose place in the chat then says so. Rejects with the service's `code`, or with false. */
export async function revokeMessage({ conversationId, messageServerId }: Message): Promise<true> {
  const { errorCode, message } = await nim.modifyMessage({
    conversationId,
    messageServerId,
    serverExtension: JSON.stringify({ isRevoke: true }),
    pushContent: '撤回了一条消息',
  })
  if (errorCode !== 200) throw false
  emit('updateModifyMessage', message)
  await updateMessages([message])
  return true
}

/** Deletes messages of one conversation, for this user only. */
export async function deleteMessages(
  messages: Message[],
  serverExtension: string | null = null,
): Promise<void> {
  const sent = messages.filter((one) => one.messageServerId)
  const messageClientIds = sent.map((one) => one.messageClientId)
  if (sent[0])
    await nim.deleteMessages({
      conversationId: sent[0].conversationId,
      messageClientIds,
      serverExtension,
    })
  // Unsent messages exist only on this phone.
  const unsent = messages.filter((one) => !one.messageServerId)
  if (unsent.length) await dropMessages(unsent)
}
export const deleteMessage = (message: Message, serverExtension: string | null = null): Promise<void> =>
  deleteMessages([message], serverExtension)

/** `kind` 1: a person, 2: a team. */
export async function setSessionMuteMode(targetId: string, kind: 1 | 2, mute: boolean): Promise<void> {
  if (kind === 1) await nim.setP2PMessageMuteMode({ accountId: targetId, mute })
  else if (kind === 2) await nim.setTeamMessageMuteMode({ teamId: targetId, mute })
  await queryUnReadMsgCount()
}

/**
 * Replaces all marks of a conversation, so the caller has to merge them with the newest ones. It never rejects, since
 * marks are set in the background.
 */
export async function updateConversation(conversationId: string, serverExtension: string): Promise<void> {
  if (!conversationId || !serverExtension) return
  await nim
    .updateConversationServerExtension({ conversationId, serverExtension })
    .catch((error) => console.warn('A mark could not be set', error))
}

/** Updates the number of unread messages, once all missed ones have arrived. */
export async function queryUnReadMsgCount(): Promise<void> {
  if (imInfo.dataSyncStatus !== 'finish') return
  await nim.getTotalUnreadCount().then(updateUnreadNum, () => {})
}
