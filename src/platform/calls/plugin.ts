/*
 * Places, joins and accepts calls, with one current call at a time, held in `call`. `dial` asks
 * the server for a new room, while `join` and `accept` enter an existing one through `goIn`. Each
 * path takes the object from `begin` and checks it with `isOn` after waiting, because the user can
 * hang up during the wait. The user's own tracks are opened before the server is told to start or
 * enter, so a failure there stops the attempt first.
 */
import { shallowRef } from 'vue'
import { callState, callType, meetType } from '@/lib/calls'
import { showOnlyText } from '../feedback'
import { socket, type SocketFailure } from '../socket'
import type { CallAnswer, CallUser, Invitation, Join, SingleCall } from '.'
import {
  answered,
  begin,
  busy,
  call,
  enter,
  finish,
  hangUp,
  isOn,
  leave,
  openOwn,
  quiet,
  update,
  type Call,
} from './call'

/** An error's code and message, in words for the user: a failure of the phone, or a refusal of the server. */
const reason = (error: unknown): { code: string; msg: string } => {
  const { code, message, errMsg } = error as Partial<SocketFailure> & { errMsg?: string }
  if (!errMsg && !message) console.error('A call failed', error)
  return { code: String(code ?? -1), msg: errMsg ?? message ?? '通话异常，请稍后重试' }
}

export async function dial(record: SingleCall, hear: (answer: CallAnswer) => void): Promise<void> {
  const nowhere = { roomNo: '', callId: '' }
  if (call.value) return hear({ code: String(callState.busy), msg: busy, ...nowhere })
  // Every type but voice counts as video, and goes to the server as 2.
  const video = record.callType !== callType.voice
  // Stays empty until the server has given a room. Until then the ending callback is silent and
  // the code below reports the outcome, so `hear` isn't told twice.
  let placed: Pick<CallAnswer, 'roomNo' | 'callId'> | undefined
  const mine = begin(
    { phase: 'calling', meeting: false, video, title: record.callUserName, roomNo: '' },
    (ending) => {
      if (placed) hear({ code: '4000', msg: '', ...placed, ...ending })
    },
  )
  // The user hung up before the call was placed.
  const cancelled = { code: '4000', msg: '', ...nowhere, answered: false, state: callState.cancel }
  try {
    await openOwn(mine)
    if (!isOn(mine)) return hear(cancelled)
    const room = await socket.call('callStart', { to: record.callToken, callType: video ? 2 : 1 })
    const { roomNo, callId } = room
    // The user hung up while the server was answering. The room exists by now, so the server has
    // to be told.
    if (!isOn(mine)) {
      socket.call('callLeave', { roomNo, state: callState.cancel }).catch(() => {})
      return hear({ ...cancelled, roomNo, callId })
    }
    // Set before `enter`, so that an ending during that wait is already reported as 4000.
    placed = { roomNo, callId }
    hear({ code: '0', msg: '', ...placed })
    await enter(mine, room)
  } catch (error) {
    const why = reason(error)
    if (isOn(mine)) leave(callState.fail, placed && why.msg)
    if (!placed) hear({ ...why, ...nowhere })
  }
}

export async function join({ meetingId }: Join): Promise<{ code: number; msg: string }> {
  if (call.value) {
    showOnlyText(busy)
    return { code: callState.busy, msg: busy }
  }
  try {
    const room = await socket.call('callRing', { roomNo: meetingId })
    const meeting = room.meetingType === meetType.meeting
    const video = room.callType === callType.video
    const mine = begin(
      { phase: 'entering', meeting, video, title: room.title, roomNo: room.roomNo },
      () => {},
    )
    return (await goIn(mine, meetingId)) ?? { code: 0, msg: '' }
  } catch (error) {
    const { code, msg } = reason(error)
    showOnlyText(msg)
    // `|| -1` also covers codes that aren't numbers, which give NaN, and zero, which would read as
    // success.
    return { code: Number(code) || -1, msg }
  }
}

/** Enters a room. Answers an error when the user couldn't get in. */
async function goIn(mine: Call, roomNo: string): Promise<{ code: number; msg: string } | undefined> {
  try {
    await openOwn(mine)
    if (!isOn(mine)) return { code: 4010, msg: '' }
    const room = await socket.call('callEnter', { roomNo })
    if (isOn(mine)) await enter(mine, room)
    else socket.call('callLeave', { roomNo, state: callState.hangup }).catch(() => {})
  } catch (error) {
    const { code, msg } = reason(error)
    if (isOn(mine)) leave(callState.fail, msg)
    return { code: Number(code) || -1, msg }
  }
}

export async function accept(record: Invitation): Promise<{ code: number }> {
  const { roomNo } = record
  // The invitation arrives twice: as a message and as a notice.
  if (call.value?.roomNo === roomNo) return { code: callState.busy }
  if (call.value) {
    await socket.call('callLeave', { roomNo, state: callState.busy }).catch(() => {})
    return { code: 4010 }
  }
  const meeting = Number(record.callType) === 3
  let over = () => {}
  // The executor runs at once, so `over` is the real resolver before `begin` gets its callback. An
  // ending then settles the race below with false.
  const ended = new Promise<boolean>((resolve) => (over = () => resolve(false)))
  const mine = begin(
    {
      phase: 'invited',
      meeting,
      video: Number(record.callType) !== callType.voice,
      title: record.callUserName,
      roomNo,
    },
    () => over(),
  )
  // Not awaited, so the user can answer while the server's reply is still on its way.
  socket.call('callRing', { roomNo }).then(
    (room) => isOn(mine) && update(room),
    (failure: SocketFailure) => isOn(mine) && finish(callState.cancel, failure.message),
  )
  const yes = await Promise.race([answered(), ended])
  // Must come before the test of `yes`: an ended call gives false too, and would pass for a
  // refusal.
  if (!isOn(mine)) return { code: 4011 }
  if (!yes) {
    leave(callState.refuse)
    return { code: 4010 }
  }
  mine.phase = 'entering'
  quiet()
  const trouble = await goIn(mine, roomNo)
  return { code: trouble?.code ?? 0 }
}

export const cancel = (): void => hangUp()

/** The people that the call screen offers for its keyword. */
export const found = shallowRef<unknown>()
export const showFound = (people: unknown): void => void (found.value = people)

export const showInvited = (users: CallUser[]): void =>
  showOnlyText(`已邀请${users.map(({ userName }) => userName).join('、')}`)
