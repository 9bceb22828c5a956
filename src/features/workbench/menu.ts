import { LISTED, DISPOSE } from '@/api/records/states'
import type { TodoCounts } from '@/api/records/workbench'
import { open } from '@/platform/pages'
import { UserRole } from '@/session'

/** The entries for the states of orders. Each shows the number of orders in its state, and opens their list. */
export type EntryName = keyof typeof ENTRIES

const { SERVICE_PROVIDER_ADMIN, SERVICE_ENGINEER, SERVICE_PROVIDER_REGION_ADMIN, WT_ARTISAN } = UserRole
/** Engineers have work orders; all others see the provider's service orders. */
const works = (kind: string) => kind === SERVICE_ENGINEER || kind === WT_ARTISAN

const workOrders = (disposeState: number) => () =>
  void open('pages/page/suborder/list/newIndex', { disposeState })
const serviceOrders = (orderQueryState: number, orderLimitation?: number) => () =>
  void open('pages/page/suborder/serviceManagement/newServiceManagement', {
    orderQueryState,
    orderLimitation,
  })

const ENTRIES = {
  待签收: { icon: 'inbox', count: 'signCount', open: serviceOrders(LISTED.toSign) },
  待预约: {
    icon: 'appoint',
    count: 'waitAppointment',
    open: (kind: string) => (works(kind) ? workOrders(DISPOSE.toAppoint) : serviceOrders(LISTED.toAppoint))(),
  },
  待派工: { icon: 'assign', count: 'dispatchCount', open: serviceOrders(LISTED.toDispatch) },
  待上门: { icon: 'visit', count: 'waitDropInCount', open: workOrders(DISPOSE.toStart) },
  待执行: { icon: 'waiting', count: 'waitExecuteCount', open: workOrders(DISPOSE.toStart) },
  执行中: {
    icon: 'working',
    count: 'executeCount',
    // Engineers who work alone also submit the result, which is part of the service order.
    open: (kind: string) =>
      (kind === WT_ARTISAN ? serviceOrders(LISTED.working) : workOrders(DISPOSE.working))(),
  },
  待反馈: { icon: 'feedback', count: 'feedbackCount', open: serviceOrders(LISTED.toFeedback) },
  待验收: { icon: 'accept', count: 'waitToAcceptCount', open: serviceOrders(LISTED.toAccept) },
  已完成: { icon: 'finished', count: 'finishedCount', open: serviceOrders(LISTED.done) },
  已超期: {
    icon: 'late',
    count: 'alreadyTimeoutCount',
    open: (kind: string) => serviceOrders(kind === WT_ARTISAN ? LISTED.ownOpen : LISTED.open, 1)(),
  },
  待开票: { icon: 'invoice', count: 'invoiceCount', open: () => void open('pages/page/bill/index') },
  待签章: { icon: 'seal', count: 'contractCount', open: () => void open('pages/page/seal/list') },
  项目变更: {
    icon: 'change',
    count: 'projectChangeCount',
    open: () => void open('pages/page/workspace/engineer/prochange'),
  },
  项目维护: {
    icon: 'repair',
    count: undefined,
    open: () => void open('pages/page/suborder/serviceManagement/preserve'),
  },
  项目管理: {
    icon: 'project',
    count: 'parkCount',
    open: () => void open('pages/page/suborder/projectManage/index', { disposeState: 3 }),
  },
} as const

const MENUS: Record<string, EntryName[]> = {
  [SERVICE_PROVIDER_ADMIN]: [
    '待签收',
    '待预约',
    '待派工',
    '待反馈',
    '已超期',
    '待开票',
    '待签章',
    '项目变更',
  ],
  [SERVICE_ENGINEER]: ['待预约', '待执行', '执行中', '项目管理'],
  [SERVICE_PROVIDER_REGION_ADMIN]: ['待签收', '待预约', '待派工', '待反馈', '已超期'],
  [WT_ARTISAN]: ['待签收', '待预约', '待上门', '执行中', '待验收', '已完成', '已超期'],
}

/** The entries for a kind of role. An administrator whose projects need maintenance has one more. */
export const menuOf = (kind: string, maintains = false): EntryName[] => [
  ...(MENUS[kind] ?? []),
  ...(kind === SERVICE_PROVIDER_ADMIN && maintains ? (['项目维护'] as const) : []),
]

export const iconOfEntry = (name: EntryName) => ENTRIES[name].icon

/**
 * Orders that are only a little late are counted in their states, so this entry counts those that are more than five
 * days overdue.
 */
export const labelOfEntry = (name: EntryName): string => (name === '已超期' ? '超期5天+' : name)

export function countOfEntry(name: EntryName, counts: Partial<TodoCounts> = {}): number {
  const { count } = ENTRIES[name]
  const bills = name === '待开票' ? (counts.projectInvoiceCount ?? 0) : 0
  return bills + (count ? (counts[count] ?? 0) : 0)
}

export const clickRoute = (name: EntryName, kind: string): void => ENTRIES[name].open(kind)
