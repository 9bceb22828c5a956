import { getVQInfoList } from '@/api/im'
import type { MeetingRow } from '@/api/records/call'
import { enterIM, forwardCardToIM, imInfo } from '@/features/im'
import { date } from '@/lib/date'
import { today } from '@/lib/day'
import { vqJoinMeeting } from '@/platform/calls'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { session } from '@/session'

/** Joins a meeting. Answers whether the user got in; if not, he has read the reason. */
export async function joinMeeting(meetingId: string): Promise<boolean> {
  // Joining needs the user's chat account.
  if (!(await enterIM())) return false
  const who = { myToken: imInfo.vqToken, myName: session.user.name }
  const { code } = await vqJoinMeeting({ meetingId, ...who }).catch(() => {
    showOnlyText('会议无法加入，请确认网络连接')
    return { code: -1 }
  })
  return code === 0
}

/** Joins a call, unless the user is already in another one. */
export async function answerCall(roomNo: string): Promise<boolean> {
  const { userAccount: userAccounts } = session.user
  const { ok, data } = await withLoading('', () => getVQInfoList({ userAccounts }))
  if (!ok) return false
  if (data[0]?.isMeeting !== 1) return joinMeeting(roomNo)
  showOnlyText('正在通话中，无法切换，请先结束通话！')
  return false
}

export const forwardMeeting = ({ roomNo, title = '', createTime, meetingType, meetingState }: MeetingRow) =>
  forwardCardToIM(`【卡片】${title}`, {
    type: '1005',
    roomNo,
    title,
    meetingType,
    meetingState,
    createTime: timeOf(createTime),
  })

const timeOf = (text = '') => +new Date(text.replace(' ', 'T')) || 0
const dayOf = ({ createTime }: MeetingRow) => createTime?.slice(0, 10)

/** The date is shown only above the first meeting of each day. */
export const hideTime = (rows: MeetingRow[], index: number): boolean =>
  index > 0 && dayOf(rows[index]!) === dayOf(rows[index - 1]!)

export const dayName = (row: MeetingRow) => ({
  day: date(timeOf(row.createTime), 'M月d日'),
  today: dayOf(row) === today(),
})
