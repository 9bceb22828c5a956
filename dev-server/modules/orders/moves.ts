import { TASK } from '../../../src/api/records/order'
import { ORDER, type OrderState } from '../../../src/api/records/states'
import { now } from '../../clock'
import { refuse } from '../../on'
import type { WorkOrder } from '../workorders/model'
import { stateName, type Order } from './model'

type Leads = Partial<Record<OrderState, OrderState>>

/** Leaves an order, or a project, where it is. */
const STAYS: Leads = Object.fromEntries(Object.values(ORDER).map((state) => [state, state]))

/** What happens to orders and projects alike, and changes no state. Who is told, `announced.ts` says. */
const EVENTS = {
  /** The visit is agreed with the customer, or another day for it. */
  appoint: STAYS,
  /** The customer told who called him that he doesn't want it any more. */
  visitFails: STAYS,
  /** "勿进场，等通知", and its end. */
  lock: STAYS,
  unlock: STAYS,
  customerCancels: STAYS,
  customerAgrees: STAYS,
  /** The maker has answered a problem with its schedule. */
  requestDecided: STAYS,
  /** Somebody new to the project comes: the order has to be accepted online; and it was. */
  mustAcceptOnline: STAYS,
  acceptOnline: STAYS,
  checkPassed: STAYS,
  checkFailed: STAYS,
  /** A work order is done, whether others are still open or not. */
  workEnds: STAYS,
} satisfies Record<string, Leads>

/**
 * Everything that happens to a service order: from which states it can, and where it leads. Nothing else
 * changes `orderStatus`.
 */
const MOVES = {
  /** A provider gets it: from the maker, or by taking it from the pool. */
  assign: { [ORDER.unassigned]: ORDER.offered },
  /** "拒单" */
  reject: { [ORDER.offered]: ORDER.unassigned },
  /** "签收" */
  signin: { [ORDER.offered]: ORDER.toDispatch },
  /** "派工": an engineer gets a work order; one more engineer joins an order that is being worked already. */
  dispatch: {
    [ORDER.toDispatch]: ORDER.toVisit,
    [ORDER.toVisit]: ORDER.toVisit,
    [ORDER.working]: ORDER.working,
    [ORDER.toFeedback]: ORDER.working,
  },
  /** The last work order was withdrawn. */
  recall: { [ORDER.toVisit]: ORDER.toDispatch, [ORDER.working]: ORDER.toDispatch },
  /** Somebody signs in at the site. */
  arrive: { [ORDER.toVisit]: ORDER.working, [ORDER.working]: ORDER.working },
  /** All engineers are done. */
  finish: { [ORDER.working]: ORDER.toFeedback, [ORDER.rectifying]: ORDER.toFeedback },
  /** They are done, but what was found wrong is still being put right by an order of its own. */
  rectify: {
    [ORDER.working]: ORDER.rectifying,
    [ORDER.toFeedback]: ORDER.rectifying,
    [ORDER.branchAccepts]: ORDER.rectifying,
    [ORDER.officeAccepts]: ORDER.rectifying,
  },
  /** "驳回": the provider gives a finished work order back to its engineer. */
  dismiss: { [ORDER.toFeedback]: ORDER.working, [ORDER.working]: ORDER.working },
  /** "反馈提交": the provider reports the order done. */
  feedback: { [ORDER.toFeedback]: ORDER.branchAccepts },
  branchAccept: { [ORDER.branchAccepts]: ORDER.officeAccepts },
  officeAccept: { [ORDER.officeAccepts]: ORDER.toSettle },
  /** The maker wants something mended before he accepts. */
  returnAcceptance: { [ORDER.branchAccepts]: ORDER.toFeedback, [ORDER.officeAccepts]: ORDER.toFeedback },
  /** The settlement goes from desk to desk until the provider can send his invoice. */
  audit: {
    [ORDER.toSettle]: ORDER.branchAudits,
    [ORDER.branchAudits]: ORDER.officeAudits,
    [ORDER.officeAudits]: ORDER.managerAudits,
    [ORDER.managerAudits]: ORDER.toInvoice,
  },
  invoice: { [ORDER.toInvoice]: ORDER.invoiceAudits },
  refuseInvoice: { [ORDER.invoiceAudits]: ORDER.toInvoice },
  approveInvoice: { [ORDER.invoiceAudits]: ORDER.toPay },
  pay: { [ORDER.toPay]: ORDER.done },
  /** Who works alone has a wallet in place of a settlement. */
  payOut: { [ORDER.toSettle]: ORDER.done },
  /** "作废" */
  cancel: {
    [ORDER.offered]: ORDER.void,
    [ORDER.toDispatch]: ORDER.void,
    [ORDER.toVisit]: ORDER.void,
    [ORDER.working]: ORDER.void,
  },
} satisfies Record<string, Leads>

/** The same for projects, which go a way of their own. */
const PROJECT_MOVES = {
  give: { [ORDER.unassigned]: ORDER.offered },
  decline: { [ORDER.offered]: ORDER.unassigned },
  takeOn: { [ORDER.offered]: ORDER.toDispatch },
  /** The maker agrees to its manager. */
  begin: { [ORDER.toDispatch]: ORDER.working },
  handOver: { [ORDER.working]: ORDER.branchAccepts },
  sendBack: { [ORDER.branchAccepts]: ORDER.working },
  takeOver: { [ORDER.branchAccepts]: ORDER.done },
} satisfies Record<string, Leads>

export type Move = keyof typeof EVENTS | keyof typeof MOVES | keyof typeof PROJECT_MOVES

/** What a move brings along for those who follow. */
interface Along {
  /** Whose dispatch, arrival, dismissal or end it is. */
  work?: WorkOrder
  /** In words for the people concerned. */
  why?: string
  /** Who of the team it concerns, if it isn't all. */
  only?: string[]
}

export interface Moved extends Along {
  name: Move
  order: Order
  from: OrderState
  /** The same as `from` where only a work order has changed. */
  to: OrderState
}

const followers: [moves: Move[], follow: (moved: Moved) => void][] = []

/**
 * What follows when something has happened to an order, in the module that cares for it:
 *
 *   whenMoved('returnAcceptance', ({ order }) => tell(adminOf(order), …))
 */
export function whenMoved(move: Move | Move[], follow: (moved: Moved) => void): void {
  followers.push([[move].flat(), follow])
}

const targetOf = (order: Order, name: Move): OrderState | undefined => {
  const moves: Partial<Record<Move, Leads>> = order.taskType === TASK.project ? PROJECT_MOVES : MOVES
  return (name in EVENTS ? STAYS : moves[name])?.[order.orderStatus]
}

export const canMove = (order: Order, name: Move) => targetOf(order, name) !== undefined

/** Refuses what can't happen to the order now; answers where it leads. */
export const checkMove = (order: Order, name: Move): OrderState =>
  targetOf(order, name) ??
  refuse(`${order.taskType === TASK.project ? '项目' : '订单'}${stateName(order)}，不能进行此操作`)

/** The one way into another state. What else changes with it is changed before, so that who follows sees it. */
export function move(order: Order, name: Move, along: Along = {}): void {
  const from = order.orderStatus
  const to = checkMove(order, name)
  if (to !== from) {
    order.orderStatus = to
    order.road.push({ state: to, time: now() })
  }
  for (const [moves, follow] of followers)
    if (moves.includes(name)) follow({ ...along, name, order, from, to })
}
