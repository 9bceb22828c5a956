import { UserRole } from '../../../src/lib/roles'
import { bySoonest, serviceTime } from '../../../src/api/records/cardTimes'
import { LISTED, ORDER, WORK } from '../../../src/api/records/states'
import type { ServiceOrderItem, ServiceOrderQuery } from '../../../src/api/records/serviceOrder'
import { TASK } from '../../../src/api/records/order'
import type { Role, User } from '../../who'
import { administers, isMember, workOrders } from '../workorders/model'
import { isAdministrator } from '../../who'
import { daysLate, isListed, commonFieldsOf, rowState, since, wordsOf } from './lists'
import { agreedWith, orders, stateName, type Order } from './model'

/**
 * Finds the service orders for a list: those of the provider for administrators, otherwise the user's own. The newest
 * come first, or with "asc" those with the earliest next time. All lists, the search and the counts of the workbench
 * use it.
 */
export function findServiceOrders(
  user: User,
  role: Role | undefined,
  asked: Partial<ServiceOrderQuery> = {},
): Order[] {
  const own = isAdministrator(user, role)
    ? undefined
    : new Set(
        workOrders
          .filter((work) => work.workStatus !== WORK.void && isMember(work, user.id))
          .map(({ orderCode }) => orderCode),
      )
  const states = (asked.orderQueryStateList ?? []).map(Number)
  // Engineers who work alone submit the result themselves, so for them that state belongs to "执行中".
  const isHis = ({ orderStatus }: Order, state: number) =>
    role?.roleDistribute === UserRole.WT_ARTISAN &&
    state === LISTED.working &&
    orderStatus === ORDER.toFeedback
  const types = (asked.taskTypeList ?? []).map(String)
  const businesses = (asked.firstBusCodeList ?? []).map(Number)
  const limitation = asked.orderLimitation === '' ? undefined : asked.orderLimitation
  const text = (asked.keyword ?? '').trim().toLowerCase()

  const found = orders.filter((order) => {
    if (own ? !own.has(order.orderCode) : !administers(order, user, role)) return false
    if (types.length && !types.includes(order.taskType)) return false
    if (businesses.length && !businesses.includes(order.businessCategoryCode)) return false
    if (limitation !== undefined) {
      const late = daysLate(order)
      if (late <= 0 || late > 5 !== (Number(limitation) === 1)) return false
    }
    if (text && !wordsOf(order).some((word) => word.toLowerCase().includes(text))) return false
    return !states.length || states.some((state) => isListed(order, state) || isHis(order, state))
  })
  const newest = (a: Order, b: Order) => sentOut(b) - sentOut(a)
  if (asked.sorter !== 'asc') return found.sort(newest)
  const times = new Map(found.map((order) => [order, serviceTime(timesOf(order))]))
  return found.sort((a, b) => bySoonest(times.get(a)!, times.get(b)!) || newest(a, b))
}

/** The fields from which the app computes the next relevant time. */
const timesOf = (order: Order) => ({
  businessCategoryCode: order.businessCategoryCode,
  orderQueryState: rowState(order),
  confirmVisitTime: order.confirmVisitTime,
  needVisitTime: order.needVisitTime,
  needCompletionTime: order.needCompletionTime,
  actualCompletionTime: completedAt(order),
})

const sentOut = (order: Order) => since(order, ORDER.offered) ?? order.createTime

/** The prices of an order, as far as the role may see them. */
export function pricesOf(order: Order, role?: Role) {
  // Regional administrators send engineers, but don't see amounts. The price mode isn't secret, since the tax depends
  // on it.
  if (role?.roleDistribute === UserRole.SERVICE_PROVIDER_REGION_ADMIN) return { priceMode: order.priceMode }
  const reported = [ORDER.branchAccepts, ORDER.officeAccepts].some((state) => state === order.orderStatus)
  const settled = !reported && !!since(order, ORDER.toSettle)
  // Engineers who work alone see what they get, not what the maker pays.
  const own = agreedWith(order)
  const amount = role?.roleDistribute === UserRole.WT_ARTISAN ? own : order.dispatchCost
  return {
    priceMode: order.priceMode,
    frameworkPriceStatus: reported ? 1 : settled ? 2 : 0,
    totalEstimatedPrice: amount,
    supplierPrice: amount,
    dispatchCost: amount,
    individualTotalPrice: own,
    individualChangeAmount: order.individualChange ?? 0,
  }
}

/**
 * The time at which the work was completed: as the provider has reported it, else when the last work order ended; null
 * until then.
 */
export const completedAt = (order: Order): number | null =>
  order.orderStatus === ORDER.working
    ? null
    : (order.reported?.completionTime ?? since(order, ORDER.toFeedback) ?? null)

/** A row in the lists of service orders, with prices, times and state. */
export function serviceOrderRowOf(order: Order, role?: Role): ServiceOrderItem {
  const name = stateName(order)
  const { taskSubcategory, taskName } = order
  return {
    ...commonFieldsOf(order),
    ...pricesOf(order, role),
    ...timesOf(order),
    // A project has only one total, for roles that see prices.
    ...(order.taskType === TASK.project && { amount: pricesOf(order, role).dispatchCost }),
    // For engineers who work alone, "待上门" is called "待执行".
    orderStatusName: role?.roleDistribute === UserRole.WT_ARTISAN && name === '待上门' ? '待执行' : name,
    networkNo: order.networkNo,
    orderTaskNameList: [
      order.taskType === TASK.support ? taskName : taskSubcategory || taskName,
      ...(order.exitCheck ? ['离场质检'] : []),
    ],
  }
}
