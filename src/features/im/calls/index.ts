import { watch } from 'vue'
import type { Cards } from '@/api/records/card'
import { drawCallsWith, vqMeetingCancelCall } from '@/platform/calls'
import { listen } from '@/platform/events'
import { imInfo } from '../store'
import { vqAcceptCalling, vqCallOtherUsers, vqGetUserList } from './bridge'
import { qx_closeSocket, sokectInit } from './meetingSocket'

/** Calls begin with the chat's login and end with it. */

const screen = () => import('./CallScreen.vue')
drawCallsWith(screen)
// Where somebody is called there may be little network.
setTimeout(() => screen().catch(() => {}), 3000)

const told = (error: unknown) => console.error('处理音视频消息错误，错误原因 ===', error)

listen('callInvited', (card) => void ring(card).catch(told))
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
