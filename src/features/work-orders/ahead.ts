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
  orderSeen,
  workOrderQuery,
  type OpenOrder,
} from '@/features/order'
import { fetchLogForm, fetchLogs, fetchRepairs } from '@/features/site-logs'
import { fetchSteps } from '@/features/sop'
import { HOUR } from '@/lib/time'
import { session, tabBarList, UserRole } from '@/session'
import { isFresh, orCached } from '@/session/cache'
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

/**
 * Prefetches the first orders with contacts, tasks and steps, since the engineer may open them at a place without a
 * signal. The requests run one after the other, so that they don't slow down the app.
 */
export async function fetchOrders(): Promise<void> {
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
  for (const row of orders.values()) {
    if (session.user.id !== userId) return
    if (!isFresh(orderSeen('tasks', 'work', row), lasts)) await fetchOrder(row, userId)
  }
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
