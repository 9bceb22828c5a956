/** Constants and types of calls and meetings, for app and server. */

export const meetType = { meeting: 1, call: 2, qualityTest: 3 } as const
export type MeetType = (typeof meetType)[keyof typeof meetType]

/** An invitation to a meeting carries a 3 here. */
export const callType = { voice: 1, video: 2 } as const
export type CallType = (typeof callType)[keyof typeof callType]

/** The states of a meeting. */
export const meetingState = { waiting: 0, joined: 1, leave: 2, end: 3 } as const

/** The states of a call, of a quality test, and of everybody who is in one. */
export const callState = {
  waiting: 0,
  accept: 1,
  refuse: 2,
  notAnswer: 3,
  fail: 4,
  busy: 5,
  cancel: 6,
  remove: 7,
  invite: 8,
  break: 9,
  hangup: 10,
  networkError: 11,
  end: 12,
} as const
export type CallState = (typeof callState)[keyof typeof callState]

const { refuse, notAnswer, fail, busy, cancel, networkError, end } = callState
const ended: number[] = [refuse, notAnswer, fail, busy, cancel, callState.break, networkError, end]

/** Whether a call or meeting has ended. A call that was hung up is settled a moment later. */
export const checkMeetingEnd = (type: number | string, state: number | string): boolean =>
  [meetType.call, meetType.qualityTest].some((one) => one === Number(type))
    ? ended.includes(Number(state))
    : Number(state) === meetingState.end

// ---- Messages over the web socket ----

export interface CallMember {
  id: string
  /** His account of the chat. */
  accountId: string
  name: string
  avatar: string
  state: CallState
  microphone: boolean
  camera: boolean
}

/** A call or meeting as one of its people sees it. */
export interface CallRoom {
  roomNo: string
  callId: string
  meetingType: MeetType
  callType: CallType
  title: string
  /** A `meetingState` for a meeting, a `callState` for the others. */
  state: number
  /** Which of the members the reader is. */
  me: string
  members: CallMember[]
}

/** A WebRTC signal from one phone to the other: an offer, an answer, or an ICE candidate. */
export interface CallSignal {
  description?: RTCSessionDescriptionInit
  candidate?: RTCIceCandidateInit
}

declare module './socket' {
  interface SocketCalls {
    /** Calls the person with this address. His phone rings when the invitation reaches him. */
    callStart(asked: { to: string; callType: CallType }): CallRoom
    /** The room of an incoming call; refused when the call is over. */
    callRing(asked: { roomNo: string }): CallRoom
    /** Joins the call. `back`: returns after a short break of the connection. */
    callEnter(asked: { roomNo: string; back?: boolean }): CallRoom
    /** Leaves or refuses the call; `state` is the reason. */
    callLeave(asked: { roomNo: string; state: CallState }): void
    callShow(asked: { roomNo: string; microphone: boolean; camera: boolean }): void
    callSignal(asked: { roomNo: string; to: string; signal: CallSignal }): void
  }
  interface SocketEvents {
    /** Something about it has changed. */
    callRoom: CallRoom
    callSignal: { roomNo: string; from: string; signal: CallSignal }
  }
}
