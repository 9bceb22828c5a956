import { DAY } from '../../../src/lib/time'
import { ORDER, LISTED, type OrderState, type ListedState } from '../../../src/api/records/states'
import { TASK } from '../../../src/api/records/order'
import type { ListedOrder } from '../../../src/api/records/workOrder'
import { now } from '../../clock'
import { isLeaving } from '../money/amounts'
import { isAppointed, isOpen, projectOf, siteOf, type Order } from './model'

/** The codes of the states in the lists of service orders. They differ from the numbers in the detail. */
const QUERY_STATES: Record<OrderState, ListedState> = {
  [ORDER.unassigned]: LISTED.unassigned,
  [ORDER.offered]: LISTED.toSign,
  [ORDER.toDispatch]: LISTED.toDispatch,
  [ORDER.toVisit]: LISTED.toVisit,
  [ORDER.working]: LISTED.working,
  [ORDER.toFeedback]: LISTED.toFeedback,
  [ORDER.rectifying]: LISTED.rectifying,
  [ORDER.branchAccepts]: LISTED.toAccept,
  [ORDER.officeAccepts]: LISTED.toAccept,
  [ORDER.toSettle]: LISTED.toSettle,
  [ORDER.branchAudits]: LISTED.toSettle,
  [ORDER.officeAudits]: LISTED.toSettle,
  [ORDER.managerAudits]: LISTED.toSettle,
  [ORDER.toInvoice]: LISTED.toSettle,
  [ORDER.invoiceAudits]: LISTED.toSettle,
  [ORDER.toRebate]: LISTED.toSettle,
  [ORDER.toPay]: LISTED.toSettle,
  [ORDER.done]: LISTED.done,
  [ORDER.void]: LISTED.over,
}

/** The state in the row of an order. Support orders are only open or closed. */
export const rowState = (order: Order): ListedState =>
  order.taskType !== TASK.support
    ? QUERY_STATES[order.orderStatus]
    : isOpen(order)
      ? LISTED.open
      : LISTED.over

/** The number of days since the deadline of an open order. */
export const daysLate = (order: Order): number =>
  isOpen(order) && order.needCompletionTime ? (now() - order.needCompletionTime) / DAY : 0

/** The time at which the order last got this state. */
export const since = ({ road }: Order, state: OrderState): number | undefined =>
  road.findLast((one) => one.state === state)?.time

/**
 * The number of days after which an engineer who works alone can withdraw the income, counted from the submission of
 * the result.
 */
export const WITHDRAW_DAYS = 7
export const freeFrom = (order: Order): number =>
  (since(order, ORDER.branchAccepts) ?? now()) + WITHDRAW_DAYS * DAY

/** The state of the income from an accepted order, for an engineer who works alone. */
function earned(order: Order): 'locked' | 'available' | 'withdrawn' | undefined {
  if (order.orderStatus === ORDER.done || isLeaving(order.orderCode)) return 'withdrawn'
  if (order.orderStatus !== ORDER.toSettle) return undefined
  return now() < freeFrom(order) ? 'locked' : 'available'
}

/** Whether an order belongs to the list of a state (`orderQueryState`); some codes stand for several states. */
export function isListed(order: Order, queryState: number): boolean {
  const open = isOpen(order)
  switch (queryState) {
    case LISTED.open:
    case LISTED.ownOpen:
      return open
    case LISTED.over:
      return !open
    case LISTED.toAppoint:
      return open && !isAppointed(order)
    case LISTED.late:
      return daysLate(order) > 0
    case LISTED.earnedLocked:
      return earned(order) === 'locked'
    case LISTED.earned:
      return earned(order) === 'available'
    case LISTED.withdrawn:
      return earned(order) === 'withdrawn'
    case LISTED.exitCheck:
      return open && order.exitCheck
    default:
      return QUERY_STATES[order.orderStatus] === queryState
  }
}

function deliveries({ parcels }: Order): string {
  if (!parcels.length) return ''
  const here = parcels.filter(({ events }) => events[0]?.context.includes('签收')).length
  return here === parcels.length ? '全部到货' : here ? '部分到货' : '已发货'
}

type Tell = (order: Order) => Partial<ListedOrder> | undefined
const told: Tell[] = []
/** Adds a module's fields to the rows of all lists. */
export const rowFacts = (tell: Tell) => void told.push(tell)

/** The fields that the lists of service orders and of work orders share. */
export function commonFieldsOf(order: Order): ListedOrder {
  const site = siteOf(order)
  const plain: ListedOrder = {
    orderCode: order.orderCode,
    taskType: order.taskType,
    projectName: projectOf(order).projectName,
    dotName: site.networkName,
    networkName: site.networkName,
    areaName: site.area.join(''),
    address: site.address,
    confirmVisitTime: order.confirmVisitTime,
    payLockFlag: order.locked ? 1 : 0,
    chainParkFlag: '0',
    projectTags: order.tags.some((tag) => tag.itemName === '身份信息要求') ? ['身份要求'] : [],
    productLogisticsState: deliveries(order),
    urgencyLevel: order.urgent ? '紧急订单' : '普通订单',
    overFlag: daysLate(order) > 0,
    orderTaskNameList: order.taskSubcategory ? [order.taskSubcategory] : [],
  }
  return Object.assign(plain, ...told.map((tell) => tell(order)))
}

/** The texts in which a search for orders looks. */
export function wordsOf(order: Order): string[] {
  const { networkName, contact, contactTel, address } = siteOf(order)
  return [order.orderCode, projectOf(order).projectName, networkName, contact, contactTel, address]
}
