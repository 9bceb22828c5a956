import { effectScope } from 'vue'
import { DISPOSE } from '@/api/records/states'
import type { WorkOrderItem } from '@/api/records/workOrder'
import { subTaskList } from '@/api/workorders'
import {
  fetchProblems,
  fetchSummary,
  fetchTasks,
  loadWatermark,
  listSeen,
  openOrder,
  workOrderQuery,
  type OpenOrder,
} from '@/features/order'
import { fetchLogForm, fetchLogs, fetchRepairs } from '@/features/site-logs'
import { fetchSteps } from '@/features/sop'
import { HOUR } from '@/lib/time'
import { lostCalls } from '@/platform/http'
import { session, tabBarList, UserRole } from '@/session'
import { isFresh, keepCached, orCached } from '@/session/cache'
import { loadBadge, BADGE_SEEN } from './badge'
import { loadTeam, teamSeen } from './team'

/**
 * The lists to which the workbench leads, and the one on the tab. `whole`: how many orders of it are prefetched
 * completely.
 */
const LISTS = [
  { address: 'pages/page/suborder/list/newIndex', state: [DISPOSE.working], whole: 8 },
  { address: 'pages/page/suborder/list/newIndex', state: [DISPOSE.toStart], whole: 8 },
  { address: 'pages/page/suborder/list/newIndex', state: [DISPOSE.toAppoint], whole: 2 },
  { address: 'pages/page/suborder/list/index', state: [], whole: 2 },
]
const lasts = 4 * HOUR
/** So many orders are fetched side by side: on a bad line most of the time goes by until an answer begins. */
const LANES = 3

/** The cache key that tells that all of an order is there. */
const wholeOrder = ({ id }: WorkOrderItem) => `ahead ${id}`

/**
 * Prefetches the first orders with contacts, tasks and steps, since the engineer may open them at a place without a
 * signal: those that aren't there yet, and those that others have `changed`.
 */
export async function fetchOrders(changed: ReadonlySet<unknown>): Promise<void> {
  const { id: userId } = session.user
  // Engineers who work alone have no tab for work orders, but open them from their service orders.
  const works =
    session.roleKind === UserRole.WT_ARTISAN || tabBarList.value.some(({ text }) => text === '工单')
  if (!session.loggedIn || !works) return
  const orders = new Map<string, WorkOrderItem>()
  for (const { address, state, whole } of LISTS) {
    const asked = { ...workOrderQuery({ state }, 'desc', userId), current: 1, pageSize: 10 }
    const { data } = await orCached(
      listSeen(address, { state }),
      () => subTaskList(asked, { quiet: true }),
      () => false,
    )
    for (const row of (data?.list ?? []).slice(0, whole)) orders.set(row.id, row)
  }
  // The badge, with which the engineer identifies himself at the door.
  await orCached(BADGE_SEEN, loadBadge, () => false).catch(() => {})
  await fetchRepairs().catch(() => {})
  const isNew = (row: WorkOrderItem) =>
    !isFresh(wholeOrder(row), lasts) ||
    [row.id, row.orderCode, row.workOrderCode].some((key) => changed.has(key))
  const missing = Array.from(orders.values()).filter(isNew)
  const fetchNext = async () => {
    for (let row = missing.shift(); row && session.user.id === userId; row = missing.shift()) {
      const before = lostCalls()
      await fetchOrder(row, userId)
      // Much of an order can do without, and comes with the next attempt.
      if (lostCalls() > before) throw new Error('The line broke')
      keepCached(wholeOrder(row), true)
    }
  }
  await Promise.all(Array.from({ length: LANES }, fetchNext))
}

/** Prefetches what the tasks of an order need, after the engineer has signed in: there may be no signal at the site. */
export async function fetchWork(order: OpenOrder): Promise<void> {
  await fetchSteps(order.orderCode, order.taskDetailedArray, order.workOrderCode)
  await fetchTasks(order)
  const { orderCode, workOrderCode } = order
  await orCached(
    teamSeen(workOrderCode),
    () => loadTeam({ orderCode, workOrderCode }),
    () => false,
  ).catch(() => {})
  await fetchSummary()
  await fetchProblems(order).catch(() => {})
  await fetchLogs({ orderCode, workOrderCode }).catch(() => {})
  const { projectCode = '', taskType = '' } = order.dataModel ?? {}
  await fetchLogForm({ orderCode, projectNo: projectCode, taskType }).catch(() => {})
}

async function fetchOrder(
  { id, orderCode, businessCategory }: WorkOrderItem,
  operatorId: string,
): Promise<void> {
  const scope = effectScope()
  const order = scope.run(() =>
    openOrder({ id, orderCode, operatorId, businessCategoryCode: String(businessCategory) }),
  )!
  try {
    await order.getdetailRequest()
    if (order.isSigned) await fetchWork(order)
    await loadWatermark(orderCode)
  } finally {
    scope.stop()
  }
}
