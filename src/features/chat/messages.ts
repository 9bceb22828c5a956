import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { cardOf, cusMsgType, msgType } from '@/lib/im/message'
import { teamNews } from './teamNews'

/**
 * Whether a message is shown in a chat. Invitations to calls and live announcements never are, notices of invitations
 * only to the people whom they name. The consultation of a duty desk doesn't show who joins and leaves.
 */
export function shownIn(message: Message, reader: string, dutyAccount: string): boolean {
  if (message.messageType === msgType.notification) return !dutyAccount && !!teamNews(message.attachment)
  const card = cardOf<{ type: string; targetIds?: string[] }>(message)
  if (card?.type === cusMsgType.initiateCallMsg || card?.type === cusMsgType.liveAnnouncementMsg) return false
  const targets = card?.type === cusMsgType.inviteMemberMsg && (card as Cards['inviteMemberMsg']).targetIds
  return !Array.isArray(targets) || targets.includes(reader)
}
