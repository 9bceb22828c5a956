import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { cardOf, cusMsgType } from '@/lib/im/message'

/** Both lists as one in the order of time; of the same message the newer record counts. */
export function joined(old: readonly Message[], more: readonly Message[]): Message[] {
  const all = new Map(old.map((one) => [one.messageClientId, one]))
  for (const one of more) all.set(one.messageClientId, one)
  return [...all.values()].sort((a, b) => a.createTime - b.createTime)
}

/** Invitations to calls and announcements stand in no chat; notices of invitations only for whom they name. */
export function shownIn(message: Message, reader: string): boolean {
  const card = cardOf<{ type: string; targetIds?: string[] }>(message)
  if (card?.type === cusMsgType.initiateCallMsg || card?.type === cusMsgType.liveAnnouncementMsg) return false
  const targets = card?.type === cusMsgType.inviteMemberMsg && (card as Cards['inviteMemberMsg']).targetIds
  return !targets || targets.includes(reader)
}
