/*
 * Answers the app's requests about calls and meetings, on top of the shared `rooms`, where the
 * state of each call is kept. A handler finds the room, checks that the user owns it or belongs to
 * it, and leaves changes of membership to `invite` and `leave`. The other side is reached in two
 * ways: `ring` posts a chat card that makes a phone ring, and `announce` gives the owner's app a
 * notice. A quality test needs `handleStartCall` before `startCall`, because the first sets its
 * type and the second brings the order and sends the notice.
 */
import {
  appCallClient,
  cancelAppCallClient,
  createMeeting,
  getMeetingInfo,
  getVQInfoList,
  handleInviteUser,
  handleStartCall,
  meetingHangup,
  queryMeetingRoom,
  startCall,
  getMeetingList,
} from '../../../src/api/im'
import type { Cards } from '../../../src/api/records/card'
import type { CallNotice, MeetingRow } from '../../../src/api/records/call'
import { callState, callType, meetingState, meetType } from '../../../src/lib/calls'
import { date } from '../../../src/lib/date'
import { cusMsgType, msgType } from '../../../src/lib/im/message'
import { on, page, refuse } from '../../on'
import { users, who, type User } from '../../who'
import { post } from './model'
import { notify } from './notices'
import {
  callAddress,
  invite,
  isBusy,
  isOver,
  leave,
  liveRooms,
  memberOf,
  openRoom,
  roomAround,
  rooms,
  type Room,
} from './rooms'

// ---- People to call ----

const listOf = (text: unknown) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)
/**
 * Takes an array or a text with commas, so "a,,b" gives two names and a missing value none. Names
 * that `who` doesn't find are dropped without an error.
 */
const peopleOf = (names: unknown): User[] =>
  (Array.isArray(names) ? names : listOf(names)).flatMap((name) => who(name) ?? [])

/** The token is only an address: the login decides who can answer there. */
const tokenOf = ({ imAccount }: User) => `call-${imAccount}`

/** The names under which people can be called, in the order of the request. */
on(getVQInfoList, ({ data }) =>
  [...peopleOf(data.accountIds), ...peopleOf(data.userAccounts)]
    .filter(({ imAccount }) => !!imAccount)
    .map((person) => ({
      token: tokenOf(person),
      userId: person.id,
      userName: person.name,
      accountId: person.imAccount!,
      quzelId: callAddress(person),
      isMeeting: isBusy(person.id) ? 1 : 0,
      callId: liveRooms(person.id)[0]?.callId ?? '',
    })),
)

// ---- Calls ----

/** The app reports that the call was started, and gets the caller's card for the chat. */
on(handleStartCall, ({ data, user }) => {
  const room = rooms.get(String(data.roomNo))
  if (!room || room.owner !== user.id) refuse('通话不存在')
  // The type is stored in the room, so the notice that `startCall` sends later carries it too. A
  // missing `meetingType` becomes NaN, equals nothing and leads to the immediate notice.
  if (Number(data.meetingType) === meetType.qualityTest) room.meetingType = meetType.qualityTest
  // The card of a quality test names its order, which is only known with the record of the call.
  else announce(room)
})

on(startCall, ({ data, user }) => {
  const room = rooms.get(String(data.roomNo))
  if (!room || room.owner !== user.id) refuse('通话不存在')
  // The title must be set before `announce`, which sends it as `taskNo`.
  room.title = String(data.taskNo ?? '')
  announce(room)
  return room.callId
})

function announce(room: Room): void {
  // The first member who isn't the owner counts as the other side, also when more people have
  // joined.
  const [owner, other] = [room.owner, room.members.find(({ userId }) => userId !== room.owner)?.userId].map(
    (id) => users.get(id),
  )
  // Without a chat account on both sides there is nobody to name in the notice, so none is sent
  // and the request still succeeds.
  if (!owner?.imAccount || !other?.imAccount) return
  const { roomNo, meetingType, callType: kind, state, title, createTime } = room
  // The notice goes to the owner of the room, not to the person called. Its type, call type and
  // state are sent as text, so 2 becomes "2".
  notify(owner, {
    msgType: 1,
    formAccountId: owner.imAccount,
    toAccountId: other.imAccount,
    meetingType: `${meetingType}`,
    callType: `${kind}`,
    taskNo: title,
    roomNo,
    meetingState: String(state),
    createTime,
  } satisfies Omit<CallNotice, 'sid' | 'msgId' | 'multiNotice' | 'webSocketMsgType'>)
}

on(handleInviteUser, ({ data, user }) => invite(roomAround(data.roomNo, user), peopleOf(data.callee)))

/** The person has declined the invitation. */
on(meetingHangup, ({ data, user }) => {
  const room = rooms.get(String(data.roomNo))
  // Declining a room that no longer exists is no error, since there is nothing left to leave.
  if (room) leave(room, user.id, callState.refuse)
})

/** Calls the person whom the caller of a quality test wants to reach. */
on(appCallClient, ({ data, user }) => {
  const room = roomAround(data.roomNo, user)
  const other = who(data.calledAccount)
  // Both sides must belong to the room: `roomAround` looks it up for the user, and this line
  // checks the person to be called. Otherwise any account could be rung with this room's card.
  if (!other || !memberOf(room, other.id)) refuse('对方不在该通话中')
  ring(room, user, other)
})

/** The chat card that makes a phone ring. For a meeting it needs no `callId`. */
export function invitation(room: Room, from: User, to: User): Cards['initiateCallMsg'] {
  // A meeting's card has `callType` 3 whatever the room's own type is, and a call's card has the
  // real type with its `callId`.
  const { roomNo, callId, meetingType, callType: kind } = room
  return {
    type: cusMsgType.initiateCallMsg,
    callUserToken: tokenOf(from),
    callUserName: from.name,
    calledUserToken: tokenOf(to),
    calledUserName: to.name,
    roomNo,
    ...(meetingType === meetType.meeting ? { callType: 3 } : { callType: kind, callId }),
  }
}

/** Sends that card when the caller's phone doesn't do so itself. */
export function ring(room: Room, from: User, to: User): void {
  // The card travels as a chat message, so both people need a chat account. Otherwise nothing is
  // sent.
  if (!from.imAccount || !to.imAccount) return
  const card = invitation(room, from, to)
  const text = `${from.name}邀请你${room.callType === callType.video ? '视频' : '语音'}通话`
  const attachment = { raw: JSON.stringify(card) }
  // Asks the chat to leave the conversation's last message and its unread count alone, as the card
  // is a signal and not something to read later.
  const messageConfig = { lastMessageUpdateEnabled: false, unreadEnabled: false }
  post(
    from.imAccount,
    { kind: 1, target: to.imAccount },
    {
      messageType: msgType.custom,
      text,
      attachment,
      messageConfig,
      pushPayload: JSON.stringify({ attachment: card }),
    },
  )
}
on(cancelAppCallClient, ({ data, user }) => {
  const room = rooms.get(String(data.roomNo))
  // Only the owner can cancel. For an unknown room `room?.owner` is undefined and matches nobody,
  // so the request is ignored.
  if (room?.owner === user.id) leave(room, user.id, callState.cancel)
})

// ---- Meetings ----

on(createMeeting, ({ data, user }) => {
  // A title of spaces counts as empty and gets the default with the user's name. The result is cut
  // to 50 characters below, whichever of the two it is.
  const title = String(data.title ?? '').trim() || `${user.name}发起的会议`
  const meeting = { meetingType: meetType.meeting, callType: callType.video, title: title.slice(0, 50) }
  const room = openRoom(user, meeting, peopleOf(data.attendMeetingIds))
  // The creator is a member of the room too and must not appear among the invited. People without
  // a chat account are left out of the answer below, though they remain members.
  const invited = room.members.flatMap(({ userId }) => (userId === user.id ? [] : (users.get(userId) ?? [])))
  return {
    roomNo: room.roomNo,
    title: room.title,
    createTime: room.createTime,
    invitedMembers: invited.flatMap((one) =>
      one.imAccount ? { qjToken: tokenOf(one), userName: one.name, accountId: one.imAccount } : [],
    ),
  }
})

const known = (number: unknown, user: User): Room => {
  const room = rooms.get(String(number))
  // Everybody who knows a meeting's number may join. A call is only for its own members.
  if (!room || (room.meetingType !== meetType.meeting && !memberOf(room, user.id))) refuse('会议不存在')
  return room
}

on(getMeetingInfo, ({ data, user }) => {
  // The number can arrive under either name, and `roomNo` wins when both are present.
  const { roomNo, title, meetingType, state, createTime } = known(data.roomNo ?? data.roomId, user)
  return { roomNo, title, meetingType, meetingState: state, createTime }
})
on(queryMeetingRoom, ({ data, user }) => ({ meetingState: String(known(data.roomNo, user).state) }))

on(getMeetingList, ({ data, user }) => {
  // Type 1 asks for what is still going on, any other value for what is over. The comparison in
  // the filter covers both: with `current` true it keeps rooms where `isOver` is false, and the
  // other way round.
  const current = String(data.meetQueryType) === '1'
  const mine = rooms
    .filter((room) => isOver(room) !== current && !!memberOf(room, user.id))
    .sort((a, b) => b.createTime - a.createTime)
    .map(rowOf)
  // The current list is returned whole, and the past one is cut into pages by the request's data.
  return current ? { list: mine, total: mine.length } : page(mine, data)
})

function rowOf(room: Room): MeetingRow {
  const { roomNo, meetingType, createTime, endTime, title } = room
  const people = room.members
    .filter(({ entered }) => entered)
    .map(({ userId }) => users.get(userId)?.name ?? '')
  const isCall = meetingType !== meetType.meeting
  // A call that is over although fewer than two people ever entered never came about, and is shown
  // as cancelled ("4") instead of ended ("3"). A meeting with one participant counts as held.
  const cancelled = isOver(room) && people.length < 2 && isCall
  // A call begins when the second person enters, a meeting with the first. With entries at 160 and
  // 100, sorted to 100 and 160, a call began at 160 and a meeting at 100. If too few have entered,
  // the value is undefined and the start stays empty.
  const begun = room.members.flatMap(({ entered }) => entered ?? []).sort((a, b) => a - b)[isCall ? 1 : 0]
  return {
    roomNo,
    title: title || (room.callType === callType.video ? '视频通话' : '语音通话'),
    createTime: date(createTime),
    meetingType,
    meetingState: room.state,
    combinationState: cancelled ? '4' : isOver(room) ? '3' : room.state === meetingState.waiting ? '' : '1',
    callType: isCall ? '2' : '1',
    meetStartTime: begun ? date(begun) : '',
    meetEndTime: endTime ? date(endTime) : '',
    createUserName: users.get(room.owner)?.name ?? '',
    meetUsers: people.map((name) => ({ name })),
  }
}
