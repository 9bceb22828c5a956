import { isOver, titleOf } from './list/row'
import { marksOf } from './marks'
import { refreshSessions, sessionList, showCopies } from './sessions'
import type { Target } from './startChat'
import { imInfo } from './store'

/** A person or a team to whom something can be sent. */
export interface Chat extends Target {
  conversationId: string
  name: string
  avatar: string
  /** A project's team. */
  ofProject: boolean
}

/** With whom the user talked last, in the order of his chats; without a network, as the phone remembers it. */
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
