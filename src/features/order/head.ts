/** The texts at the top of an order's detail. */
import { LISTED, DISPOSE, type ListedState } from '@/api/records/states'
import type { ServiceOrderItem } from '@/api/records/serviceOrder'
import type { WorkOrderItem } from '@/api/records/workOrder'
import { overTimeFlag, overTimeTrans } from '@/lib/orders/deadline'
import { sayTime } from '@/lib/day'
import { taskTypeName } from './lists/rows'
import { siteName } from './record'
import type { ShownOrder } from './shown'

export interface Head {
  state: string
  /** "安装 · 摄像机安装调试" */
  kind: string
  project: string
  site: string
  /** "今天 09:00 上门，后天 18:00 前完成" */
  when: string
  /** "剩余2天" */
  left: string
  late: boolean
  address: string
  /** The address without province, city and district: what somebody looks for who is there. */
  street: string
  /** Somebody has signed in at the site. */
  begun: boolean
}

const joined = (parts: (string | undefined)[], by: string) => [...new Set(parts.filter(Boolean))].join(by)

interface Times {
  /** There is still something to do. */
  open: boolean
  visit: number | null | undefined
  due: number | null | undefined
}

function timesOf(
  state: string,
  { open, visit, due }: Times,
): Omit<Head, 'kind' | 'project' | 'site' | 'address' | 'street'> {
  const begun = state === '执行中'
  const visited = begun || state === '待反馈'
  const parts = [visited || !visit ? '' : `${sayTime(visit)} 上门`, due ? `${sayTime(due)} 前完成` : '']
  return {
    state,
    when: open ? joined(parts, '，') : '',
    left: (open && overTimeTrans(due)) || '',
    late: overTimeFlag(due) === false,
    begun,
  }
}

const placeOf = (area: string | null | undefined, address: string | null | undefined) => ({
  address: joined([area ?? '', address ?? ''], ''),
  street: (area && address?.startsWith(area) && address.slice(area.length)) || address || area || '',
})

/** The texts at the top of an order's detail. */
export function headOf(order: ShownOrder): Head {
  const record = order.dataModel!
  return {
    ...timesOf(order.stateName, { open: order.running, visit: record.confirmVisitTime, due: order.dueTime }),
    kind: joined([order.firstTaskName, record.taskSubcategory], ' · '),
    project: record.projectName,
    site: siteName(record),
    ...placeOf(record.areaStr, record.address),
  }
}

/** The order is over, or waits for the maker. */
const OVER: ListedState[] = [LISTED.over, LISTED.toAccept, LISTED.done, LISTED.toSettle]

/** The same from the row of a list, while the record is loading. */
export const sketchedHead = (row: WorkOrderItem): Head => ({
  ...timesOf(row.workOrderStateName, {
    open: row.disposeState !== DISPOSE.done,
    visit: row.confirmVisitTime,
    due: row.actualVisitTime,
  }),
  kind: joined([row.taskName, row.workDes], ' · '),
  project: row.projectName,
  site: row.networkName,
  ...placeOf(row.areaName, row.address),
})

export const sketchedServiceHead = (row: ServiceOrderItem): Head => ({
  ...timesOf(row.orderStatusName, {
    open: !OVER.includes(row.orderQueryState),
    visit: row.confirmVisitTime,
    due: row.needCompletionTime,
  }),
  kind: joined([taskTypeName(row.taskType), row.orderTaskNameList[0]], ' · '),
  project: row.projectName,
  site: row.networkName,
  ...placeOf(row.areaName, row.address),
})
