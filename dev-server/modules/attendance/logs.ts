import { WORK } from '../../../src/api/records/states'
import type { LogDetail, LogItem, NewLog } from '../../../src/api/records/log'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import type { KindsOf } from '../../kinds'
import { refuse } from '../../on'
import { collection, newId } from '../../store'
import { who, type User } from '../../who'
import { speedOf } from '../orders/work'
import { isMember, orderOf, type WorkOrder } from '../workorders/model'

/** The day's log of an engineer, kept as he sent it. */
export interface WorkLog extends NewLog {
  id: string
  orderCode: string
  userId: string
  time: number
  workProgress: number
  /** Written before answers were kept apart from their form. */
  old?: boolean
}

export const LOG = {
  workOrderCode: 'text',
  feedbackInfo: 'json',
  feedbackInfoNew: 'json',
  'templateInfo?': 'json',
  'detailAddress?': 'text',
  'simplifyAddress?': 'text',
  'workLogStatus?': 'text',
  'isTriggerOnlineQuality?': 'flag',
} as const satisfies KindsOf<NewLog>

export const workLogs = collection<WorkLog>('workLogs')

/** `progress`: how far the work is, in per cent, where the order's own steps don't tell. */
export function writeLog(work: WorkOrder, user: User, given: NewLog, progress?: number): WorkLog {
  if (!isMember(work, user.id)) refuse('您不是该工单的执行人或协助人')
  if (work.workStatus !== WORK.open) refuse('工单已完成，不能再提交日志')
  if (given.isTriggerOnlineQuality) work.qualityInspection = true
  return workLogs.add({
    ...given,
    id: newId(),
    orderCode: work.orderCode,
    userId: user.id,
    time: now(),
    workProgress: progress ?? Math.floor(speedOf(orderOf(work)) * 100),
  } as WorkLog)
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
