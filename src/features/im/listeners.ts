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

/** A team's news that the user is in it now. */
const bringsIn = ({ attachment }: Message) =>
  attachment?.type === notificationType.addTeamMembers && !!attachment.targetIds?.includes(nim.account)

/** Keeps the chat's state, the phone's copy and the open pages in step with the service, from now on. */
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

  nim.on('onDataSync', (status) => {
    imInfo.dataSyncStatus = status
    if (status !== 'finish') return
    settleUnsent().catch((error) => console.warn('Unsent messages could not be looked for', error))
  })
  nim.on('onTotalUnreadCountChanged', () => void queryUnReadMsgCount())
  nim.on('onBegunAnew', resetDatabase)

  // What arrives stands on the phone before it counts as received: whatever ends the app, it comes again until then.
  nim.on('onReceiveMessages', async (messages) => {
    forgetArrived(messages)
    emit('onReceiveMessages', messages)
    setTimeout(() => judge(messages), 300)
    // What was written while he wasn't in the team never came to this phone.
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
  // Until it has arrived, it stands among the unsent ones; and whoever forwards sends a hundred at once.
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

/** An open chat has read them by now. Of the others, the newest count, as many as are unread. */
function judge(messages: Message[]): void {
  handleCallMessage(messages)
  const unread = sessionOf(messages[0]!.conversationId)?.unreadCount
  const others = messages.filter((one) => !one.isSelf)
  if (unread) void notify(others.slice(-unread))
}
