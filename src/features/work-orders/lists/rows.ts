import type { WorkOrderItem } from '@/api/records/workOrder'
import { dateFormat } from '@/lib/date'

const KINDS: Record<string, string> = {
  2100: '勘测',
  2200: '安装',
  2300: '维护',
  2400: '整改',
  2500: '支持',
  2700: '项目',
}
export const taskTypeName = (taskType: unknown): string => KINDS[String(taskType)] ?? ''

/** What the engineer calls the order. */
export function nameOf(row: WorkOrderItem): string {
  if (String(row.taskType) === '2700') return row.networkName
  if (Number(row.businessCategory) === 30) return row.taskName || row.workOrderCode
  return row.projectName || row.workDes || row.workOrderCode
}

/** The time that counts next: the visit, the end of the work, or when it was done. */
export function timeOf({
  disposeState,
  confirmVisitTime,
  actualVisitTime,
  actualCompleteTime,
}: WorkOrderItem) {
  const [label, time] =
    disposeState === 2
      ? ['确认上门时间', confirmVisitTime]
      : disposeState === 3
        ? ['要求完成时间', actualVisitTime]
        : ['实际完成时间', actualCompleteTime]
  return { label, time: time ? dateFormat(time, 'MM/dd hh:mm') : '暂无' }
}

export const addressOf = ({ areaName, address }: WorkOrderItem) => (areaName ?? '') + (address ?? '')

/** A site that must not be entered yet. */
export const isLocked = ({ payLockFlag, chainParkFlag }: WorkOrderItem) =>
  Number(payLockFlag) === 1 && chainParkFlag !== '1'
