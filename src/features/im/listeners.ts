import { getVQInfoList } from '@/api/im'
import { nim } from '@/api/nim'
import type { Message } from '@/api/records/im'
import { notificationType } from '@/lib/im/message'
import { gather } from '@/lib/timing'
import { emit } from '@/platform/events'
import { secrets, storage } from '@/platform/storage'
import { loginRefused } from './account'
import { resetDatabase } from './database'
import {
  batchInsertMessages,
  beginAnew,
  deleteMessagesByConversationIds,
  updateMessages,
} from './database/copies'
import { handleCallMessage, markMentions, notify } from './received'
import { queryUnReadMsgCount } from './send'
import { followSessions, sessionOf } from './sessions'
import { imInfo, updateImInfo, updateLocalUser, updateVQInfo } from './store'
import { dropMessages, forgetArrived, settleUnsent } from './unsent'

let listening = false

/** The notice that the user was added to a team. */
const bringsIn = ({ attachment }: Message) =>
  attachment?.type === notificationType.addTeamMembers && !!attachment.targetIds?.includes(nim.account)

/** Starts to listen to the chat service, and updates the chat's state, the phone's copy and the open pages. */
export function openGlobalListening(): void {
  if (listening) return
  listening = true

  nim.on('onLoginStatus', (status) => {
    if (!status) {
      if (imInfo.loginStatus === 1) imInfo.loginStatus = 0
      emit('imLogin', false)
      return loginRefused()
    }
    const { account = '', token = '' } = secrets.get('imInfo') ?? {}
    if (imInfo.account !== account) updateLocalUser(storage.get('IM_LOCAL_USER_DATA') ?? {})
    updateImInfo({ account, token, loginStatus: 1 })
    emit('imLogin', true)
    if (!imInfo.vqToken) void findCallToken(account)
  })

  nim.on('onConnectStatus', (status) => {
    if (imInfo.loginStatus !== 2) imInfo.connectStatus = status
  })
  // The first attempt may have failed before anybody listened.
  if (nim.connection === 3) imInfo.connectStatus = 3

  nim.on('onDataSync', (status) => {
    imInfo.dataSyncStatus = status
    if (status !== 'finish') return
    settleUnsent().catch((error) => console.warn('Unsent messages could not be looked for', error))
  })
  nim.on('onTotalUnreadCountChanged', () => void queryUnReadMsgCount())
  nim.on('onBegunAnew', resetDatabase)

  // The service sends messages again until this has stored them, so none is lost if the app is killed.
  nim.on('onReceiveMessages', async (messages) => {
    forgetArrived(messages)
    emit('onReceiveMessages', messages)
    setTimeout(() => judge(messages), 300)
    // The messages from before the user joined are missing on this phone.
    if (messages.some(bringsIn)) await beginAnew(messages[0]!.conversationId)
    await Promise.all([batchInsertMessages(messages), markMentions(messages)])
  })
  nim.on('onReceiveMessagesModified', async (messages) => {
    emit('onReceiveMessagesModified', messages)
    await updateMessages(messages)
  })
  nim.on('onMessageDeletedNotifications', dropMessages)
  nim.on('onClearHistoryNotifications', async (cleared) => {
    emit('onClearHistoryNotifications', cleared)
    await deleteMessagesByConversationIds(cleared.map((one) => one.conversationId))
  })
  // Sent messages are stored together: forwarding can send a hundred at once. Until then they are kept as unsent.
  const copySent = gather<Message>((sent) => batchInsertMessages(sent), 50)
  nim.on('onSendMessage', (message) => {
    emit('onSendMessage', message)
    copySent([message])
  })

  followSessions()
}

async function findCallToken(account: string): Promise<void> {
  const answer = await getVQInfoList({ accountIds: account }, { quiet: true }).catch(() => undefined)
  if (answer?.ok && imInfo.account === account) updateVQInfo(answer.data[0]?.token ?? '')
}

/**
 * Decides after a moment which of the new messages need a notice: an open chat has marked its own as read by then, and
 * of the others only as many count as are unread.
 */
function judge(messages: Message[]): void {
  handleCallMessage(messages)
  const unread = sessionOf(messages[0]!.conversationId)?.unreadCount
  const others = messages.filter((one) => !one.isSelf)
  if (unread) void notify(others.slice(-unread))
}
