/*
 * Fills the cache with the service orders that the user is likely to open next. It first goes
 * through the lists and collects the leading orders of each, then gets the details, tasks and
 * steps of one order after another. The requests are awaited in turn, so they don't run side by
 * side.
 */
import { adminList } from '@/api/orders'
import { LISTED } from '@/api/records/states'
import { getOrderTaskList } from '@/api/sop'
import { listSeen, openedOrder, orderSeen } from '@/features/order'
import { fetchSteps } from '@/features/sop'
import { HOUR } from '@/lib/time'
import { session } from '@/session'
import { isFresh, keepCached, orCached } from '@/session/cache'
import { loadDetail } from './detail/loadDetail'
import { received } from './detail/record'
import { queryOf } from './lists/filters'

const BY_STATE = 'pages/page/suborder/serviceManagement/newServiceManagement'
/** The lists to which the workbench leads, and the one on the tab. */
const LISTS = [
  ...[LISTED.working, LISTED.toVisit].map((state) => ({
    address: BY_STATE,
    chosen: { state: [state], late: [] },
  })),
  { address: 'pages/page/suborder/serviceManagement/serviceManagement', chosen: {} },
]
const none = () => false

/**
 * Prefetches the lists, and the first orders of each, with their tasks and steps, unless they are there and nobody has
 * `changed` them.
 */
export async function fetchOrders(changed: ReadonlySet<unknown>): Promise<void> {
  // Remembered because the user can change while the requests are under way.
  const { id: userId } = session.user
  // Keyed by code, so an order that stands in several lists is fetched once. Three lists with up
  // to five orders each give at most 15.
  const orders = new Map<string, string>()
  for (const { address, chosen } of LISTS) {
    const asked = queryOf({ chosen, sorter: 'desc', current: 1, pageSize: 10 })
    const ask = () => adminList({ ...asked, bizRelationIdList: [], firstBusCodeList: [20] }, { quiet: true })
    const { data } = await orCached(listSeen(address, chosen), ask, none)
    for (const { orderCode, businessCategoryCode } of data.list.slice(0, 5))
      orders.set(orderCode, String(businessCategoryCode || '20'))
  }
  for (const [orderCode, category] of orders) {
    // Stops before the next order if somebody else is signed in by now.
    if (session.user.id !== userId) return
    const seen = (what: 'order' | 'tasks') => orderSeen(what, 'service', { id: '', orderCode })
    const whole = `ahead ${orderCode}`
    // The mark stands for the order with its tasks and steps together. It spares the order for
    // four hours, unless its code is in `changed`.
    if (isFresh(whole, 4 * HOUR) && !changed.has(orderCode)) continue
    const ask = async () => {
      const reply = await loadDetail(category, orderCode)
      // Brings the reply to the form of an opened order before it is cached; a failed reply
      // carries no data.
      return { ...reply, data: reply.ok ? openedOrder(received(reply.data)) : undefined }
    }
    await orCached(seen('order'), ask, none)
    const askTasks = () => getOrderTaskList({ orderCode, type: 0 }, { quiet: true })
    const { data } = await orCached(seen('tasks'), askTasks, none)
    await fetchSteps(orderCode, data?.itemList ?? [])
    // Set last, so an exception on the way leaves the order unmarked and the next run takes it up
    // again.
    keepCached(whole, true)
  }
}
