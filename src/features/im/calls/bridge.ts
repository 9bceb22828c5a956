import {
  createMeeting,
  getVQInfoList,
  handleInviteUser,
  handleStartCall,
  meetingHangup,
  queryOfIM,
} from '@/api/im'
import { createCustomMessage } from '@/api/nim/create'
import type { Cards } from '@/api/records/card'
import type { CallUser } from '@/api/records/contact'
import { callType, meetType } from '@/lib/calls'
import { cusMsgType, sessionType } from '@/lib/im/message'
import {
  acceptCalling,
  callOtherUsers,
  invokeSingleCall,
  sendUserList,
  vqJoinMeeting,
  vqMeetingCancelCall,
  type Invitation,
} from '@/platform/calls'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { session } from '@/session'
import { editionSourceType } from '../edition'
import { qx_sendCustomMessage, qx_sendMessage } from '../send'
import { conversationWith } from '../startChat'
import { imInfo } from '../store'
import { meetingCard } from './card'
import { follow } from './meetingSocket'

/**
 * Connects the app with the phone's call component: it starts calls, sends the invitations that let other phones ring,
 * and searches for people.
 */

const asks = { 1: '邀请你语音通话', 2: '邀请你视频通话', 3: '邀请你参加会议' }

type InvitedTo = Pick<Cards['initiateCallMsg'], 'roomNo' | 'callType' | 'callId'>

/**
 * Sends the card that lets somebody's phone ring. It doesn't count as unread, and doesn't appear in the list of
 * conversations.
 */
export async function sendInvitation(
  { token, userName, accountId }: Pick<CallUser, 'token' | 'userName' | 'accountId'>,
  to: InvitedTo,
  words = asks[to.callType],
): Promise<void> {
  const card: Cards['initiateCallMsg'] = {
    type: cusMsgType.initiateCallMsg,
    callUserToken: imInfo.vqToken,
    callUserName: session.user.name,
    calledUserToken: token,
    calledUserName: userName,
    ...to,
  }
  const quiet = { lastMessageUpdateEnabled: false, unreadEnabled: false }
  await qx_sendCustomMessage(session.user.name + words, card, accountId, sessionType.p2p, quiet)
}

/** Calls somebody by his chat account. If the call can't be started, the user reads why. */
export async function startCallWithAccount(account: string, kind: 1 | 2 = callType.video): Promise<void> {
  const { ok, data } = await withLoading('', () => getVQInfoList({ accountIds: account }))
  const other = data?.[0]
  if (!ok) return
  if (!other) return showOnlyText('对方未开启沟通功能，无法呼叫')
  const { userAccount, name } = session.user
  const { code, msg, roomNo, callId } = await invokeSingleCall({
    myUserId: userAccount,
    myUserName: name,
    myToken: imInfo.vqToken,
    callUserId: other.userId,
    callUserName: other.userName,
    callToken: other.quzelId,
    callType: kind,
  })
  if (String(code) !== '0') return void (msg && showOnlyText(msg))
  const rings = sendInvitation(other, { roomNo, callType: kind, callId }).catch(() => {
    // Without the invitation nobody would answer the call, so it is ended.
    showOnlyText('呼叫没有送达，请稍后重试')
    return vqMeetingCancelCall()
  })
  await Promise.all([
    rings,
    handleStartCall(
      {
        roomNo,
        callee: [other.userId],
        caller: userAccount,
        callerName: name,
        callType: kind,
        sourceType: Number(editionSourceType()),
      },
      { quiet: true },
    ),
  ])
}

/** Starts a meeting with members of a team. Their phones ring, and the team's chat gets a card to join it. */
export async function startMeeting(accountIds: string[], teamId: string): Promise<void> {
  const { userAccount, name } = session.user
  const { ok, data } = await withLoading('', () =>
    createMeeting({
      userAccount,
      userName: name,
      accountId: imInfo.account,
      attendMeetingIds: accountIds,
      meetingType: meetType.meeting,
    }),
  )
  if (!ok) return
  const { roomNo, title, createTime, invitedMembers } = data
  const { code, msg } = await vqJoinMeeting({ meetingId: roomNo, myToken: imInfo.vqToken, myName: name })
  if (Number(code) !== 0) return void (msg && showOnlyText(msg))
  const lost = (error: unknown) => console.warn('An invitation to a meeting got lost', error)
  for (const { qjToken, userName, accountId } of invitedMembers)
    await sendInvitation({ token: qjToken, userName, accountId }, { roomNo, callType: 3 }).catch(lost)
  const card = meetingCard({ roomNo, title, createTime, meetingType: 1, meetingState: 0 })
  const message = createCustomMessage(`【卡片】${title}`, JSON.stringify(card))
  await qx_sendMessage(message, conversationWith({ id: teamId, type: sessionType.group })).then(
    ({ data: sent }) => follow(roomNo, sent),
    lost,
  )
}

/** Lets the phone ring for an invitation, until the user has answered. */
export async function vqAcceptCalling(record?: Invitation): Promise<void> {
  if (!record || !Object.keys(record).length) throw new Error('晨岚会议呼叫接听信息不能为空！')
  const { code } = await acceptCalling(record)
  if (Number(record.callType) !== 3 || ![4010, 4011].includes(Number(code))) return
  const { userAccount } = session.user
  const report = { roomNo: record.roomNo, userAccount, noticeSourceType: editionSourceType() }
  await meetingHangup(report, { quiet: true })
}

/** Searches for people to invite from the call screen. */
export async function vqGetUserList(keyword = ''): Promise<void> {
  const { ok, data } = await withLoading('', () =>
    queryOfIM({
      keyword,
      queryType: 1,
      sourceType: editionSourceType(),
      userAccount: session.user.userAccount,
      accountId: imInfo.account,
    }),
  )
  if (ok) await sendUserList(data)
}

/** Invites more people into a running call. */
export async function vqCallOtherUsers(
  people: { accountId: string }[],
  roomNo: string,
  kind: 1 | 2 | 3 = callType.voice,
): Promise<void> {
  const { ok, data } = await getVQInfoList({ accountIds: people.map((one) => one.accountId).join() })
  if (!ok) return
  const { userAccount, name } = session.user
  // They have to be added to the room before their phones ring.
  const callee = data.map(({ userId }) => userId)
  const invited = await handleInviteUser({ roomNo, callee, caller: userAccount, callerName: name })
  if (!invited.ok) return
  const words = asks[kind === callType.voice ? 1 : 2]
  await Promise.all(
    data.map((one) => sendInvitation(one, { roomNo, callType: kind, callId: one.callId }, words)),
  )
  await callOtherUsers(data, roomNo)
}
