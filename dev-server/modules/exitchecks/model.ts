import { EXIT_CHECK, WORK, type ExitCheckState } from '../../../src/api/records/states'
import type { ExitInspection, QualityResult } from '../../../src/api/records/attendance'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { Refusal, refuse } from '../../on'
import { collection } from '../../store'
import { who, type User } from '../../who'
import { isNobodys, orders, type Order } from '../orders/model'
import { move, whenMoved } from '../orders/moves'
import { STAFF } from '../people'
import { sendBack } from '../sop'
import { end, mayEnd } from '../workorders/life'
import { orderOf, workOrders, workOrdersOf, type WorkOrder } from '../workorders/model'

/**
 * The exit check of an order: an inspector looks at the work by video or phone before the engineer leaves. Each order
 * has one.
 */
export interface ExitCheck {
  orderCode: string
  /** The work order whose end has started the check. */
  workOrderCode: string
  checkerId: string
  byVideo: boolean
  /** The time since which the engineer waits for this inspector. */
  waiting: number
  started: number | null
  ended: number | null
  passed: boolean
  /** The work order for correcting what was found. */
  mending: string
  /** The time of the engineer's last call to the inspector. */
  phoned: number | null
  /** The work was returned since, so the check no longer counts. */
  past?: boolean
}

export const exitChecks = collection<ExitCheck>('exitChecks', 'orderCode')

/** Engineers who needn't pass the check. */
export const exempt = collection<{ id: string }>('exemptEngineers')

const MAX_WAIT = 30 * 60_000
const INSPECTORS = [STAFF.checkerByVideo, STAFF.checkerByPhone]

export const isWaiting = (check: ExitCheck) => !check.started && now() - check.waiting < MAX_WAIT
const isRunning = (check: ExitCheck) => !check.ended && (!!check.started || isWaiting(check))

function stateOf(check: ExitCheck): ExitCheckState {
  if (check.ended) return check.passed ? EXIT_CHECK.passed : EXIT_CHECK.failed
  if (check.started) return EXIT_CHECK.running
  if (!isWaiting(check)) return EXIT_CHECK.silent
  return check.byVideo ? EXIT_CHECK.waitsByVideo : EXIT_CHECK.waitsByPhone
}

const isDue = (order: Order, operatorId: string) => order.exitCheck && !exempt.get(operatorId)

/** The check that the user must pass before he can end his work order; undefined if there is none. */
export function checkFor(order: Order, user: User): ExitCheck | undefined {
  const open = workOrdersOf(order.orderCode).filter((one) => one.workStatus === WORK.open)
  const work = open.find((one) => one.operatorId === user.id) ?? open[0]
  if (!work || !isDue(order, work.operatorId)) return undefined
  const known = exitChecks.get(order.orderCode)
  if (known) return isRunning(known) ? known : undefined
  const byVideo = order.exitCheckBy !== 'phone'
  return exitChecks.add({
    orderCode: order.orderCode,
    workOrderCode: work.workOrderCode,
    checkerId: INSPECTORS[byVideo ? 0 : 1]!.id,
    byVideo,
    waiting: now(),
    started: null,
    ended: null,
    passed: false,
    mending: '',
    phoned: null,
  })
}

mayEnd('exitCheck', (work) => {
  const order = orderOf(work)
  if (!isDue(order, work.operatorId)) return false
  const check = exitChecks.get(order.orderCode)
  return (!check || isRunning(check)) && '该工单需先通过离场质检'
})

/** If an inspector doesn't answer, a colleague takes over, and the waiting time starts again. */
export function changeChecker(check: ExitCheck): void {
  if (check.started) refuse('质检员已开始质检，不能更换')
  const index = INSPECTORS.findIndex(({ id }) => id === check.checkerId)
  check.checkerId = INSPECTORS[(index + 1) % INSPECTORS.length]!.id
  check.waiting = now()
}

export function start(check: ExitCheck): void {
  if (!isWaiting(check)) refuse('该质检已不在等待中')
  check.started = now()
}

const workOf = (check: ExitCheck): WorkOrder =>
  workOrders.find((one) => one.workOrderCode === check.workOrderCode)!

/**
 * Ends the check, and with it the work order. Exception: if the customer hasn't signed yet, the work order stays open
 * for the signed form. Problems that were found become an order of their own for the engineer.
 */
export function finish(check: ExitCheck, passed: boolean, reason: string): void {
  if (!check.started || check.ended) refuse('该质检还没有开始，或已结束')
  Object.assign(check, { ended: now(), passed })
  const work = workOf(check)
  const order = orderOf(work)
  if (passed) move(order, 'checkPassed')
  // A cancelled order needs no corrections.
  else if (!isNobodys(order)) {
    const { work: mending } = sendBack(order, reason, work.operatorId)
    check.mending = mending?.workOrderCode ?? ''
    move(order, 'checkFailed', { why: reason })
  }
  if (work.qualityInspection || work.workStatus !== WORK.open) return
  try {
    end([work])
  } catch (error) {
    // Something else is missing, so the engineer ends the work order himself.
    if (!(error instanceof Refusal)) throw error
  }
}

/** When the work is returned, the order continues without a new check. */
whenMoved(['returnAcceptance', 'dismiss'], ({ order }) => {
  const check = exitChecks.get(order.orderCode)
  if (check) check.past = true
})

// ---- Data for the app's pages ----

const times = (time: number | null) => (time ? date(time) : '')

/** The inspector, and how the engineer can reach him. */
export function contactOf(check: ExitCheck) {
  const checker = who(check.checkerId)!
  return {
    currentUser: checker.domainAccount,
    currentUserNotes: checker.name,
    leaveCheckType: check.byVideo ? '1' : '0',
    isFree: check.byVideo && orders.get(check.orderCode)?.exitCheckBy !== 'busy',
    tel: checker.phone,
    leaveQualityState: stateOf(check),
    person: 'PA',
    callUserInfo: null,
    calledUserInfo: { userId: checker.userAccount },
  } satisfies Omit<ExitInspection, 'triggerLeave'>
}

export function resultOf(check: ExitCheck): QualityResult {
  const { currentUser, currentUserNotes, tel, leaveCheckType, leaveQualityState } = contactOf(check)
  return {
    leaveQualityState,
    leaveCheckType,
    currentHandler: currentUser,
    orderQualityHandler: currentUserNotes,
    orderQualityPhone: tel,
    leaveQualityTriggerTime: date(check.waiting),
    leaveQualityStartTime: times(check.started),
    leaveQualityEndTime: times(check.ended),
    workOrderCode: check.mending || check.workOrderCode,
  }
}
