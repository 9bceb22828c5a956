import { watch } from 'vue'
import type { Cards } from '@/api/records/card'
import { drawCallsWith, vqMeetingCancelCall, vqMeetingInit } from '@/platform/calls'
import { cusMsgType } from '@/lib/im/message'
import { listen } from '@/platform/events'
import { imInfo } from '../store'
import { vqAcceptCalling, vqCallOtherUsers, vqGetUserList } from './bridge'
import { qx_closeSocket, sokectInit } from './meetingSocket'

/** Handles calls while the user is logged in to the chat. */

const screen = () => import('./CallScreen.vue')
drawCallsWith(screen)
setTimeout(() => {
  vqMeetingInit()
  screen().catch(() => {})
}, 3000)

const told = (error: unknown) => console.error('处理音视频消息错误，错误原因 ===', error)

listen('callInvited', (card) => void ring(card).catch(told))
// The user has tapped the notice of a call that arrived while the app was closed. The server knows whether the call is
// still open.
listen('noticeTapped', ({ extras: { attachment } }) => {
  const card = attachment as Partial<Cards['initiateCallMsg']> | undefined
  if (card?.type !== cusMsgType.initiateCallMsg || card.calledUserToken !== imInfo.vqToken) return
  ring(card as Cards['initiateCallMsg']).catch(told)
})
listen('interfaceRequest', (asked) => {
  const done =
    asked.type === 'vqUserChoose'
      ? vqGetUserList(asked.keyword)
      : vqCallOtherUsers(asked.userList, asked.roomNo, asked.callType as 1 | 2 | 3)
  done.catch(() => {})
})

const ring = (card: Cards['initiateCallMsg']) =>
  vqAcceptCalling({
    callUserName: card.callUserName,
    myToken: card.calledUserToken,
    roomNo: card.roomNo,
    callType: card.callType,
    myUserName: card.calledUserName,
    callId: card.callId,
  })

watch(
  () => imInfo.loginStatus,
  (status) => {
    if (status === 1) return sokectInit()
    if (status !== 2) return
    qx_closeSocket()
    void vqMeetingCancelCall()
  },
  { immediate: true, flush: 'sync' },
)
