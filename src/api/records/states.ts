/** The states of orders. There are three numberings, and the same number has a different meaning in each. */

/** The states of a service order: `orderStatus`, and on its work orders `wtpOrderState`. */
export const ORDER = {
  unassigned: 20,
  offered: 30,
  toDispatch: 50,
  toVisit: 10,
  working: 90,
  toFeedback: 40,
  rectifying: 78,
  branchAccepts: 60,
  officeAccepts: 70,
  toSettle: 80,
  branchAudits: 81,
  officeAudits: 83,
  managerAudits: 85,
  toInvoice: 91,
  invoiceAudits: 92,
  toRebate: 94,
  toPay: 96,
  done: 120,
  void: 100,
} as const
export type OrderState = (typeof ORDER)[keyof typeof ORDER]

/** The states from an order's offer to its submitted result, with rectification in between. */
export const RUNNING: readonly OrderState[] = [
  ORDER.unassigned,
  ORDER.offered,
  ORDER.toDispatch,
  ORDER.toVisit,
  ORDER.working,
  ORDER.toFeedback,
  ORDER.rectifying,
]

/** The states in lists of service orders: `orderQueryState`. Some stand for several states, or for none of them. */
export const LISTED = {
  unassigned: 0,
  open: 10,
  over: 20,
  toSign: 30,
  toDispatch: 40,
  working: 50,
  toFeedback: 60,
  toVisit: 70,
  rectifying: 80,
  toAccept: 90,
  done: 100,
  /** Open, for who works alone. */
  ownOpen: 110,
  toAppoint: 120,
  toSettle: 130,
  late: 150,
  /** The earnings of an engineer who works alone: still locked, ready to withdraw, or withdrawn. */
  earnedLocked: 300,
  earned: 310,
  withdrawn: 320,
  exitCheck: 330,
} as const
export type ListedState = (typeof LISTED)[keyof typeof LISTED]

/** The states of a work order: `workStatus`. */
export const WORK = { done: 10, open: 20, void: 30, returned: 40 } as const
export type WorkState = (typeof WORK)[keyof typeof WORK]
export const isOver = (state?: WorkState): boolean => state === WORK.done || state === WORK.void

/** The states in lists of work orders: `disposeState`. */
export const DISPOSE = { open: 0, done: 1, toStart: 2, working: 3, toAppoint: 4 } as const
/** The state of a single row. */
export type DisposeState = Exclude<(typeof DISPOSE)[keyof typeof DISPOSE], 0>

/**
 * The states of the check before an engineer leaves: `leaveQualityState`, and on orders `exitQualityInspectionState`.
 */
export const EXIT_CHECK = {
  waitsByPhone: '1',
  waitsByVideo: '3',
  /** Nobody came in time. */
  silent: '4',
  running: '5',
  passed: '6',
  failed: '7',
} as const
export type ExitCheckState = (typeof EXIT_CHECK)[keyof typeof EXIT_CHECK]
