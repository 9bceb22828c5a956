/**
 * The phone's plugin for calls and meetings, by the names of its operations. Here browsers connect directly to each
 * other; a wrapped app puts the phone's own plugin behind the same functions.
 */

/** Whom to call, as whom. */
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
 * "0": the call is placed, and the other is yet to answer. "4000": it is over; `answered` says whether anybody had
 * answered, `state` (a `callState`) how it ended. Anything else: it didn't come about, and `msg` says why.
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

/** An invitation, as it came in its card. */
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

/** Somebody whom the plugin can call into a running call. */
export interface CallUser {
  accountId: string
  userId: string
  userName: string
}

declare module '../events' {
  interface AppEvents {
    /** The call screen wants people to invite, or has chosen some. */
    interfaceRequest:
      | { type: 'vqUserChoose'; keyword: string }
      | { type: 'vqCallUsers'; userList: { accountId: string }[]; roomNo: string; callType: number }
  }
}

export { drawCallsWith } from './screen'

const plugin = () => import('./plugin')

/** Makes the plugin ready: where somebody is called there may be little network. */
export const vqMeetingInit = (): void => void plugin().catch(() => {})

/** Calls somebody. Hears first whether the call was placed, later that it is over. */
export function invokeSingleCallWithCallBack(record: SingleCall, hear: (answer: CallAnswer) => void): void {
  void plugin().then(({ dial }) => dial(record, hear))
}

/** Calls somebody and answers whether the call was placed. */
export const invokeSingleCall = (record: SingleCall): Promise<CallAnswer> =>
  new Promise((resolve) => invokeSingleCallWithCallBack(record, resolve))

/** Enters a room. `code` 0: the user is in. */
export const vqJoinMeeting = async (record: Join): Promise<{ code: number; msg: string }> =>
  (await plugin()).join(record)

/** Rings and lets the user answer. `code` 0: he is in; 4010: he refused or wasn't there; 4011: it was over before. */
export const acceptCalling = async (record: Invitation): Promise<{ code: number }> =>
  (await plugin()).accept(record)

/** Ends what the user is in, or is asked to. */
export const vqMeetingCancelCall = async (): Promise<void> => (await plugin()).cancel()

/** Hands over the people found for a keyword. */
export const sendUserList = async (found: unknown): Promise<void> => (await plugin()).showFound(found)

/** These people were invited into the room; the call screen shows them when they come. */
export const callOtherUsers = async (users: CallUser[], _roomNo: string): Promise<void> =>
  (await plugin()).showInvited(users)
