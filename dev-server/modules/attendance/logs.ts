import { WORK } from '../../../src/api/records/states'
import type { LogDetail, LogItem, NewLog } from '../../../src/api/records/log'
import { date } from '../../../src/lib/date'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection, newId } from '../../store'
import { employerOf, who, type User } from '../../who'
import { speedOf } from '../orders/work'
import { isMember, orderOf, type WorkOrder } from '../workorders/model'
import { visitsOf, type Visit } from './records'

/** The daily log of an engineer, as his phone has sent it. */
export interface WorkLog extends NewLog {
  id: string
  orderCode: string
  userId: string
  /** The provider for whom he worked then. */
  supplierId: string
  time: number
  workProgress: number
  /** The log is from the time when the answers were stored within the form. */
  old?: boolean
}

/** The names in a log's record that other pages read. */
export const LOG = {
  feedbackInfo: 'jsonList',
  feedbackInfoNew: 'jsonRecord',
  'templateInfo?': 'jsonList',
} as const

export const workLogs = collection<WorkLog>('workLogs')

/** For so long after a visit its log can still be handed in: a phone may be without a network over a week of holidays. */
const LOG_TIME = 14 * DAY

/** The user's last visit, if its log can still be written, whatever has happened to the order or its team since. */
export function visitToTell({ workOrderCode }: WorkOrder, userId: string): Visit | undefined {
  const last = visitsOf(workOrderCode, userId).at(-1)
  if (!last?.out) return last
  return now() - last.out.time < (last.logId ? DAY : LOG_TIME) ? last : undefined
}

/** Whether the user's last visit was ended for him, before he had handed in its log. */
export function owesLog(work: WorkOrder, userId: string): boolean {
  const visit = visitToTell(work, userId)
  return !!visit?.out && !visit.out.address && !visit.logId
}

/** The log of a visit that hasn't ended yet. */
export const logOf = (visit: Visit): string =>
  workLogs
    .filter(
      ({ workOrderCode, userId, time }) =>
        workOrderCode === visit.workOrderCode && userId === visit.userId && time >= visit.in.time,
    )
    .at(-1)?.id ?? ''

/** `progress`: the progress of the work in per cent, for orders whose steps don't tell it. */
export function writeLog(work: WorkOrder, user: User, given: NewLog, progress?: number): WorkLog {
  const visit = visitToTell(work, user.id)
  if (!visit && !isMember(work, user.id)) refuse('您不是该工单的执行人或协助人')
  if (!visit && work.workStatus !== WORK.open) refuse('工单已完成，不能再提交日志')
  if (given.isTriggerOnlineQuality && work.workStatus === WORK.open) work.qualityInspection = true
  const log = workLogs.add({
    ...given,
    id: newId(),
    orderCode: work.orderCode,
    userId: user.id,
    supplierId: employerOf(user),
    time: now(),
    workProgress: progress ?? Math.floor(speedOf(orderOf(work)) * 100),
  } as WorkLog)
  // The end of the work has signed the user out already. Otherwise he signs out himself, after this log.
  if (visit?.out && !visit.logId) visit.logId = log.id
  return log
}

export function logItem(log: WorkLog): LogItem {
  const writer = who(log.userId)
  return {
    id: log.id,
    createTime: date(log.time),
    createUser: writer?.domainAccount ?? '',
    createUserName: writer?.name ?? '',
    workProgress: log.workProgress,
    simplifyAddress: log.simplifyAddress,
  }
}

export const logDetail = (log: WorkLog): LogDetail => ({
  ...logItem(log),
  isHistory: log.old ? '1' : '2',
  feedbackInfo: log.feedbackInfo,
  feedbackInfoNew: log.feedbackInfoNew,
  templateInfo: log.templateInfo ?? '',
  workOrderCode: log.workOrderCode,
  orderCode: log.orderCode,
  detailAddress: log.detailAddress,
})
