/*
 * Picks from a call's room the members who never entered and whose state counts as unanswered, and
 * sends each a notice naming the caller. Meetings are left out, and so is the caller himself.
 */
import { callState, callType, meetType, type CallState } from '../../../src/lib/calls'
import { users } from '../../who'
import { tell } from '../notices/messages'
import type { Room } from './rooms'

const UNANSWERED: CallState[] = [callState.notAnswer, callState.cancel, callState.fail]

/** Tells people about a call that they have missed, by a notice and in the message centre. */
export function tellMissed({ meetingType, callType: kind, owner, members }: Room): void {
  if (meetingType === meetType.meeting) return
  const caller = users.get(owner)
  for (const { userId, state, entered } of members) {
    const account = users.get(userId)?.imAccount
    // Both sides need a chat account, because the notice refers to their conversation, seen from
    // the reader's side: "im01|1|im00" if im00 has called im01.
    if (userId === owner || entered || !UNANSWERED.includes(state) || !caller?.imAccount || !account) continue
    tell(userId, {
      title: '未接来电',
      content: `${caller.name}刚才邀请您${kind === callType.video ? '视频' : '语音'}通话，您没有接听。`,
      scene: 61783,
      extCode: caller.imAccount,
      push: { noticeType: 100, converssationId: `${account}|1|${caller.imAccount}` },
    })
  }
}
