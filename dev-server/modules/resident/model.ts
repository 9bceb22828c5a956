import { DAY, isAnotherWorkday } from '../../../src/lib/time'
import { date } from '../../../src/lib/date'
import { isAtSite } from '../../../src/lib/distance'
import {
  CLOCK,
  CLOCKED,
  type ApplicationState,
  type AttendanceDay,
  type Clock,
  type ClockState,
  type ClockTimes,
  type LogPicture,
  type TaskCode,
} from '../../../src/api/records/resident'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'

/** The site of a resident engineer, with his working hours. */
export interface Resident {
  userId: string
  siteName: string
  lat?: number
  lng?: number
  /** "09:00" */
  start: string
  end: string
  /** His first day at the site. */
  since: string
}
export const residents = collection<Resident>('residents', 'userId')
export const residentOf = ({ id }: Pick<User, 'id'>) =>
  residents.get(id) ?? refuse('没有您的驻场信息，请联系项目经理')

// ---- Clock-ins ----

export interface Clocked {
  /** The id contains the person, the day, and whether it is a clock-in or clock-out. */
  id: string
  userId: string
  day: string
  state: ClockState
  time: number
  position: string
  /** Whether he was at the site, by the phone's position. */
  normal: boolean
}
export const clocks = collection<Clocked>('residentClocks')

export const today = () => date(now(), 'yyyy-MM-dd')
const idOf = (userId: string, day: string, state: ClockState) => `${userId} ${day} ${state}`
export const clockOf = (userId: string, day: string, state: ClockState) =>
  clocks.get(idOf(userId, day, state))

/** The day to which a clock-in or clock-out belongs now: yesterday for somebody who has worked past midnight. */
export function workdayOf(userId: string): string {
  const yesterday = date(+dateOf(today()) - DAY, 'yyyy-MM-dd')
  const came = clockOf(userId, yesterday, CLOCK.in)
  if (!came || isAnotherWorkday(came.time, now())) return today()
  const left = clockOf(userId, yesterday, CLOCK.out)
  return left && dayOf(left.time) === yesterday ? today() : yesterday
}

/** Stores a clock-in or clock-out. The first one of a day counts, unless the engineer updates it himself. */
export function clock(
  user: Pick<User, 'id'>,
  { state, update, clockPosition, clockX, clockY }: Omit<Clock, 'domainName' | 'notesName' | 'workTime'>,
): void {
  const { lat, lng } = residentOf(user)
  const day = workdayOf(user.id)
  const there = clockOf(user.id, day, state)
  const name = state === CLOCK.in ? '签到' : '签退'
  if (there && !update) refuse(`今天已${name}，如需修改请使用“更新${name}”`)
  if (!there && update) refuse(`今天还没有${name}`)
  if (state === CLOCK.in && clockOf(user.id, day, CLOCK.out)) refuse('今天已签退，不能再更新签到')
  const located = clockX !== undefined && clockY !== undefined
  const known = lat !== undefined && lng !== undefined
  clocks.add({
    id: idOf(user.id, day, state),
    userId: user.id,
    day,
    state,
    time: now(),
    position: clockPosition,
    normal:
      located &&
      (!known || isAtSite({ latitude: lat, longitude: lng }, { latitude: clockY, longitude: clockX })),
  })
}

// ---- Applications ----

export const PENDING = 0
export const REVOKED = 1
export const APPROVED = 2
export const REFUSED = 3

export interface Application {
  id: string
  userId: string
  kind: 'leave' | 'exception'
  /** The kind of leave, or the reason. */
  type: number
  reason: string
  times: ClockTimes[]
  state: ApplicationState
  time: number
  /** The time of the decision or withdrawal. */
  ended?: number
}
export const applications = collection<Application>('residentApplications')

/** The time without seconds: "2027-06-05 09:00". */
const minute = (time: string) => time.slice(0, 16)

export function apply(
  user: Pick<User, 'id'>,
  given: Pick<Application, 'kind' | 'type' | 'reason' | 'times'>,
) {
  const { times } = given
  residentOf(user)
  if (times.some(({ startTime, endTime }) => minute(endTime) <= minute(startTime)))
    refuse('结束时间必须晚于开始时间')
  const mine = applications.filter((one) => one.userId === user.id && [PENDING, APPROVED].includes(one.state))
  const taken = mine
    .flatMap((one) => one.times)
    .find((one) =>
      times.some(
        ({ startTime, endTime }) =>
          minute(startTime) < minute(one.endTime) && minute(one.startTime) < minute(endTime),
      ),
    )
  if (taken) refuse(`与已有申请的时间重叠：${minute(taken.startTime)} 至 ${minute(taken.endTime)}`)
  return applications.add({ ...given, userId: user.id, state: PENDING, time: now() } as Application)
}

export function decide(application: Application, state: ApplicationState): void {
  if (application.state !== PENDING)
    refuse(application.state === REVOKED ? '申请已撤销' : '申请已审批，不能再撤销')
  Object.assign(application, { state, ended: now() })
}

// ---- Attendance, computed from all of that ----

const dateOf = (day: string) => new Date(`${day}T12:00:00`)

/** "1" for weekends, "0" for the one Saturday of each month that is a workday, otherwise empty. */
function vacationOf(day: string): '0' | '1' | '' {
  const moment = dateOf(day)
  const weekday = moment.getDay()
  if (weekday === 6 && Math.ceil(moment.getDate() / 7) === 2) return '0'
  return weekday === 0 || weekday === 6 ? '1' : ''
}

const daysOf = (month: string): string[] => {
  const [year, number] = month.split('-').map(Number) as [number, number]
  const count = new Date(year, number, 0).getDate()
  return Array.from({ length: count }, (_, at) => `${month}-${String(at + 1).padStart(2, '0')}`)
}

/** The last workdays before a day, the newest first. */
export function workdaysBefore(day: string, count: number): string[] {
  const found: string[] = []
  for (let time = +dateOf(day) - DAY; found.length < count; time -= DAY) {
    const one = date(time, 'yyyy-MM-dd')
    if (vacationOf(one) !== '1') found.push(one)
  }
  return found
}

type Approved = Pick<Application, 'kind' | 'times'>[]
const approvedOf = (userId: string): Approved =>
  applications.filter((one) => one.userId === userId && one.state === APPROVED)

/** The approved leave of today, unless it is over. */
export function leaveToday(userId: string): ClockTimes | undefined {
  const time = date(now(), 'yyyy-MM-dd hh:mm')
  return approvedOf(userId)
    .filter(({ kind }) => kind === 'leave')
    .flatMap(({ times }) => times)
    .find(({ startTime, endTime }) => startTime.slice(0, 10) <= today() && time < minute(endTime))
}

function typeOf(resident: Resident, day: string, state: ClockState, approved: Approved): number | null {
  const comes = state === CLOCK.in
  const due = `${day} ${comes ? resident.start : resident.end}`
  const [start, end] = [resident.start, resident.end].map((time) => +new Date(`${day}T${time}`))
  const middle = date((start! + end!) / 2, 'yyyy-MM-dd hh:mm')
  const covers = {
    leave: ({ startTime, endTime }: ClockTimes) => minute(startTime) <= due && due <= minute(endTime),
    // The engineer writes when he really came or left, which may be before or after the due time.
    exception: ({ startTime, endTime }: ClockTimes) =>
      startTime.startsWith(day) && (comes ? minute(startTime) < middle : minute(endTime) > middle),
  }
  const isCovered = (by: Application['kind']) =>
    approved.some(({ kind, times }) => kind === by && times.some(covers[by]))
  const works = vacationOf(day) !== '1'
  if (works && isCovered('leave')) return CLOCKED.leave
  if (isCovered('exception')) return CLOCKED.madeUp
  if (clockOf(resident.userId, day, state)) return CLOCKED.clocked
  return works && day >= resident.since && day < workdayOf(resident.userId) ? CLOCKED.missing : null
}

/** The attendance of a month ("2027-06"), day by day. */
export function attendanceOf(resident: Resident, month: string): AttendanceDay[] {
  const approved = approvedOf(resident.userId)
  return daysOf(month).map((day) => {
    const [came, left] = [CLOCK.in, CLOCK.out].map((state) => clockOf(resident.userId, day, state))
    return {
      date: day,
      startType: typeOf(resident, day, CLOCK.in, approved),
      endType: typeOf(resident, day, CLOCK.out, approved),
      vacationType: vacationOf(day),
      startWorkTime: came?.time ?? null,
      endWorkTime: left?.time ?? null,
      startClockPosition: came?.position ?? null,
      endClockPosition: left?.position ?? null,
    }
  })
}

// ---- Tasks, problems and logs ----

export interface Task {
  taskNo: string
  userId: string
  state: TaskCode
  urgency: string
  expected: string
  content: string
  time: number
  /** The codes of the attached files. */
  files: string[]
  result?: string
  feedbackFile?: string
  done?: number
}
export const tasks = collection<Task>('residentTasks', 'taskNo')
export const tasksOf = (userId: string, state?: string) =>
  tasks.filter((one) => one.userId === userId && (!state || one.state === state))

export const PROBLEM = { sent: '01', inProcess: '02', answered: '03', closed: '04' } as const
export const PROBLEM_TEXTS = { '01': '待签收', '02': '处理中', '03': '待确认', '04': '已关闭' } as const

export interface Problem {
  problemNo: string
  userId: string
  state: keyof typeof PROBLEM_TEXTS
  description: string
  /** "01" software, "02" hardware. */
  productType: string
  productModel: string
  productId: string
  pictures: string[]
  time: number
  /** The maker's answer. */
  result: string
  /** How the engineer has solved it. */
  solution?: string
  updated?: number
}
export const problems = collection<Problem>('residentProblems', 'problemNo')

export interface Log {
  id: string
  userId: string
  time: number
  content: string
  pictures: Omit<LogPicture, 'url'>[]
}
export const logs = collection<Log>('residentLogs')
export const dayOf = (time: number) => date(time, 'yyyy-MM-dd')
export const monthOf = (time: number) => date(time, 'yyyy-MM')
