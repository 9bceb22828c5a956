import type { CallType, MeetType } from '@/lib/calls'

/** The server's event about a call or meeting, for the web socket of notices. */
export interface CallNotice {
  /** 1: the phone is notified also while the user's web client is logged in. */
  multiNotice: number
  /** 1: it is about a call or meeting. */
  webSocketMsgType: number
  /** 1 one was started; 2 and 5: end the one that is on. */
  msgType: number
  /** The chat accounts of the caller and of the other people. */
  formAccountId: string
  toAccountId: string
  meetingType: `${MeetType}`
  callType: `${CallType}`
  /** The order of a quality test. */
  taskNo: string
  roomNo: string
  meetingState: string
  createTime: number
  /** Both are sent back once it has been dealt with. */
  sid: string
  msgId: string
}

/** A meeting that was just opened. */
export interface NewMeeting {
  roomNo: string
  title: string
  createTime: number
  invitedMembers: { qjToken: string; userName: string; accountId: string }[]
}

export interface MeetingInfo {
  title: string
  roomNo: string
  meetingType: MeetType
  /** A `meetingState` for a meeting, a `callState` for the others. */
  meetingState: number
  createTime: number
}

/** A meeting or call, as the list of meetings shows it. Times are texts. */
export interface MeetingRow {
  roomNo: string
  title: string
  createTime: string
  meetingType: MeetType
  meetingState: number
  /** "1" going on, "3" over, "4" cancelled. */
  combinationState: '' | '1' | '3' | '4'
  /** "2" for a call between two. */
  callType: string
  meetStartTime: string
  meetEndTime: string
  createUserName: string
  meetUsers: { name: string }[]
}
