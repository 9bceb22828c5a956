import { back, backTo, open } from '@/platform/pages'
import { showOnlyText } from '@/platform/feedback'
import { conversationIdOf } from '@/lib/im/message'
import { imInfo } from './store'

/** An account or a team. `type` is 1 for an account and 2 for a team, as a number or text. */
export interface Target {
  id: string
  type: number | string
}

/** The id of the user's conversation with a person or team; "" for other types. */
export function conversationWith({ id, type }: Target): string {
  const kind = Number(type)
  return id && imInfo.account && (kind === 1 || kind === 2) ? conversationIdOf(imInfo.account, kind, id) : ''
}

const chat = 'pages/page/im/pages/chat/index'

/**
 * Opens the chat with an account (`sessionType` 1) or a team (2). `openType` 1 first closes all pages but the first, 3
 * opens the chat above the current page, and any other value returns to the chat from which the pages above it were
 * opened.
 */
export function startChat(
  targetId: string,
  title: string,
  sessionType: number | string = '1',
  openType: number | string = 1,
  orderCode = '',
  opened?: (sessionId: string) => void,
): void {
  const sessionId = conversationWith({ id: targetId, type: sessionType })
  if (!sessionId) return showOnlyText('发起聊天异常！')
  const type = Number(openType)
  if (type !== 1 && type !== 3 && backTo(chat)) return
  if (type === 1) back(99)
  open(chat, { sessionId, title, orderCode }, { complete: () => opened?.(sessionId) })
}
