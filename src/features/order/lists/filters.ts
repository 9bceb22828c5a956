import { LISTED, DISPOSE } from '@/api/records/states'
import type { WorkOrderQuery } from '@/api/records/workOrder'
import { UserRole } from '@/session'
import type { Chosen, Filter } from '@/ui/filters'

const STATES = {
  待预约: DISPOSE.toAppoint,
  待处理: DISPOSE.open,
  待执行: DISPOSE.toStart,
  执行中: DISPOSE.working,
  完工质检: LISTED.exitCheck,
  已完成: DISPOSE.done,
} as const
const states = (...names: (keyof typeof STATES)[]) => names.map((name) => ({ name, value: STATES[name] }))

/** The states that a list's filter offers. Temporary engineers have only orders to execute. */
export function statesOf(list: 'tab' | 'page', roleKind: string, isTemporary: boolean) {
  if (list === 'tab')
    return isTemporary
      ? states('待执行')
      : states('待预约', '待处理', '待执行', '执行中', '完工质检', '已完成')
  return roleKind === UserRole.WT_ARTISAN
    ? states('待预约', '待执行', '执行中')
    : states('待预约', '待处理', '待执行', '执行中', '已完成')
}

export const filtersOf = (types: Filter['options'], state: Filter['options']): Filter[] => [
  { key: 'type', all: '所有类型', options: types },
  { key: 'state', all: '所有状态', options: state },
  {
    key: 'late',
    all: '所有时间',
    single: true,
    options: [
      { name: '延期少于5天', value: 0 },
      { name: '延期多于5天', value: 1 },
    ],
  },
]

/** What a list requests: a page of orders, with the chosen filters. */
export interface AskedOrders {
  chosen: Chosen
  sorter: 'asc' | 'desc'
  /** The number of the page, from 1. */
  current: number
  pageSize: number
}

/** The key under which the phone caches a list's first orders. */
export const listSeen = (address: string, chosen: Chosen, ascending = false): string =>
  `orders ${address} ${JSON.stringify([chosen, ascending])}`

/** The filters as the server expects them. */
export const queryOf = (
  { type = [], state = [], late = [] }: Chosen,
  sorter: 'asc' | 'desc',
  userId: string,
): Omit<WorkOrderQuery, 'current' | 'pageSize'> => ({
  bizRelationIdList: [],
  prescription: (late[0] as 0 | 1 | undefined) ?? '',
  firstBizIds: [20],
  sorter,
  disposeStateList: state.map(Number),
  taskTypeList: type.map(String),
  operatorId: userId,
  attendId: userId,
})
