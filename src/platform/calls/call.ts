import { shallowReactive, shallowRef, watch } from 'vue'
import { callState, checkMeetingEnd, type CallMember, type CallRoom, type CallState } from '@/lib/calls'
import type { Camera } from '../camera'
import { showOnlyText } from '../feedback'
import { DISCONNECTED, socket, type SocketFailure } from '../socket'
import { openMicrophone, openView, type Microphone } from './media'
import { meet } from './peers'
import { ring } from './ring'
import { showScreen } from './screen'

/** Another participant of the call, with the media stream from his phone. */
export interface Person extends CallMember {
  stream?: MediaStream
}

export interface Call {
  /** "calling" until somebody answers, "invited" until the user has answered, "entering" until he is in. */
  phase: 'calling' | 'invited' | 'entering' | 'talking'
  meeting: boolean
  video: boolean
  /** With whom, or the meeting's name. */
  title: string
  /** Empty while it is being placed. */
  roomNo: string
  /** The server's record of the room. */
  room?: CallRoom
  /** The participants, and those who are being called. */
  people: Person[]
  /** The user's own picture, as the others see it. */
  view?: MediaStream
  microphone: boolean
  camera: boolean
  front: boolean
  /** When the talk began. */
  since: number
}

/** The result of a call that is over. */
export interface Ending {
  state: CallState
  answered: boolean
}

/** The current call, or the incoming one. A phone has one at a time. */
export const call = shallowRef<Call>()

const PATIENCE = 60_000

let room: ReturnType<typeof meet> | undefined
let microphone: Microphone | undefined
let camera: Camera | undefined
let stopRinging = () => {}
let tooLong: ReturnType<typeof setTimeout> | undefined
let ended = (_ending: Ending) => {}
const speakers = new Map<string, HTMLAudioElement>()

export const busy = '正在通话中，请先结束通话！'

/** Begins a call. `over` is called once when it has ended, whoever ended it. */
export function begin(
  given: Pick<Call, 'phase' | 'meeting' | 'video' | 'title' | 'roomNo'>,
  over: (ending: Ending) => void,
): Call {
  const mine = shallowReactive<Call>({
    ...given,
    people: [],
    microphone: true,
    camera: given.video,
    front: true,
    since: 0,
  })
  call.value = mine
  ended = over
  room = meet({
    video: given.video,
    send: (to, signal) => {
      socket.call('callSignal', { roomNo: mine.roomNo, to, signal }).catch(() => {})
    },
    heard: hearPerson,
  })
  if (given.phase === 'calling' || given.phase === 'invited') {
    stopRinging = ring(given.phase === 'invited' ? 'called' : 'calling')
    tooLong = setTimeout(() => leave(callState.notAnswer), PATIENCE)
  }
  showScreen()
  return mine
}

/** Whether this call is still the phone's current one. */
export const isOn = (mine: Call): boolean => call.value === mine

/**
 * Opens the user's microphone and, for a video call, his camera. Rejects with `{errMsg}`. Without a camera the call
 * goes on with sound alone.
 */
export async function openOwn(mine: Call): Promise<void> {
  const opened = await openMicrophone()
  if (!isOn(mine)) return opened.close()
  microphone = opened
  await room!.show({ audio: opened.track })
  if (mine.video) await look(mine)
}

async function look(mine: Call): Promise<void> {
  try {
    const opened = await openView(mine.front)
    if (!isOn(mine) || !mine.camera) return opened.close()
    camera?.close()
    camera = opened
    mine.view = opened.stream
    await room!.show({ video: opened.stream.getVideoTracks()[0] })
  } catch (error) {
    mine.camera = false
    showOnlyText((error as { errMsg?: string }).errMsg ?? '摄像头打不开')
  }
}

/** Marks the user as in the room, and connects to those who were there before him. */
export async function enter(mine: Call, entered: CallRoom): Promise<void> {
  update(entered)
  await Promise.all(mine.people.filter(isIn).map(({ id }) => room?.greet(id)))
  if (mine.camera !== mine.video || !mine.microphone) tellOwn(mine)
}

const isIn = ({ state }: CallMember) => state === callState.accept
const isRung = ({ state }: CallMember) => state === callState.waiting || state === callState.invite

/** Takes over the server's newest state of the room. */
export function update(now: CallRoom): void {
  const mine = call.value
  if (!mine || (mine.roomNo && mine.roomNo !== now.roomNo)) return
  mine.room = now
  mine.roomNo = now.roomNo
  if (checkMeetingEnd(now.meetingType, now.state)) return finish(now.state as CallState)
  const others = now.members.filter((one) => one.id !== now.me)
  const before = new Map(mine.people.map((one) => [one.id, one.stream]))
  mine.people = others
    .filter((one) => isIn(one) || isRung(one))
    .map((one) => ({ ...one, stream: before.get(one.id) }))
  const me = now.members.find(({ id }) => id === now.me)
  if (!me || !isIn(me)) {
    // The user has answered or refused the call on another phone.
    if (mine.phase === 'invited' && me && !isRung(me)) finish(callState.cancel)
    return
  }
  room?.keep(others.filter(isIn).map(({ id }) => id))
  if (mine.phase !== 'talking' && (mine.meeting || others.some(isIn))) {
    mine.phase = 'talking'
    mine.since = Date.now()
    quiet()
  }
}

/** Ends the ringing. */
export function quiet(): void {
  stopRinging()
  stopRinging = () => {}
  clearTimeout(tooLong)
}

function hearPerson(id: string, stream?: MediaStream) {
  const mine = call.value
  if (!mine) return
  mine.people = mine.people.map((one) => (one.id === id ? { ...one, stream } : one))
  const speaker = speakers.get(id) ?? new Audio()
  speakers.set(id, speaker)
  speaker.srcObject = stream ?? null
  if (stream) speaker.play().catch(() => {})
  else speakers.delete(id)
}

/** The message for a user whose call ended without his doing. */
function wordsFor({ meeting, phase }: Call, state: CallState): string {
  if (meeting) return '会议已结束'
  if (phase === 'invited') return '对方已取消'
  const words: Partial<Record<CallState, string>> = {
    [callState.refuse]: '对方已拒绝',
    [callState.notAnswer]: '对方无应答',
    [callState.busy]: '对方忙线中',
    [callState.networkError]: '网络中断，通话已结束',
  }
  return words[state] ?? '通话已结束'
}

/** Cleans up after a call has ended. `words` tells the user why; "" when he knows. */
export function finish(state: CallState, words?: string): void {
  const mine = call.value
  if (!mine) return
  const text = words ?? wordsFor(mine, state)
  const answered = mine.phase === 'talking'
  quiet()
  room?.keep([])
  microphone?.close()
  camera?.close()
  room = microphone = camera = call.value = undefined
  if (text) showOnlyText(text)
  ended({ state, answered })
}

/** Leaves the call and tells the server. `words` as in `finish`. */
export function leave(state: CallState, words?: string): void {
  const mine = call.value
  if (!mine) return
  const { roomNo } = mine
  if (roomNo) socket.call('callLeave', { roomNo, state }).catch(() => {})
  const waited = state === callState.notAnswer && mine.phase === 'calling'
  finish(state, words ?? (waited ? undefined : ''))
}

// ---- What the user does ----

let answering = (_yes: boolean) => {}
/** Settles when the user has accepted or refused the invitation. */
export const answered = () => new Promise<boolean>((resolve) => (answering = resolve))
export const answer = (yes: boolean) => answering(yes)

export function hangUp(): void {
  const phase = call.value?.phase
  if (phase === 'invited') return answer(false)
  leave(phase === 'calling' ? callState.cancel : callState.hangup)
}

export function mute(): void {
  const mine = call.value
  if (!mine || !microphone) return
  mine.microphone = microphone.track.enabled = !mine.microphone
  tellOwn(mine)
}

export async function toggleCamera(): Promise<void> {
  const mine = call.value
  if (!mine) return
  mine.camera = !mine.camera
  if (mine.camera) await look(mine)
  else {
    camera?.close()
    camera = mine.view = undefined
    await room?.show({ video: undefined })
  }
  tellOwn(mine)
}

/** Switches between the front and the back camera. */
export async function turnCamera(): Promise<void> {
  const mine = call.value
  if (!mine?.camera) return
  // Few phones can open both.
  camera?.close()
  mine.front = !mine.front
  await look(mine)
}

function tellOwn({ roomNo, microphone, camera }: Call) {
  if (roomNo) socket.call('callShow', { roomNo, microphone, camera }).catch(() => {})
}

// ---- What the server sends ----

socket.on('callRoom', (now) => void (call.value?.roomNo && update(now)))
socket.on('callSignal', ({ roomNo, from, signal }) => {
  if (call.value?.roomNo === roomNo) room?.hear(from, signal)
})

// Sound and pictures go on without the line, but not for long.
watch(
  () => socket.state,
  async (state) => {
    const mine = call.value
    if (state !== 'open' || !mine?.roomNo || mine.phase === 'invited') return
    try {
      update(await socket.call('callEnter', { roomNo: mine.roomNo, back: true }))
      room?.mend()
    } catch (failure) {
      const { code, message } = failure as SocketFailure
      if (code !== DISCONNECTED && isOn(mine)) finish(callState.networkError, message)
    }
  },
)
