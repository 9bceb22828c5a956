/*
 * Turns a conversation id into the chat fields of a search, and the hits into file names and
 * one-line summaries. `formartMsgContent` chooses the line by `msgType` and reads cards through
 * `cardIn`, which answers an empty object for unreadable JSON, so one bad hit doesn't break the
 * list.
 */
import type { HistoryHit, HistoryRequest } from '@/api/records/contact'
import { imInfo } from '@/features/im'
import { cusMsgType, parseConversationId } from '@/lib/im/message'

/** Searching the history of a chat on the server. */

/** The fields that every search in a conversation needs. */
export function chatAsked(
  sessionId: string,
): Pick<HistoryRequest, 'chatType' | 'tid' | 'toAccount' | 'fromAccount'> {
  const { kind, target } = parseConversationId(sessionId)
  const chatType = Number(kind)
  // Only one of the two fields is set: `tid` for a team (kind 2), `toAccount` otherwise.
  const place = chatType === 2 ? { tid: target } : { toAccount: target }
  return { chatType, ...place, fromAccount: imInfo.account }
}

/**
 * Empty parts are left out, so a name without an extension gets no trailing dot.
 */
export const fileNameOf = ({ attachName, attachExt }: HistoryHit) =>
  [attachName, attachExt?.replace(/^\./, '')].filter(Boolean).join('.')

interface CardFields {
  type?: string
  title?: string
  orderTypeName?: string
  orderCode?: string
}
function cardIn({ attach }: HistoryHit): CardFields {
  if (typeof attach !== 'string') return (attach as CardFields | null) ?? {}
  try {
    // The JSON text "null" parses without an error, but the caller couldn't destructure it.
    return (JSON.parse(attach || '{}') as CardFields | null) ?? {}
  } catch {
    return {}
  }
}

/** A search result in one line. */
export function formartMsgContent(hit: HistoryHit): string {
  if (hit.msgType === 'PICTURE') return `「图片」${fileNameOf(hit)}`
  if (hit.msgType === 'FILE') return `「文件」${fileNameOf(hit)}`
  if (hit.msgType === 'VIDEO') return `「视频」${fileNameOf(hit)}`
  if (hit.msgType === 'AUDIO') return hit.body || '「语音」'
  if (hit.msgType === 'CUSTOM') {
    const { type, title = '', orderTypeName = '', orderCode = '' } = cardIn(hit)
    if (type === cusMsgType.meetingMsg || type === cusMsgType.universalCardMsg) return `「卡片」${title}`
    if (type === cusMsgType.orderInfoMsg) return `「卡片」${orderTypeName}-${orderCode}`
  }
  return hit.body ?? ''
}
