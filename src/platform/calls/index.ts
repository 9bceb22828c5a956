/**
 * The phone's plugin for calls and meetings, by the names of its operations. In a browser they are WebRTC
 * connections; a wrapped app puts the phone's own plugin behind the same functions.
 */

/** A call to one person: who is called, and who calls. */
export interface SingleCall {
  myUserId: string
  myUserName: string
  myToken: string
  callUserId: string
  callUserName: string
  /** The address under which the other is called. */
  callToken: string
  /** 1 voice, 2 video. */
  callType: number
}

/**
 * The answer to placing a call. "0": it rings at the other side. "4000": it is over; `answered` says whether anybody
 * had answered, `state` (a `callState`) how it ended. Any other code: it failed, and `msg` says why.
 */
export interface CallAnswer {
  code: string
  roomNo: string
  callId: string
  msg: string
  answered?: boolean
  state?: number
}

export interface Join {
  /** The room's number. */
  meetingId: string
  myToken: string
  myName: string
}

/** An invitation to a call, as its card brings it. */
export interface Invitation {
  callUserName: string
  /** The address under which this user was called. */
  myToken: string
  roomNo: string
  /** 1 voice, 2 video, 3 meeting. */
  callType: number
  myUserName: string
  callId?: string
}

/** Somebody who can be invited into a running call. */
export interface CallUser {
  accountId: string
  userId: string
  userName: string
}

declare module '../events' {
  interface AppEvents {
    /** The call screen asks for people to invite, or has chosen some. */
    interfaceRequest:
      | { type: 'vqUserChoose'; keyword: string }
      | { type: 'vqCallUsers'; userList: { accountId: string }[]; roomNo: string; callType: number }
  }
}

export { drawCallsWith } from './screen'

const plugin = () => import('./plugin')

/** Preloads the plugin, since there may be little network when somebody calls. */
export const vqMeetingInit = (): void => void plugin().catch(() => {})

/** Calls somebody. `hear` is called when the call was placed, and again when it is over. */
export function invokeSingleCallWithCallBack(record: SingleCall, hear: (answer: CallAnswer) => void): void {
  void plugin().then(({ dial }) => dial(record, hear))
}

/** Calls somebody, and answers whether the call was placed. */
export const invokeSingleCall = (record: SingleCall): Promise<CallAnswer> =>
  new Promise((resolve) => invokeSingleCallWithCallBack(record, resolve))

/** Joins a meeting or call. `code` 0: the user is in. */
export const vqJoinMeeting = async (record: Join): Promise<{ code: number; msg: string }> =>
  (await plugin()).join(record)

/**
 * Rings for an incoming call and waits for the user's answer. `code` 0: he is in; 4010: he refused or didn't answer;
 * 4011: the call was over before.
 */
export const acceptCalling = async (record: Invitation): Promise<{ code: number }> =>
  (await plugin()).accept(record)

/** Ends the user's current or incoming call. */
export const vqMeetingCancelCall = async (): Promise<void> => (await plugin()).cancel()

/** Gives the call screen the people found for a keyword. */
export const sendUserList = async (found: unknown): Promise<void> => (await plugin()).showFound(found)

/** Tells the call screen that these people were invited; it shows them when they join. */
export const callOtherUsers = async (users: CallUser[], _roomNo: string): Promise<void> =>
  (await plugin()).showInvited(users)
