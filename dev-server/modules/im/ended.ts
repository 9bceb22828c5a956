/*
 * Writes the state of a meeting's room into the cards that were sent for it, by changing the
 * stored messages.
 */
import type { Cards } from '../../../src/api/records/card'
import { meetType } from '../../../src/lib/calls'
import { cardOf, cusMsgType } from '../../../src/lib/im/message'
import { alter, messages } from './model'
import type { Room } from './rooms'

/** Marks the cards of a meeting as ended, also for people who weren't in it. */
export function endCards({ roomNo, meetingType, state }: Room): void {
  if (meetingType !== meetType.meeting) return
  for (const message of messages.filter(({ attachment }) => !!attachment?.raw?.includes(roomNo))) {
    const card = cardOf<Cards['meetingMsg']>(message)
    // The text search may also hit other messages that contain the number, so the parsed card is
    // compared exactly before it is changed.
    if (card?.type !== cusMsgType.meetingMsg || card.roomNo !== roomNo) continue
    const raw = JSON.stringify({ ...card, meetingState: state })
    alter(message, message.senderId, { attachment: { ...message.attachment, raw } })
  }
}
