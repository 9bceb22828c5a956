import { TASK } from '../../../src/api/records/order'
import { now } from '../../clock'
import { isAppointed, isOpen, STATE, type Order, type State } from './model'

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
    case 330:
      return open && order.exitCheck
    default:
      return QUERY_STATES[order.orderStatus] === queryState
  }
}
