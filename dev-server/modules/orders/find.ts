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
 * The service orders that a list asks for, newest first or, "asc", by what comes next: for administrators those of
 * their provider, for others those on which they work. All lists, the search and the counts of the workbench ask here.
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
  // Who works alone hands in his own result, which others call a step of its own.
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

/** What its card says of time follows from these. */
const timesOf = (order: Order) => ({
  businessCategoryCode: order.businessCategoryCode,
  orderQueryState: rowState(order),
  confirmVisitTime: order.confirmVisitTime,
  needVisitTime: order.needVisitTime,
  needCompletionTime: order.needCompletionTime,
  actualCompletionTime: completedAt(order),
})

const sentOut = (order: Order) => since(order, ORDER.offered) ?? order.createTime

/** What an order brings in, as far as the role is told. */
export function pricesOf(order: Order, role?: Role) {
  // How it is priced is no secret: the tax follows from it.
  // He sends engineers out, and isn't told of money.
  if (role?.roleDistribute === UserRole.SERVICE_PROVIDER_REGION_ADMIN) return { priceMode: order.priceMode }
  const reported = [ORDER.branchAccepts, ORDER.officeAccepts].some((state) => state === order.orderStatus)
  const settled = !reported && !!since(order, ORDER.toSettle)
  // Who works alone reads what he gets, not what he costs.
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

/** When everything was done, by the provider's word if he has reported it; nothing while it isn't. */
export const completedAt = (order: Order): number | null =>
  order.orderStatus === ORDER.working
    ? null
    : (order.reported?.completionTime ?? since(order, ORDER.toFeedback) ?? null)

/** A row of the lists of service orders: the fields of all lists, with prices, times and state. */
export function serviceOrderRowOf(order: Order, role?: Role): ServiceOrderItem {
  const name = stateName(order)
  const { taskSubcategory, taskName } = order
  return {
    ...commonFieldsOf(order),
    ...pricesOf(order, role),
    ...timesOf(order),
    // What a project brings stands in one figure, for who reads prices.
    ...(order.taskType === TASK.project && { amount: pricesOf(order, role).dispatchCost }),
    // Who works alone visits nobody else's customers: what others call a visit is his work.
    orderStatusName: role?.roleDistribute === UserRole.WT_ARTISAN && name === '待上门' ? '待执行' : name,
    networkNo: order.networkNo,
    orderTaskNameList: [
      order.taskType === TASK.support ? taskName : taskSubcategory || taskName,
      ...(order.exitCheck ? ['离场质检'] : []),
    ],
  }
}
