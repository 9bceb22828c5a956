import {
  callState,
  checkMeetingEnd,
  meetingState,
  meetType,
  type CallRoom,
  type CallState,
  type CallType,
  type MeetType,
} from '../../../src/lib/calls'
import { now } from '../../clock'
import { hear, tell, whenSocket, type Phone } from '../../socket'
import { tellNews } from '../../news'
import { refuse } from '../../on'
import { collection, newId, remembered, save } from '../../store'
import { users, type User } from '../../who'
import { endCards } from './ended'
import { tellMissed } from './missed'
import { profileOf } from './profiles'

/**
 * Calls and meetings. A room stores who was invited and who is in it; sound and pictures are sent directly between the
 * phones. If a phone is offline for too long, its user leaves the room.
 */

export interface Member {
  userId: string
  state: CallState
  /** The time at which he first joined. */
  entered?: number
  /** The time since which his phone is offline. */
  gone?: number
  microphone: boolean
  camera: boolean
}

export interface Room {
  roomNo: string
  callId: string
  meetingType: MeetType
  callType: CallType
  title: string
  /** The caller, or the person who has opened the meeting. */
  owner: string
  state: number
  createTime: number
  endTime?: number
  members: Member[]
}

export const rooms = collection<Room>('call-rooms', 'roomNo')

export const isOver = (room: Room) => checkMeetingEnd(room.meetingType, room.state)
export const memberOf = (room: Room, userId: string) => room.members.find((one) => one.userId === userId)
export const isIn = ({ state }: Member) => state === callState.accept
export const isRung = ({ state }: Member) => state === callState.waiting || state === callState.invite

/** The address under which a person can be called. */
export const callAddress = ({ id }: User) => `quzel-${id}`
const byAddress = (address: unknown) => users.get(String(address).replace(/^quzel-/, ''))

/** Whether the user is in a call or meeting at the moment. */
export const isBusy = (userId: string) => liveRooms(userId).length > 0
export const liveRooms = (userId: string) =>
  rooms.filter((room) => !isOver(room) && room.members.some((one) => one.userId === userId && isIn(one)))

/** The phones in each room, by their sockets. */
const phones = () =>
  remembered('call phones', () => new Map<Phone['socket'], { roomNo: string; userId: string }>())

function view(room: Room, reader: string): CallRoom {
  const { roomNo, callId, meetingType, callType, title, state } = room
  const members = room.members.map(({ userId, state, microphone, camera }) => {
    const user = users.get(userId)
    const accountId = user?.imAccount ?? ''
    const avatar = profileOf(accountId)?.avatar ?? ''
    return { id: userId, accountId, name: user?.name ?? '', avatar, state, microphone, camera }
  })
  return { roomNo, callId, meetingType, callType, title, state, me: reader, members }
}

const newMember = (userId: string, state: CallState): Member => ({
  userId,
  state,
  microphone: true,
  camera: true,
})

/**
 * Creates a room without anybody in it. The number is random, since it is all that somebody needs to join a meeting.
 */
export function openRoom(
  owner: User,
  given: Pick<Room, 'meetingType' | 'callType' | 'title'>,
  invited: User[],
): Room {
  const roomNo = String((crypto.getRandomValues(new BigUint64Array(1))[0]! % 9_000_000_000n) + 1_000_000_000n)
  const others = [...new Set(invited.map(({ id }) => id))].filter((id) => id !== owner.id)
  const room = rooms.add({
    roomNo,
    callId: newId(),
    ...given,
    owner: owner.id,
    state: 0,
    createTime: now(),
    members: [owner.id, ...others].map((id) => newMember(id, callState.waiting)),
  })
  expectAnswer(room, others)
  return room
}

const RINGING = 65_000
/** Ends the invitation of people who don't answer. Their phones usually do that themselves, but not if they are off. */
function expectAnswer(room: Room, userIds: string[]): void {
  const giveUp = () => {
    for (const member of room.members)
      if (userIds.includes(member.userId) && isRung(member)) leave(room, member.userId, callState.notAnswer)
    // The person who has opened the room never joined it either.
    if (!room.members.some(({ entered }) => entered)) room.state = meetingState.end
    save()
  }
  setTimeout(giveUp, RINGING).unref()
}

/**
 * Computes the new state of the room and sends it to everybody concerned. The lists of meetings are refreshed, too,
 * except when only a microphone or camera was switched.
 */
function settle(room: Room, isNews = true): void {
  if (isOver(room)) return
  const inside = room.members.filter(isIn)
  const answered = room.members.some((one) => one.userId !== room.owner && one.entered)
  if (room.meetingType === meetType.meeting) {
    const begun = room.members.some((one) => one.entered)
    room.state = inside.length ? meetingState.joined : begun ? meetingState.end : meetingState.waiting
  } else if (answered) {
    const goesOn = inside.length > 1 || (inside.length === 1 && room.members.some(isRung))
    room.state = goesOn ? callState.accept : callState.end
  } else if (!inside.length) {
    const { state } = memberOf(room, room.owner)!
    // Closing the app while it rings cancels the call, too.
    room.state = state === callState.hangup ? callState.cancel : state
  } else if (!room.members.some(isRung))
    room.state = room.members.findLast((one) => one.userId !== room.owner)?.state ?? callState.cancel

  const concerned = room.members.filter((one) => isIn(one) || isRung(one)).map(({ userId }) => userId)
  if (isOver(room)) {
    // The owner may just have left, but the card in his chat needs the result.
    if (!concerned.includes(room.owner)) concerned.push(room.owner)
    room.endTime = now()
    for (const one of room.members)
      if (isIn(one)) one.state = callState.end
      else if (isRung(one)) one.state = callState.cancel
    for (const [socket, one] of phones()) if (one.roomNo === room.roomNo) phones().delete(socket)
    tellMissed(room)
    endCards(room)
  }
  for (const userId of concerned) tell(userId, 'callRoom', view(room, userId))
  if (isNews && room.meetingType === meetType.meeting)
    tellNews([{ id: room.roomNo, before: null, now: room }])
}

export function leave(room: Room, userId: string, state: CallState): void {
  const member = memberOf(room, userId)
  if (!member || isOver(room) || !(isIn(member) || isRung(member))) return
  member.state = state
  member.gone = undefined
  settle(room)
}

/** Invites more people. Those who are in the room or are being called stay as they are. */
export function invite(room: Room, invited: User[]): void {
  for (const { id } of invited) {
    const known = memberOf(room, id)
    if (!known) room.members.push(newMember(id, callState.invite))
    else if (!isIn(known) && !isRung(known)) known.state = callState.invite
  }
  expectAnswer(
    room,
    invited.map(({ id }) => id),
  )
  settle(room)
}

/** The room, if the user is in it at the moment. */
export function roomAround(roomNo: unknown, user: User): Room {
  const room = rooms.get(String(roomNo))
  const member = room && memberOf(room, user.id)
  if (!room || !member || !isIn(member)) refuse('您不在该通话中')
  return room
}

/** The room, if the user was invited. A meeting's number counts as an invitation. */
function roomFor(roomNo: unknown, user: User): Room {
  const room = rooms.get(String(roomNo))
  const invited = room && (memberOf(room, user.id) ?? room.meetingType === meetType.meeting)
  if (!room || !invited) refuse('会议不存在，请核对会议ID', 404)
  if (isOver(room)) refuse(room.meetingType === meetType.meeting ? '会议已结束' : '通话已结束', 4011)
  return room
}

hear('callStart', ({ data, user, phone }) => {
  const other = byAddress(data.to)
  if (!other || other.closed || other.id === user.id) refuse('对方账号不存在或已注销', callState.fail)
  // A new call ends the user's earlier ones.
  for (const room of liveRooms(user.id)) leave(room, user.id, callState.hangup)
  if (isBusy(other.id)) refuse('对方正在通话中，请稍后再试！', callState.busy)
  const call = { meetingType: meetType.call, callType: data.callType === 1 ? 1 : 2, title: '' } as const
  const room = openRoom(user, call, [other])
  enter(room, user, phone)
  return view(room, user.id)
})

hear('callRing', ({ data, user }) => view(roomFor(data.roomNo, user), user.id))

hear('callEnter', ({ data, user, phone }) => {
  const room = roomFor(data.roomNo, user)
  const member = memberOf(room, user.id)
  if (data.back && !(member && isIn(member))) refuse('网络中断，通话已结束', 4011)
  if (!member) room.members.push(newMember(user.id, callState.waiting))
  for (const other of liveRooms(user.id))
    if (other.roomNo !== room.roomNo) leave(other, user.id, callState.hangup)
  enter(room, user, phone)
  return view(room, user.id)
})

function enter(room: Room, user: User, phone: Phone): void {
  phones().set(phone.socket, { roomNo: room.roomNo, userId: user.id })
  answer(room, user)
}

/** The user joins the room. */
export function answer(room: Room, user: User): void {
  const member = memberOf(room, user.id)!
  member.state = callState.accept
  member.entered ??= now()
  member.gone = undefined
  settle(room)
}

hear('callLeave', ({ data, user, phone }) => {
  const room = rooms.get(String(data.roomNo))
  if (phones().get(phone.socket)?.roomNo === room?.roomNo) phones().delete(phone.socket)
  const known = Object.values(callState).find((state) => state === data.state)
  const leaves = known && known !== callState.accept && known !== callState.invite
  if (room) leave(room, user.id, leaves ? known : callState.hangup)
})

hear('callShow', ({ data, user }) => {
  const room = roomAround(data.roomNo, user)
  Object.assign(memberOf(room, user.id)!, { microphone: !!data.microphone, camera: !!data.camera })
  settle(room, false)
})

hear('callSignal', ({ data: { roomNo, to, signal }, user }) => {
  const room = roomAround(roomNo, user)
  const other = memberOf(room, to)
  if (other && isIn(other)) tell(to, 'callSignal', { roomNo: room.roomNo, from: user.id, signal })
})

// ---- Lost connections ----

const RECONNECT_TIME = 10_000
const isThere = (room: Room, userId: string) =>
  [...phones().values()].some((one) => one.roomNo === room.roomNo && one.userId === userId)

whenSocket({
  closed(phone, left) {
    const room = rooms.get(phones().get(phone.socket)?.roomNo)
    phones().delete(phone.socket)
    // The phone may have reconnected already.
    if (!room || isThere(room, phone.userId)) return
    if (left) leave(room, phone.userId, callState.hangup)
    else checkConnections()
  },
})

/** A phone that has lost its connection has some seconds to come back. */
function checkConnections(): void {
  const lost = rooms
    .filter((room) => !isOver(room))
    .flatMap((room) => room.members.map((member) => ({ room, member })))
    // The maker's staff can be simulated without a browser window, so they have no connection.
    .filter(({ member }) => isIn(member) && !!users.get(member.userId)?.password)
    .filter(({ room, member }) => !isThere(room, member.userId))
  for (const { room, member } of lost) {
    member.gone ??= now()
    if (now() - member.gone >= RECONNECT_TIME) leave(room, member.userId, callState.networkError)
  }
  save()
  if (lost.length) setTimeout(checkConnections, RECONNECT_TIME).unref()
}
// After a restart of the server, the phones must reconnect.
setTimeout(checkConnections)
