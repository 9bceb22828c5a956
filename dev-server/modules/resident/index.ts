/**
 * Resident engineers, who work at one customer's site every day. A user can only read and change his own records,
 * whomever the request names.
 */
import {
  addAskLeave,
  addLeaveException,
  askingInfo,
  leaveExceptionApprovale,
  leaveExceptionInfo,
  leaveExceptionRecord,
  onClock,
  onSitaskingrecord,
  onSitleaveapprovale,
  selectAttendance,
  selectPersionInfo,
} from '../../../src/api/resident'
import { CLOCK } from '../../../src/api/records/resident'
import { date } from '../../../src/lib/date'
import { on, page, refuse, type Call } from '../../on'
import type { User } from '../../who'
import {
  applications,
  apply,
  APPROVED,
  attendanceOf,
  clock,
  clockOf,
  decide,
  leaveToday,
  REFUSED,
  residentOf,
  REVOKED,
  workdayOf,
  type Application,
} from './model'
import './assessments'
import './desk'
import './seed'
import './work'

// ---- The working day ----

on(selectPersionInfo, ({ user }) => {
  const { start, end, lat, lng } = residentOf(user)
  const day = workdayOf(user.id)
  // Until a new workday begins, somebody who came yesterday and has not clocked out before
  // midnight still gets yesterday's records here.
  const [came, left] = [CLOCK.in, CLOCK.out].map((state) => clockOf(user.id, day, state))
  const leave = leaveToday(user.id)
  return {
    attendanceStartTime: start,
    attendanceEndTime: end,
    lat: lat ?? null,
    lng: lng ?? null,
    startWorkTime: came ? date(came.time) : '',
    endWorkTime: left ? date(left.time) : '',
    startClockPosition: came?.position ?? '',
    endClockPosition: left?.position ?? '',
    ...(leave && { leaveStartTime: leave.startTime, leaveEndTime: leave.endTime }),
  }
})

on(onClock, ({ data, user }) => {
  if (!Object.values(CLOCK).includes(data.state)) refuse('打卡类型无法识别')
  // Only the text of the position is required. Without coordinates the record is still stored, but
  // not as a normal one.
  if (!data.clockPosition.trim()) refuse('请先获取位置')
  clock(user, data)
})

on(selectAttendance, ({ data, user }) => {
  // Only the start is matched, so a full date works too: "2027-06-05" gives "2027-06", while
  // "2027-13" is refused.
  const month = /^\d{4}-(0[1-9]|1[0-2])/.exec(String(data.time))?.[0] ?? refuse('月份无法识别')
  return attendanceOf(residentOf(user), month)
})

// ---- Leave, and clock-ins that are made up ----

const TYPES = { leave: 9, exception: 2 }
/**
 * A number sent as a string fails, since Number.isInteger does not convert. Leave allows 1 to 9,
 * an exception 1 or 2.
 */
const isType = (kind: Application['kind'], type: number) =>
  Number.isInteger(type) && type >= 1 && type <= TYPES[kind]
/**
 * The pattern checks the shape, the parsed date its values: "2027-13-05 09:00" has the right shape
 * but gives NaN. The "T" makes it the standard form, read as local time.
 */
const isTime = (time: string) =>
  /^\d{4}-\d\d-\d\d \d\d:\d\d(:\d\d)?$/.test(time) && !Number.isNaN(+new Date(time.replace(' ', 'T')))

/**
 * Checks the form of the input, one rule after the other, so the first broken one decides the
 * message. The order of start and end and overlaps with earlier applications are left to apply.
 */
function hand(user: User, given: Pick<Application, 'kind' | 'type' | 'reason' | 'times'>): void {
  if (!isType(given.kind, given.type)) refuse('申请类型无法识别')
  if (!given.reason.trim()) refuse(given.kind === 'leave' ? '请输入请假原因' : '请输入具体原因')
  if (!given.times.length || given.times.some((one) => !isTime(one.startTime) || !isTime(one.endTime)))
    refuse('请选择时间')
  apply(user, given)
}

on(addAskLeave, ({ data, user }) => {
  const { leaveType: type, leaveReason: reason, leaveStartTime: startTime, leaveEndTime: endTime } = data
  hand(user, { kind: 'leave', type, reason, times: [{ startTime, endTime }] })
})

on(addLeaveException, ({ data, user }) => {
  const times = data.timeList.map(({ startTime, endTime }) => ({ startTime, endTime }))
  // Attendance finds an exception by the day of its start and compares its end only with the
  // middle of that day, so a range over two days would count as a late clock-out of the first.
  if (times.some(({ startTime, endTime }) => startTime.slice(0, 10) !== endTime.slice(0, 10)))
    refuse('补卡的开始和结束时间须在同一天')
  hand(user, { kind: 'exception', type: data.reasonType, reason: data.reason, times })
})

/**
 * A pending application gets none of the three times. The others have an end time because decide
 * sets it together with the state.
 */
const courseOf = ({ id, state, time, ended }: Application) => ({
  id,
  createTime: date(time),
  ...(state === REVOKED && { cancelTime: date(ended!) }),
  ...(state === APPROVED && { finishTime: date(ended!) }),
  ...(state === REFUSED && { rejectTime: date(ended!) }),
})
/**
 * A leave is handed in with exactly one range, so the first is the whole of it.
 */
const leaveFor = (one: Application) => ({
  ...courseOf(one),
  leaveType: one.type,
  leaveState: one.state,
  leaveReason: one.reason,
  leaveStartTime: one.times[0]!.startTime,
  leaveEndTime: one.times[0]!.endTime,
})
const exceptionFor = (one: Application) => ({
  ...courseOf(one),
  reasonType: one.type,
  state: one.state,
  reason: one.reason,
  timeList: one.times,
})

/**
 * Newest first; of two made in the same millisecond, the one with the higher id comes first.
 */
const mine = (user: User, kind: Application['kind']) =>
  applications
    .filter((one) => one.userId === user.id && one.kind === kind)
    .sort((a, b) => b.time - a.time || Number(b.id) - Number(a.id))
/**
 * Searching only his own records makes another user's id look the same as one that does not exist.
 */
const oneOf = (user: User, kind: Application['kind'], id: string) =>
  mine(user, kind).find((one) => one.id === String(id)) ?? refuse('申请不存在')

on(onSitaskingrecord, ({ data, user }) => {
  const { list, total } = page(mine(user, 'leave'), data)
  return { list: list.map(leaveFor), total }
})
on(leaveExceptionRecord, ({ data, user }) => {
  const { list, total } = page(mine(user, 'exception'), data)
  return { list: list.map(exceptionFor), total }
})
on(askingInfo, ({ data, user }) => leaveFor(oneOf(user, 'leave', data.id)))
on(leaveExceptionInfo, ({ data, user }) => exceptionFor(oneOf(user, 'exception', data.id)))

/** Only the maker approves applications; engineers can withdraw their own. */
const revoke =
  (kind: Application['kind']) =>
  ({ data, user }: Call<{ id: string; leaveState: string }>) => {
    // Both sides are compared as strings, so 1 and "1" both withdraw. Any other state is refused
    // before the application is even looked up.
    if (String(data.leaveState) !== String(REVOKED)) refuse('您没有审批权限')
    decide(oneOf(user, kind, data.id), REVOKED)
  }
on(onSitleaveapprovale, revoke('leave'))
on(leaveExceptionApprovale, revoke('exception'))
