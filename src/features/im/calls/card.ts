import { getMeetingInfo } from '@/api/im'
import { nim } from '@/api/nim'
import type { Cards } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { checkMeetingEnd } from '@/lib/calls'
import { cardOf, cusMsgType } from '@/lib/im/message'
import { emit } from '@/platform/events'
import { session } from '@/session'
import { updateMessages } from '../database/copies'

export type MeetingCard = Cards['meetingMsg']

/** The card of a meeting or call in a chat. */
export const meetingCard = (more: Omit<MeetingCard, 'type'>): MeetingCard => ({
  type: cusMsgType.meetingMsg,
  ...more,
})

export const isSettled = ({ meetingType, meetingState }: Pick<MeetingCard, 'meetingType' | 'meetingState'>) =>
  checkMeetingEnd(meetingType, meetingState)

/**
 * The card with the current state of the meeting. When the meeting is over, the sender's phone stores the final state
 * in the message, so that it isn't requested any more.
 */
export async function refreshCard(message: Message): Promise<MeetingCard | undefined> {
  const card = cardOf<MeetingCard>(message)
  if (!card || isSettled(card)) return card
  const { userAccount } = session.user
  const { ok, data } = await getMeetingInfo({ roomNo: card.roomNo, userAccount }, { quiet: true })
  if (!ok) return card
  const now = { ...card, meetingType: data.meetingType, meetingState: data.meetingState }
  if (message.isSelf && isSettled(now))
    write(message, now).catch((error) => console.warn('更新信息接口调用失败，失败原因 ====', error))
  return now
}

async function write({ conversationId, messageServerId }: Message, card: MeetingCard): Promise<void> {
  const attachment = { raw: JSON.stringify(card) }
  const { message } = await nim.modifyMessage({ conversationId, messageServerId, attachment })
  emit('onReceiveMessagesModified', [message])
  await updateMessages([message])
}
