/** Applications of resident engineers: for leave, and for making up clock-ins. */
import type { ApplicationState, ClockTimes, Exception, Leave } from '@/api/records/resident'

const options = (...texts: string[]) => texts.map((label, at) => ({ label, value: at + 1 }))
export const LEAVES = options('事假', '病假', '陪产假', '调休假', '年假', '婚假', '育儿假', '丧假', '产假')
export const REASONS = options('忘打卡', '其他')

const STATES: Record<ApplicationState, string> = { 0: '待审批', 1: '已撤销', 2: '同意', 3: '不同意' }

/** Both kinds of application in the form in which lists and details show them. */
export interface Shown {
  id: string
  /** The kind of leave, or the reason for making up a clock-in. */
  kind: string
  times: ClockTimes[]
  reason: string
  state: ApplicationState
  /** The text of the state; undefined for a state that this version doesn't know. */
  told?: string
  createTime: string
  /** The decision, with its time. */
  end?: { title: string; time: string }
}

function courseOf(
  state: ApplicationState,
  { id, createTime, cancelTime, finishTime, rejectTime }: Leave | Exception,
) {
  const ends = [
    undefined,
    { title: '撤销时间', time: cancelTime ?? '' },
    { title: '审批通过时间', time: finishTime ?? '' },
    { title: '审批驳回时间', time: rejectTime ?? '' },
  ]
  return { id, createTime, state, told: STATES[state], end: ends[state] }
}

export const ofLeave = (one: Leave): Shown => ({
  ...courseOf(one.leaveState, one),
  kind: (LEAVES[one.leaveType - 1] ?? LEAVES[0]!).label,
  times: [{ startTime: one.leaveStartTime, endTime: one.leaveEndTime }],
  reason: one.leaveReason ?? '',
})
export const ofException = (one: Exception): Shown => ({
  ...courseOf(one.state, one),
  kind: REASONS[one.reasonType - 1]?.label ?? '',
  times: one.timeList,
  reason: one.reason ?? '',
})

export interface Times {
  start: string
  end: string
}
const isWhole = ({ start, end }: Times) => !!start && !!end

/** The rows to send, without the empty ones at the end; the first is always sent. */
export function givenRows(rows: Times[]): Times[] {
  const last = rows.findLastIndex(({ start, end }) => start || end)
  return rows.slice(0, Math.max(1, last + 1))
}

export interface LeaveForm extends Times {
  /** 0: not chosen yet. */
  type: number
  reason: string
}
export interface ExceptionForm {
  type: number
  rows: Times[]
  reason: string
}

/** What is missing in an application for leave, as a text for the user. */
export function lackOfLeave({ type, reason, ...times }: LeaveForm): string {
  if (!type) return '请选择请假类型'
  if (!isWhole(times)) return '请选择请假时间'
  return reason ? '' : '请输入请假原因'
}
export function lackOfException({ type, rows, reason }: ExceptionForm): string {
  const open = givenRows(rows).findIndex((row) => !isWhole(row))
  if (open >= 0) return `请完善第${open + 1}条的补卡时间`
  if (!type) return '请选择条的原因'
  return reason ? '' : '请输入具体原因'
}
