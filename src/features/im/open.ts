import { dutyConsultInit, queryStaff, queryUserRel, registerNotice } from '@/api/im'
import { nim } from '@/api/nim'
import { createCustomMessage, createImageMessage } from '@/api/nim/create'
import type { Card, Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { cusMsgType } from '@/lib/im/message'
import { withLoading, showModal, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from '@/session'
import { enterIM } from './consent'
import { notesIcon } from './notesIcon'
import { getLocalAccountInfo } from './profiles'
import { startChat } from './startChat'
import { imInfo } from './store'

/** Opens chats for other features. Each function asks for the user's consent and logs him in if necessary. */

/** Opens the chat with a user of the app. `orderCode` is the order that they will talk about. */
export const openIMChat = (account: string, orderCode = ''): Promise<void> =>
  openIMChatWithOpenType(account, orderCode, 3)

export async function openIMChatWithOpenType(account: string, orderCode = '', openType = 3): Promise<void> {
  if (!(await enterIM())) return
  const { ok, data } = await withLoading('', () =>
    queryStaff({ accountId: account, loginAccount: imInfo.account }),
  )
  if (!ok || !data) return
  if (!data.accountId) return remind(account)
  getLocalAccountInfo([data.accountId], true).catch(() => {})
  startChat(data.accountId, data.name, '1', openType, orderCode)
}

/** Offers to invite somebody who doesn't use the chat yet. */
export async function remind(userAccount: string): Promise<void> {
  const { confirm } = await showModal({
    title: '提示',
    content: '该用户暂未开启沟通功能，请联系用户开启',
  })
  if (!confirm) return
  const { ok } = await withLoading('', () => registerNotice({ userAccount, notesName: session.user.name }))
  if (ok) showOnlyText('已提示用户开启沟通功能')
}

/**
 * Opens the consultation with a duty desk: its existing team, or a new one. `opened` is called when the chat is open.
 */
export async function openServiceConsult(
  consultTid: string,
  name: string,
  dutyAccount: string,
  opened?: (sessionId: string) => void,
): Promise<void> {
  if (!(await enterIM())) return
  if (consultTid) return startChat(consultTid, name, '2', 3, '', opened)
  const { ok, data } = await withLoading('', () =>
    dutyConsultInit({ consultAccountId: imInfo.account, dutyAccount }),
  )
  if (ok) startChat(data.teamId, data.name, '2', 3, '', opened)
}

/** Opens the user's consultation with this duty desk. */
export async function openSpecifyDutyDesk(dutyAccount: string): Promise<void> {
  if (!dutyAccount) return console.error('值班台账号不能为空！')
  if (!(await enterIM())) return
  const { ok, data } = await queryUserRel({ accountId: imInfo.account, dutyAccount })
  if (ok) await openServiceConsult(data?.tid ?? '', '', dutyAccount)
}

// ---- Forwarding, with a page that asks for the receivers ----

async function forward(messages: Message[], query: { from?: string } = {}): Promise<void> {
  if (!(await enterIM())) return
  open('pages/page/im/pages/chat/forwardMessage', query, {
    success: ({ channel }) => channel.emit('forwardMessageDatas', { messages }),
  })
}

/** `from` "home": the picture was shared by another app. */
export const forwardImageToIM = (path: string, from = ''): Promise<void> =>
  forward([createImageMessage(path)], { from })

/** `text` is the summary of the card in lists and notices. */
export const forwardCardToIM = (text: string, card: Card): Promise<void> =>
  forward([createCustomMessage(text, JSON.stringify(card))])

export function forwardNotesToIM(content: string, noteId: string): Promise<void> {
  const card: Cards['forwardNotesMsg'] = {
    isDetailBtn: '1',
    ...notesIcon,
    title: '笔记本',
    type: cusMsgType.forwardNotesMsg,
    content,
    appRequestUrl: '/mobile-im/favorite/note/query',
    pageType: 2,
    requestBody: JSON.stringify({ id: noteId }),
    pageParams: JSON.stringify({ noteId }),
    subType: cusMsgType.forwardNotesMsg,
  }
  return forwardCardToIM('【卡片】笔记本', card)
}

/** Forwards the message that was sent at this millisecond. */
export async function forwardWithMessageIdToIM(
  conversationId: string,
  timestamp: number | string,
): Promise<void> {
  if (!(await enterIM())) return
  const beginTime = Number(timestamp)
  const found = await nim
    .getMessageList({ conversationId, limit: 10, beginTime, endTime: beginTime + 1 })
    .catch(() => [])
  // The result may contain a message of the next millisecond.
  const message = found.find(({ createTime }) => createTime === beginTime)
  if (message) await forward([message])
  else showOnlyText('未找到该消息')
}
