import type { ServiceOrderDetail } from '@/api/records/serviceOrder'

/** Parses "2024-05-06 14:30:00" into milliseconds; null for an empty text. */
export function readTime(text: string | null | undefined): number | null {
  const time = text ? +new Date(text.replaceAll('-', '/')) : NaN
  return Number.isNaN(time) ? null : time
}

/** Converts the server's record of a service order to the field names that all order pages share. */
export function received(record: ServiceOrderDetail, showExit = '') {
  const { needVisitTime, confirmVisitTime, actualVisitTime, needCompletionTime } = record
  return {
    ...record,
    orderTasks: record.orderTaskList ?? [],
    networkName: record.dotName,
    secondBizName: record.biz,
    appointment: !!Number(record.appointment),
    exitQualityInspectionFlag:
      record.exitQualityInspectionFlag ?? (showExit === '离场质检' ? (1 as const) : (0 as const)),
    needVisitTime: readTime(needVisitTime),
    confirmVisitTime: readTime(confirmVisitTime),
    actualVisitTime: readTime(actualVisitTime),
    needCompletionTime: readTime(needCompletionTime),
    actualCompletionTime: readTime(record.actualCompletionTime),
    firstSignInTime: readTime(record.firstSignInTime),
  }
}

export type ServiceOrder = ReturnType<typeof received>
