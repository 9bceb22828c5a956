import type { Card } from '@/api/records/card'
import { cusMsgType } from '@/lib/im/message'
import type { Look } from '../looks'
import MessageMeeting from './MessageMeeting.vue'

/** How each card is drawn; one that isn't here shows nothing. */
export const cardLooks: Partial<Record<Card['type'], Look>> = {
  [cusMsgType.meetingMsg]: { is: MessageMeeting, stands: 'card' },
}
