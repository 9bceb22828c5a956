/*
 * Carries out the action picked for a conversation, such as pinning, muting, marking as read or
 * leaving a group, through the chat service, the app's server or both. Each function gets the
 * conversation and, if there is one, the group. Entries are taken out of a list here only after
 * the request has answered `ok`.
 */
import { cancelDealWithLater, moveGroup, setDealWithLater } from '@/api/im'
import { nim } from '@/api/nim'
import type { TodoMessage } from '@/api/records/contact'
import type { Conversation } from '@/api/records/im'
import { parseConversationId } from '@/lib/im/message'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from '@/session'
import { changeMarks } from '../changeMarks'
import type { Group } from '../declarations'
import { getTargetGroups, qx_sessionMarking } from '../people'
import { setSessionMuteMode } from '../send'
import { imInfo } from '../store'
import { dropFromCustom, dropLater } from './lists'
import type { ActionType } from './row'

/**
 * The actions of a conversation's row in the list. The row changes only when the chat service confirms the action by an
 * event.
 */
type Doing = (one: Conversation, group: Group | undefined) => unknown

/**
 * Handles only a rejection. The returned promise then resolves, so the caller doesn't learn of the
 * failure.
 */
const orSay = (words: string, done: Promise<unknown>) => done.catch(() => showOnlyText(words))

/**
 * The type demands a function for each action except 'action-more'. Switches send the opposite of
 * the current state: if `stickTop` is true, false is sent and the hint speaks of unpinning.
 */
export const doings: Record<Exclude<ActionType, 'action-more'>, Doing> = {
  'action-delete': ({ conversationId }) =>
    orSay('删除会话失败', nim.deleteConversation({ conversationId, clearMessages: false })),
  'action-top': ({ conversationId, stickTop }) =>
    orSay(
      stickTop ? '取消置顶失败' : '置顶消息失败',
      nim.stickTopConversation({ conversationId, stickTop: !stickTop }),
    ),
  'action-disturb': ({ conversationId, type, mute }) =>
    orSay(
      mute ? '关闭消息勿扰失败' : '开启消息勿扰失败',
      setSessionMuteMode(parseConversationId(conversationId).target, type, !mute),
    ),
  'action-unread': ({ conversationId }) => changeMarks(conversationId, { unread: true }),
  async 'action-read'({ conversationId }) {
    await changeMarks(conversationId, { unread: false, aitInfo: undefined })
    // The marks are already changed by now, so a failure here is passed over silently.
    await nim.clearUnreadCountByIds({ conversationIds: [conversationId] }).catch(() => {})
  },
  'action-add-group': ({ conversationId }) =>
    open('pages/page/im/pages/groupManage/myGroup', { sessionId: conversationId }),
  // Needs a group: without one, `group!.id` throws before anything is sent.
  async 'action-delete-group'({ conversationId: conId }, group) {
    const asked = { groupId: group!.id, conId, moveType: '2' } as const
    const { ok } = await withLoading('', () => moveGroup(asked))
    if (ok) dropFromCustom(group!, conId)
  },
  async 'action-later'({ conversationId }) {
    const target = await getTargetGroups('稍后处理')
    // If the group can't be had, `||` stops before any marking. The server is told only after the
    // marking has succeeded.
    if (!target.success || !(await qx_sessionMarking([conversationId], target.data)))
      return showOnlyText('添加稍后处理失败')
    showOnlyText('已添加到稍后处理')
    const { userAccount } = session.user
    await setDealWithLater({ userAccount, accountId: imInfo.account, todoType: '2', conversationId })
  },
  async 'action-handle'({ conversationId }) {
    const target = await getTargetGroups('稍后处理')
    // The same order as in 'action-later': if the marking fails, the server's entry isn't
    // cancelled.
    if (!target.success || !(await qx_sessionMarking([conversationId], target.data, 2)))
      return showOnlyText('操作失败，请稍后重试')
    await cancelDealWithLater({ todoType: '2', conversationId, accountId: imInfo.account })
  },
}

/** Removes a single message from "稍后处理". */
export async function handled({ id, messageId, conversationId }: TodoMessage): Promise<void> {
  // Type '1' goes with the id of a single entry, '2' above with a whole conversation. The server
  // knows the entry by `id`, the list by `messageId`.
  const { ok } = await cancelDealWithLater({ todoType: '1', ids: id, conversationId })
  if (ok) dropLater(messageId)
}
