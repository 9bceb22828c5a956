/** The states of service orders and projects, and how they change. */
import { TASK } from '../../../src/api/records/order'
import { ORDER, type OrderState } from '../../../src/api/records/states'
import { now } from '../../clock'
import { refuse } from '../../on'
import type { WorkOrder } from '../workorders/model'
import { stateName, type Order } from './model'

type Leads = Partial<Record<OrderState, OrderState>>

/** Keeps the state of an order or project. */
const STAYS: Leads = Object.fromEntries(Object.values(ORDER).map((state) => [state, state]))

/** Events of orders and projects that change no state. The messages about them are in `announced.ts`. */
const EVENTS = {
  /** The visit was agreed with the customer, or moved to another day. */
  appoint: STAYS,
  /** The customer has cancelled during the call about the visit. */
  visitFails: STAYS,
  /** "勿进场，等通知", or its end. */
  lock: STAYS,
  unlock: STAYS,
  customerCancels: STAYS,
  customerAgrees: STAYS,
  /** The maker has decided on a problem with the schedule. */
  requestDecided: STAYS,
  /** The maker must accept the work online, since the engineer is new to the project; or he has accepted it. */
  mustAcceptOnline: STAYS,
  acceptOnline: STAYS,
  checkPassed: STAYS,
  checkFailed: STAYS,
  /** One work order was finished; others may still be open. */
  workEnds: STAYS,
} satisfies Record<string, Leads>

/**
 * All moves of a service order: the states in which they are possible, and the resulting state. Nothing else changes
 * `orderStatus`.
 */
const MOVES = {
  /** A provider gets the order: from the maker, or from the pool. */
  assign: { [ORDER.unassigned]: ORDER.offered },
  /** "拒单" */
  reject: { [ORDER.offered]: ORDER.unassigned },
  /** "签收" */
  signin: { [ORDER.offered]: ORDER.toDispatch },
  /** "派工": an engineer gets a work order. During the work, further engineers can join. */
  dispatch: {
    [ORDER.toDispatch]: ORDER.toVisit,
    [ORDER.toVisit]: ORDER.toVisit,
    [ORDER.working]: ORDER.working,
    [ORDER.toFeedback]: ORDER.working,
  },
  /** The last work order was cancelled. */
  recall: { [ORDER.toVisit]: ORDER.toDispatch, [ORDER.working]: ORDER.toDispatch },
  /** Somebody has signed in at the site. */
  arrive: { [ORDER.toVisit]: ORDER.working, [ORDER.working]: ORDER.working },
  /** All work orders are finished. */
  finish: { [ORDER.working]: ORDER.toFeedback, [ORDER.rectifying]: ORDER.toFeedback },
  /** All work orders are finished, but a rectification is still open. */
  rectify: {
    [ORDER.working]: ORDER.rectifying,
    [ORDER.toFeedback]: ORDER.rectifying,
    [ORDER.branchAccepts]: ORDER.rectifying,
    [ORDER.officeAccepts]: ORDER.rectifying,
  },
  /** "驳回": the provider returns a finished work order to its engineer. */
  dismiss: { [ORDER.toFeedback]: ORDER.working, [ORDER.working]: ORDER.working },
  /** "反馈提交": the provider submits the result. */
  feedback: { [ORDER.toFeedback]: ORDER.branchAccepts },
  branchAccept: { [ORDER.branchAccepts]: ORDER.officeAccepts },
  officeAccept: { [ORDER.officeAccepts]: ORDER.toSettle },
  /** The maker returns the result for corrections. */
  returnAcceptance: { [ORDER.branchAccepts]: ORDER.toFeedback, [ORDER.officeAccepts]: ORDER.toFeedback },
  /** The settlement goes from desk to desk, until the provider can send his invoice. */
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
  /** Engineers who work alone get the income in their wallet, without a settlement. */
  payOut: { [ORDER.toSettle]: ORDER.done },
  /** "作废" */
  cancel: {
    [ORDER.offered]: ORDER.void,
    [ORDER.toDispatch]: ORDER.void,
    [ORDER.toVisit]: ORDER.void,
    [ORDER.working]: ORDER.void,
  },
} satisfies Record<string, Leads>

/** The moves of projects, which have other steps. */
const PROJECT_MOVES = {
  give: { [ORDER.unassigned]: ORDER.offered },
  decline: { [ORDER.offered]: ORDER.unassigned },
  takeOn: { [ORDER.offered]: ORDER.toDispatch },
  /** The maker accepts the project's manager. */
  begin: { [ORDER.toDispatch]: ORDER.working },
  handOver: { [ORDER.working]: ORDER.branchAccepts },
  sendBack: { [ORDER.branchAccepts]: ORDER.working },
  takeOver: { [ORDER.branchAccepts]: ORDER.done },
} satisfies Record<string, Leads>

export type Move = keyof typeof EVENTS | keyof typeof MOVES | keyof typeof PROJECT_MOVES

/** Further data of a move, for the functions that follow it. */
interface Along {
  /** The work order that has caused the move. */
  work?: WorkOrder
  /** The reason, as a text for the people concerned. */
  why?: string
  /** The ids of the team members who are told; by default all. */
  only?: string[]
}

export interface Moved extends Along {
  name: Move
  order: Order
  from: OrderState
  /** The same as `from` if only a work order has changed. */
  to: OrderState
}

const followers: [moves: Move[], follow: (moved: Moved) => void][] = []

/**
 * Registers a function that runs after a move, in the module that is responsible for the consequences:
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

/** Refuses a move that isn't possible now; answers the resulting state. */
export const checkMove = (order: Order, name: Move): OrderState =>
  targetOf(order, name) ??
  refuse(`${order.taskType === TASK.project ? '项目' : '订单'}${stateName(order)}，不能进行此操作`)

/**
 * The only function that changes an order's state. All other fields must be changed before, so that the functions
 * registered by `whenMoved` see them.
 */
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
