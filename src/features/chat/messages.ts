import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { cardOf, cusMsgType, msgType } from '@/lib/im/message'
import { teamNews } from './teamNews'

/**
 * Invitations to calls and announcements stand in no chat; notices of invitations only for whom they name. A duty
 * desk's consultation doesn't tell who comes and goes.
 */
export function shownIn(message: Message, reader: string, dutyAccount: string): boolean {
  if (message.messageType === msgType.notification) return !dutyAccount && !!teamNews(message.attachment)
  const card = cardOf<{ type: string; targetIds?: string[] }>(message)
  if (card?.type === cusMsgType.initiateCallMsg || card?.type === cusMsgType.liveAnnouncementMsg) return false
  const targets = card?.type === cusMsgType.inviteMemberMsg && (card as Cards['inviteMemberMsg']).targetIds
  return !Array.isArray(targets) || targets.includes(reader)
}
