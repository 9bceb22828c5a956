import { getVQInfoList } from '@/api/im'
import { nim } from '@/api/nim'
import type { Message } from '@/api/records/im'
import { emit } from '@/platform/events'
import { secrets, storage } from '@/platform/storage'
import { loginRefused } from './account'
import { dropMessages, kept } from './keep'
import { handleCallMessage, handleConversation } from './received'
import { queryUnReadMsgCount } from './send'
import { imInfo, updateImInfo, updateLocalUser, updateVQInfo } from './store'

let listening = false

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
    if (status === 'finish') setTimeout(copyConversations, 2000)
  })
  nim.on('onTotalUnreadCountChanged', () => void queryUnReadMsgCount())

  nim.on('onReceiveMessages', async (messages) => {
    emit('onReceiveMessages', messages)
    setTimeout(() => void judge(messages), 300)
    await kept.batchInsertMessages(messages)
  })
  nim.on('onReceiveMessagesModified', async (messages) => {
    emit('onReceiveMessagesModified', messages)
    await kept.batchInsertMessages(messages)
  })
  nim.on('onMessageDeletedNotifications', dropMessages)
  nim.on('onClearHistoryNotifications', async (cleared) => {
    emit('onClearHistoryNotifications', cleared)
    await kept.deleteMessagesByConversationIds(cleared.map((one) => one.conversationId))
  })
  nim.on('onSendMessage', async (message) => {
    emit('onSendMessage', message)
    await kept.batchInsertMessages([message])
  })
}

async function findCallToken(account: string): Promise<void> {
  const answer = await getVQInfoList({ accountIds: account }, { quiet: true }).catch(() => undefined)
  if (answer?.ok && imInfo.account === account) updateVQInfo(answer.data[0]?.token ?? '')
}

async function copyConversations(): Promise<void> {
  try {
    await kept.batchInsertConversations(await nim.getConversationList({ offset: 0, limit: 100 }))
    await queryUnReadMsgCount()
  } catch (error) {
    console.warn('The conversations could not be copied to the phone', error)
  }
}

/** An open chat has read them by now. Of the others, the newest count, as many as are unread. */
async function judge(messages: Message[]): Promise<void> {
  handleCallMessage(messages)
  const { conversationId } = messages[0]!
  const unread = await nim.getUnreadCountByIds({ conversationIds: [conversationId] }).catch(() => 0)
  const others = messages.filter((one) => !one.isSelf)
  if (unread && others.length) await handleConversation(others.slice(-unread))
}
