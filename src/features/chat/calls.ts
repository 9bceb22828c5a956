/*
 * Starts calls and meetings from a chat room and sends links to meetings into it. The kind of room
 * decides the path: a person is called directly, while a team's members are loaded first and
 * offered on a page where the user picks some. Both functions stop quietly if their query is
 * refused.
 */
import { getMeetingInfo, queryTeamStaff } from '@/api/im'
import type { Cards } from '@/api/records/card'
import { imInfo, qx_sendCustomMessage, startCallWithAccount, startMeeting } from '@/features/im'
import { callType } from '@/lib/calls'
import { cusMsgType, sessionType } from '@/lib/im/message'
import { actionSheet, withLoading } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from '@/session'
import type { Room } from './room'

/** Calls the other person. In a team it starts a meeting with the members that the user chooses. */
export async function callIM({ kind, target }: Room): Promise<void> {
  if (String(kind) !== sessionType.group) {
    const choice = await actionSheet(['语音通话', '视频通话'])
    // The choice is an index into the list above: 0 is voice, 1 is video, and a negative one
    // starts no call.
    if (choice >= 0) await startCallWithAccount(target, choice === 0 ? callType.voice : callType.video)
    return
  }
  const { ok, data } = await withLoading('', () => queryTeamStaff({ tid: target, queryType: '0' }))
  if (!ok) return
  // Runs when the picker page sends its `chooseUsers` event, which may be long after `callIM` has
  // returned.
  const chooseUsers = (chosen: { accountId: string }[]) =>
    void startMeeting(
      chosen.map(({ accountId }) => accountId),
      target,
    )
  const picker = open(
    'pages/page/im/pages/group/member/member-manage',
    { type: '7' },
    { animationType: 'slide-in-bottom', events: { chooseUsers } },
  )
  // The user himself is left out, since he starts the meeting.
  picker.channel.emit(
    'getUsersDataFromSuper',
    data.filter(({ accountId }) => accountId !== imInfo.account),
  )
}

/** Sends a link to a meeting as a card. Answers whether it was sent. */
export async function sendMeetingLink({ target, kind }: Room, roomId: string): Promise<boolean> {
  const { userAccount } = session.user
  const { ok, data } = await withLoading('', () => getMeetingInfo({ roomId, userAccount }))
  if (!ok) return false
  const { roomNo, title = '', createTime, meetingType, meetingState } = data
  const card: Cards['meetingMsg'] = {
    type: cusMsgType.meetingMsg,
    roomNo,
    title,
    createTime,
    meetingType,
    meetingState,
  }
  // Awaited before answering true; if sending fails, the caller gets a rejection, not false.
  await qx_sendCustomMessage(`【卡片】${title}`, card, target, kind)
  return true
}
