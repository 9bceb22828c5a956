import { TASK } from '../../../src/api/records/order'
import type { ListedOrder } from '../../../src/api/records/workOrder'
import { now } from '../../clock'
import { isAppointed, isOpen, projectOf, siteOf, STATE, type Order, type State } from './model'

/** The codes by which the service-order lists know the states; never the detail's numbers. */
const QUERY_STATES: Record<State, number> = {
  [STATE.unassigned]: 0,
  [STATE.offered]: 30,
  [STATE.toDispatch]: 40,
  [STATE.toVisit]: 70,
  [STATE.working]: 50,
  [STATE.toFeedback]: 60,
  [STATE.rectifying]: 80,
  [STATE.branchAccepts]: 90,
  [STATE.officeAccepts]: 90,
  [STATE.toSettle]: 130,
  [STATE.branchAudits]: 130,
  [STATE.officeAudits]: 130,
  [STATE.managerAudits]: 130,
  [STATE.toInvoice]: 130,
  [STATE.invoiceAudits]: 130,
  [STATE.toPay]: 130,
  [STATE.done]: 100,
  [STATE.void]: 20,
}

/** The state that an order's row carries. Support orders only tell whether they are open. */
export const rowState = (order: Order): number =>
  order.taskType !== TASK.support ? QUERY_STATES[order.orderStatus] : isOpen(order) ? 10 : 20

const DAY = 86_400_000

/** How many days an open order is past its time. */
export const daysLate = (order: Order): number =>
  isOpen(order) && order.needCompletionTime ? (now() - order.needCompletionTime) / DAY : 0

/** What an individual engineer has earned can be withdrawn so many days after its acceptance. */
const WITHDRAW_DAYS = 7

/** When the order came into a state, the last time that it did. */
export const since = ({ road }: Order, state: State): number | undefined =>
  road.findLast((one) => one.state === state)?.time

function earned(order: Order): 'locked' | 'available' | undefined {
  if (order.orderStatus !== STATE.toSettle) return undefined
  return now() - since(order, STATE.toSettle)! < WITHDRAW_DAYS * DAY ? 'locked' : 'available'
}

/** Whether an order belongs into the list of a state (`orderQueryState`); some codes stand for several states. */
export function isListed(order: Order, queryState: number): boolean {
  const open = isOpen(order)
  switch (queryState) {
    case 10:
    case 110:
      return open
    case 20:
      return !open
    case 120:
      return open && !isAppointed(order)
    case 150:
      return daysLate(order) > 0
    case 300:
      return earned(order) === 'locked'
    case 310:
      return earned(order) === 'available'
    case 320:
      return order.orderStatus === STATE.done
    case 330:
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

/** What every list says of an order. */
export function listed(order: Order): ListedOrder {
  const site = siteOf(order)
  return {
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
}

/** The words by which a search finds an order. */
export function wordsOf(order: Order): string[] {
  const { networkName, contact, contactTel, address } = siteOf(order)
  return [order.orderCode, projectOf(order).projectName, networkName, contact, contactTel, address]
}
