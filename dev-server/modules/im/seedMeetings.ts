import { DAY, MINUTE } from '../../../src/lib/time'
import { callState } from '../../../src/lib/calls'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who, type User } from '../../who'
import { answer, leave, memberOf, type Room } from './rooms'
import { meeting, running } from './samples'

const TITLES = ['每周安全例会', '云栖里进度同步', '新版作业流程培训', '门店开业保障', '返修问题复盘']
const GUESTS = ['im01', 'im11', 'im02', 'im900001', 'im900012', 'im900015']

/** Adds a person to a meeting who wasn't invited. */
function attend(room: Room, user: User): void {
  if (!memberOf(room, user.id))
    room.members.push({ userId: user.id, state: callState.waiting, microphone: true, camera: true })
  answer(room, user)
}

/** Meetings of 00 in half a year, some on the same day, and one that is still open and that he has just left. */
seed('meetings', ['im'], () => {
  const start = now()
  for (let count = 25; count > 0; count--) {
    const begun = start - Math.ceil(count * 0.8) * 6 * DAY - (count % 5) * 95 * MINUTE
    const number = count % 4 ? `（第 ${26 - count} 次）` : '：春节期间值班安排、备件调拨与现场安全注意事项'
    const room = at(begun, () => meeting(TITLES[count % TITLES.length] + number, 'im00'))
    const guests = GUESTS.slice(count % 3, 2 + (count % 5)).flatMap((account) => who(account) ?? [])
    at(begun + 2 * MINUTE, () => guests.forEach((guest) => attend(room, guest)))
    at(begun + (20 + count * 3) * MINUTE, () => {
      for (const { userId } of Array.from(room.members)) leave(room, userId, callState.hangup)
    })
  }
  const open = running()
  const visitor = who('im00')!
  attend(open, visitor)
  leave(open, visitor.id, callState.hangup)
})
