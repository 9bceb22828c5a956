import { effectScope } from 'vue'
import { DISPOSE } from '@/api/records/states'
import type { WorkOrderItem } from '@/api/records/workOrder'
import { subTaskList } from '@/api/workorders'
import {
  fetchSummary,
  fetchTasks,
  learnWater,
  listSeen,
  openOrder,
  orderSeen,
  workOrderQuery,
  type OpenOrder,
} from '@/features/order'
import { fetchLogForm } from '@/features/site-logs'
import { fetchSteps } from '@/features/sop'
import { HOUR } from '@/lib/time'
import { session, tabBarList, UserRole } from '@/session'
import { isFresh, orLastSeen } from '@/session/lastSeen'
import { askBadge, BADGE_SEEN } from './badge'
import { askTeam, teamSeen } from './team'

/** The lists that the workbench leads to, and the tab, each with how many of its orders are fetched whole. */
const LISTS = [
  { address: 'pages/page/suborder/list/newIndex', state: [DISPOSE.working], whole: 8 },
  { address: 'pages/page/suborder/list/newIndex', state: [DISPOSE.toStart], whole: 8 },
  { address: 'pages/page/suborder/list/newIndex', state: [DISPOSE.toAppoint], whole: 2 },
  { address: 'pages/page/suborder/list/index', state: [], whole: 2 },
]
const lasts = 4 * HOUR

/**
 * Fetches the first orders with contact, tasks and steps, before their engineer has opened one: his next look at them
 * may be on a roof without a signal. It is done in a row, so that it never holds up what he does.
 */
export async function fetchOrders(): Promise<void> {
  const { id: userId } = session.user
  // Who works alone has his work orders below his service orders.
  const works =
    session.roleKind === UserRole.WT_ARTISAN || tabBarList.value.some(({ text }) => text === '工单')
  if (!session.loggedIn || !works) return
  const orders = new Map<string, WorkOrderItem>()
  for (const { address, state, whole } of LISTS) {
    const asked = { ...workOrderQuery({ state }, 'desc', userId), current: 1, pageSize: 10 }
    const { data } = await orLastSeen(
      listSeen(address, { state }),
      () => subTaskList(asked, { quiet: true }),
      () => false,
    )
    for (const row of (data?.list ?? []).slice(0, whole)) orders.set(row.id, row)
  }
  // Who opens the door to him wants to see his face.
  await orLastSeen(BADGE_SEEN, askBadge, () => false).catch(() => {})
  for (const row of orders.values()) {
    if (session.user.id !== userId) return
    if (!isFresh(orderSeen('tasks', 'work', row), lasts)) await fetchOrder(row, userId)
  }
}

/** Who has signed in may next stand where no signal is: all that his tasks need. */
export async function fetchWork(order: OpenOrder): Promise<void> {
  await fetchSteps(order.orderCode, order.taskDetailedArray, order.workOrderCode)
  await fetchTasks(order)
  const { orderCode, workOrderCode } = order
  await orLastSeen(
    teamSeen(workOrderCode),
    () => askTeam({ orderCode, workOrderCode }),
    () => false,
  ).catch(() => {})
  await fetchSummary()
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
    await learnWater(orderCode)
  } finally {
    scope.stop()
  }
}
