import { callState, callType, meetType } from '../../../src/lib/calls'
import { control } from '../../controls'
import { refuse } from '../../on'
import { choice, button, panel } from '../../page'
import { users, type User } from '../../who'
import { ring } from './calls'
import { answer, isIn, isOver, isRung, leave, rooms, type Room } from './rooms'
import { escaped } from '../../html'

/** The maker's people have no login. This module answers calls in their name, with or without a browser window. */

const isStaff = ({ password, closed, imAccount }: User) => !password && !closed && !!imAccount
const staffIn = (room: Room) =>
  room.members.flatMap((member) => {
    const user = users.get(member.userId)
    return user && isStaff(user) && (isIn(member) || isRung(member)) ? { user, member } : []
  })
const withStaff = () => rooms.filter((room) => !isOver(room) && staffIn(room).length > 0)

/**
 * Acts for the maker's staff in a call: `do` is "accept", "refuse" or "hangup"; "ring" calls the person whom they want
 * to reach. By default it is their newest call. Only somebody who is being called can accept or refuse.
 */
control('call', ({ room: roomNo, do: what }: { room?: string; do: string }) => {
  const answers = what === 'accept' || what === 'refuse'
  const canAct = (room: Room) => staffIn(room).filter(({ member }) => !answers || isRung(member))
  const room = roomNo ? rooms.get(roomNo) : withStaff().findLast((one) => canAct(one).length > 0)
  if (!room) refuse('没有与厂家人员的通话')
  const [staff] = canAct(room)
  if (!staff) refuse('该通话中没有厂家人员')
  if (what === 'accept') answer(room, staff.user)
  else if (what === 'refuse') leave(room, staff.user.id, callState.refuse)
  else if (what === 'hangup') leave(room, staff.user.id, callState.hangup)
  else if (what === 'ring') {
    for (const member of room.members) if (isRung(member)) ring(room, staff.user, users.get(member.userId)!)
  } else refuse('do 只能是 accept、refuse、hangup 或 ring')
  return { roomNo: room.roomNo, state: room.state }
})

function row(room: Room): string {
  const kind =
    room.meetingType === meetType.meeting ? '会议' : room.callType === callType.video ? '视频' : '语音'
  const others = room.members.filter(isIn).map(({ userId }) => users.get(userId)?.name)
  return staffIn(room)
    .map(({ user, member }) => {
      const { roomNo } = room
      const window = `/staff?${new URLSearchParams({ as: user.id, room: roomNo, type: String(room.callType) })}`
      const ways = isRung(member)
        ? `<a class="strong" href="${escaped(window)}" target="_blank">接听</a>${button('拒接', 'call', { room: roomNo, do: 'refuse' })}`
        : button('挂断', 'call', { room: roomNo, do: 'hangup' })
      return `<li><span>${escaped(`${kind} · ${others.join('、')} → ${user.name}`)}</span><div>${ways}</div></li>`
    })
    .join('')
}

const options = (people: User[]) => people.map(({ id, name }) => [id, name] as const)

panel(
  '通话',
  () => `<ul>${withStaff().map(row).join('')}</ul>
    <form action="/staff" target="_blank">${choice('以谁的身份', 'as', options(users.filter(isStaff)))}
      ${choice('呼叫', 'to', options(users.filter((one) => !!one.password && !!one.imAccount && !one.closed)))}
      <button class="strong">呼叫</button></form>`,
  '厂家人员在自己的窗口里接听和呼叫。',
)
