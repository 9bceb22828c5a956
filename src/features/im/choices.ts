import { isOver, titleOf } from './list/row'
import { marksOf } from './marks'
import { refreshSessions, sessionList, showCopies } from './sessions'
import type { Target } from './startChat'
import { imInfo } from './store'

/** A person or a team that can receive something. */
export interface Chat extends Target {
  conversationId: string
  name: string
  avatar: string
  /** It is the team of a project. */
  ofProject: boolean
}

/** The recent chats, the newest first; without a network, those stored on the phone. */
export async function recentChats(): Promise<Chat[]> {
  await showCopies()
  if (!sessionList.value.length) await refreshSessions()
  const reader = { account: imInfo.account, people: imInfo.localUsers }
  const open = sessionList.value.filter((one) => !isOver(one, imInfo.account))
  return open.map((one) => {
    const { dutyIcon = '', projectNo } = marksOf(one)
    return {
      conversationId: one.conversationId,
      id: one.conversationId.split('|')[2]!,
      type: one.type,
      name: titleOf(one, reader),
      avatar: dutyIcon || one.avatar,
      ofProject: one.type === 2 && !!projectNo,
    }
  })
}
