import { DISPOSE, LISTED } from './states'
import { isOfProject } from './order'
import type { ServiceOrderItem } from './serviceOrder'
import type { WorkOrderItem } from './workOrder'

/** The next important time of an order, as its card names it. The lists are sorted by it, too. */
export interface CardTime {
  label: string
  time: number | null
  /** Nothing is to be done any more. */
  over?: boolean
}

type WorkTimes = Pick<
  WorkOrderItem,
  'disposeState' | 'confirmVisitTime' | 'actualVisitTime' | 'actualCompleteTime'
>

/** The time on an engineer's card: the visit, the end of the work, or when it was done. */
export function workTime(row: WorkTimes): CardTime {
  if (row.disposeState === DISPOSE.toStart) return { label: '确认上门时间', time: row.confirmVisitTime }
  if (row.disposeState === DISPOSE.done)
    return { label: '实际完成时间', time: row.actualCompleteTime, over: true }
  return { label: '要求完成时间', time: row.actualVisitTime }
}

type ServiceTimes = Pick<
  ServiceOrderItem,
  | 'orderQueryState'
  | 'businessCategoryCode'
  | 'needVisitTime'
  | 'confirmVisitTime'
  | 'needCompletionTime'
  | 'actualCompletionTime'
>

/** The time on a provider's card. */
export function serviceTime(row: ServiceTimes): CardTime {
  const { needVisitTime, confirmVisitTime, needCompletionTime, actualCompletionTime } = row
  switch (row.orderQueryState) {
    case LISTED.toSign: {
      const time = (isOfProject(row.businessCategoryCode) && needVisitTime) || needCompletionTime
      return { label: '要求上门时间', time }
    }
    case LISTED.toDispatch:
    case LISTED.toVisit:
      return { label: '确认上门时间', time: confirmVisitTime }
    case LISTED.open:
    case LISTED.working:
    case LISTED.toFeedback:
      return { label: '要求完成时间', time: needCompletionTime }
    default:
      return { label: '实际完成时间', time: actualCompletionTime, over: true }
  }
}

/** The sort order of the lists: the earliest time first, then orders without one, and finished ones last. */
export const bySoonest = (one: CardTime, other: CardTime): number =>
  Number(!!one.over) - Number(!!other.over) || (one.time ?? 1e15) - (other.time ?? 1e15)
