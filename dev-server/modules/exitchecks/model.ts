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

/** Before an engineer leaves, an inspector looks at his work, by video or by phone. An order has one check. */
export interface ExitCheck {
  orderCode: string
  /** Whose end asked for it. */
  workOrderCode: string
  checkerId: string
  byVideo: boolean
  /** Since when the engineer waits for this inspector. */
  waiting: number
  started: number | null
  ended: number | null
  passed: boolean
  /** The work order with which he mends what was found. */
  mending: string
  /** When he last called the inspector by phone. */
  phoned: number | null
  /** The provider or the maker gave the work back since. */
  past?: boolean
}

export const exitChecks = collection<ExitCheck>('exitChecks', 'orderCode')

/** Engineers whom the maker lets go without a check. */
export const exempt = collection<{ id: string }>('exemptEngineers')

const PATIENCE = 30 * 60_000
const INSPECTORS = [STAFF.checkerByVideo, STAFF.checkerByPhone]

export const isWaiting = (check: ExitCheck) => !check.started && now() - check.waiting < PATIENCE
const isRunning = (check: ExitCheck) => !check.ended && (!!check.started || isWaiting(check))

function stateOf(check: ExitCheck): ExitCheckState {
  if (check.ended) return check.passed ? EXIT_CHECK.passed : EXIT_CHECK.failed
  if (check.started) return EXIT_CHECK.running
  if (!isWaiting(check)) return EXIT_CHECK.silent
  return check.byVideo ? EXIT_CHECK.waitsByVideo : EXIT_CHECK.waitsByPhone
}

const isDue = (order: Order, operatorId: string) => order.exitCheck && !exempt.get(operatorId)

/** The check that somebody has to pass before he ends his work order; nothing where he is free to go. */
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

/** Nobody answers: a colleague takes over, and has as much time as the first. */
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
 * The engineer may go, and his work order ends with it. One that was checked before the customer signed stays open
 * for the signed sheet. What was found wrong he gets as an order of its own.
 */
export function finish(check: ExitCheck, passed: boolean, reason: string): void {
  if (!check.started || check.ended) refuse('该质检还没有开始，或已结束')
  Object.assign(check, { ended: now(), passed })
  const work = workOf(check)
  const order = orderOf(work)
  if (passed) move(order, 'checkPassed')
  // On what is void nothing is put right.
  else if (!isNobodys(order)) {
    const { work: mending } = sendBack(order, reason, work.operatorId)
    check.mending = mending?.workOrderCode ?? ''
    move(order, 'checkFailed', { why: reason })
  }
  if (work.qualityInspection || work.workStatus !== WORK.open) return
  try {
    end([work])
  } catch (error) {
    // Something else is still to be done; the engineer ends it himself.
    if (!(error instanceof Refusal)) throw error
  }
}

/** Who gets his work back goes on with it like any other. */
whenMoved(['returnAcceptance', 'dismiss'], ({ order }) => {
  const check = exitChecks.get(order.orderCode)
  if (check) check.past = true
})

// ---- What the pages are told ----

const times = (time: number | null) => (time ? date(time) : '')

/** Whom to reach, and how. */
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
