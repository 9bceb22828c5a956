import type { Card } from '@/api/records/card'
import { cusMsgType } from '@/lib/im/message'
import type { Look } from '../looks'
import MessageUnknown from '../parts/MessageUnknown.vue'
import MessageMeeting from './MessageMeeting.vue'

/** Those that have no drawing of their own yet say what lists say of them. */
const plain = Object.fromEntries(
  Object.values(cusMsgType).map((code): [string, Look] => [code, { is: MessageUnknown, stands: 'bubble' }]),
)

/** How each card is drawn; one that isn't here shows nothing. */
export const cardLooks: Partial<Record<Card['type'], Look>> = {
  ...plain,
  [cusMsgType.meetingMsg]: { is: MessageMeeting, stands: 'card' },
}
