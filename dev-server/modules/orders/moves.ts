import { now } from '../../clock'
import { refuse } from '../../on'
import type { WorkOrder } from '../workorders/model'
import { STATE, stateName, type Order, type State } from './model'

/**
 * Everything that happens to a service order: from which states it can, and where it leads. Nothing else
 * changes `orderStatus`.
 */
const MOVES = {
  /** A provider gets it: from the maker, or by taking it from the pool. */
  assign: { [STATE.unassigned]: STATE.offered },
  /** "拒单" */
  reject: { [STATE.offered]: STATE.unassigned },
  /** "签收" */
  signin: { [STATE.offered]: STATE.toDispatch },
  /** "派工": an engineer gets a work order; one more engineer joins an order that is being worked already. */
  dispatch: {
    [STATE.toDispatch]: STATE.toVisit,
    [STATE.toVisit]: STATE.toVisit,
    [STATE.working]: STATE.working,
    [STATE.toFeedback]: STATE.working,
  },
  /** The last work order was withdrawn. */
  recall: { [STATE.toVisit]: STATE.toDispatch, [STATE.working]: STATE.toDispatch },
  /** Somebody signs in at the site. */
  arrive: { [STATE.toVisit]: STATE.working, [STATE.working]: STATE.working },
  /** All engineers are done. */
  finish: { [STATE.working]: STATE.toFeedback, [STATE.rectifying]: STATE.toFeedback },
  /** They are done, but what was found wrong is still being put right by an order of its own. */
  rectify: {
    [STATE.working]: STATE.rectifying,
    [STATE.toFeedback]: STATE.rectifying,
    [STATE.branchAccepts]: STATE.rectifying,
    [STATE.officeAccepts]: STATE.rectifying,
  },
  /** "驳回": the provider gives a finished work order back to its engineer. */
  dismiss: { [STATE.toFeedback]: STATE.working, [STATE.working]: STATE.working },
  /** "反馈提交": the provider reports the order done. */
  feedback: { [STATE.toFeedback]: STATE.branchAccepts },
  branchAccept: { [STATE.branchAccepts]: STATE.officeAccepts },
  officeAccept: { [STATE.officeAccepts]: STATE.toSettle },
  /** The maker wants something mended before he accepts. */
  returnAcceptance: { [STATE.branchAccepts]: STATE.toFeedback, [STATE.officeAccepts]: STATE.toFeedback },
  /** The settlement goes from desk to desk until the provider can send his invoice. */
  audit: {
    [STATE.toSettle]: STATE.branchAudits,
    [STATE.branchAudits]: STATE.officeAudits,
    [STATE.officeAudits]: STATE.managerAudits,
    [STATE.managerAudits]: STATE.toInvoice,
  },
  invoice: { [STATE.toInvoice]: STATE.invoiceAudits },
  refuseInvoice: { [STATE.invoiceAudits]: STATE.toInvoice },
  approveInvoice: { [STATE.invoiceAudits]: STATE.toPay },
  pay: { [STATE.toPay]: STATE.done },
  /** Who works alone has a wallet in place of a settlement. */
  payOut: { [STATE.toSettle]: STATE.done },
  /** "作废" */
  cancel: {
    [STATE.offered]: STATE.void,
    [STATE.toDispatch]: STATE.void,
    [STATE.toVisit]: STATE.void,
    [STATE.working]: STATE.void,
  },
} satisfies Record<string, Partial<Record<State, State>>>

export type Move = keyof typeof MOVES

export interface Moved {
  order: Order
  from: State
  /** The same as `from` where only a work order has changed. */
  to: State
  /** Whose dispatch, arrival or dismissal it is. */
  work?: WorkOrder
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

const targetOf = (order: Order, name: Move): State | undefined =>
  (MOVES[name] as Partial<Record<State, State>>)[order.orderStatus]

export const canMove = (order: Order, name: Move) => targetOf(order, name) !== undefined

/** Refuses what can't happen to the order now; answers where it leads. */
export const checkMove = (order: Order, name: Move): State =>
  targetOf(order, name) ?? refuse(`订单${stateName(order)}，不能进行此操作，请刷新后重试`)

/** The one way into another state. What else changes with it is changed before, so that who follows sees it. */
export function move(order: Order, name: Move, work?: WorkOrder): void {
  const from = order.orderStatus
  const to = checkMove(order, name)
  if (to !== from) {
    order.orderStatus = to
    order.road.push({ state: to, time: now() })
  }
  for (const [moves, follow] of followers) if (moves.includes(name)) follow({ order, from, to, work })
}
