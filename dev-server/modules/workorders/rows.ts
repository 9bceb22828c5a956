import { DAY, midnight } from '../../../src/lib/time'
import { bySoonest, workTime } from '../../../src/api/records/cardTimes'
import { TASK } from '../../../src/api/records/order'
import { DISPOSE, WORK } from '../../../src/api/records/states'
import type { WorkOrderItem, WorkOrderQuery } from '../../../src/api/records/workOrder'
import { now } from '../../clock'
import type { Role, User } from '../../who'
import { commonFieldsOf, wordsOf } from '../orders/lists'
import {
  DISPOSE_NAMES,
  disposeState,
  everSigned,
  isMember,
  maySee,
  orderOf,
  workOrders,
  type WorkOrder,
} from './model'

/** Filters that stand for several states. */
const ALL_OPEN = 0
const EXIT_CHECK = 330

/**
 * Finds the user's work orders for a list. Today's visits come first, then the newest, or with "asc" those with the
 * earliest next time.
 */
export function findWorkOrders(
  user: User,
  role: Role | undefined,
  asked: Partial<WorkOrderQuery>,
): WorkOrder[] {
  const signed = everSigned()
  const states = (asked.disposeStateList ?? []).map(Number)
  const types = (asked.taskTypeList ?? []).map(String)
  const businesses = (asked.firstBizIds ?? []).map(Number)
  const people = [asked.operatorId, asked.attendId].filter(Boolean).map(String)
  const lateness = asked.prescription === '' || asked.prescription == null ? null : Number(asked.prescription)
  const text = (asked.keyword ?? '').trim().toLowerCase()

  const found = workOrders.all().filter((work) => {
    if (work.workStatus === WORK.void || !maySee(work, user, role)) return false
    if (people.length && !people.some((id) => isMember(work, id))) return false
    const order = orderOf(work)
    // Projects have their own list.
    if (order.taskType === TASK.project) return false
    if (types.length && !types.includes(order.taskType)) return false
    if (businesses.length && !businesses.includes(order.businessCategoryCode)) return false
    if (lateness !== null && lateness !== (daysLate(work) >= 5 ? 1 : 0)) return false
    if (lateness !== null && daysLate(work) <= 0) return false
    if (text && ![work.workOrderCode, ...wordsOf(order)].some((one) => one.toLowerCase().includes(text)))
      return false
    const state = disposeState(work, order, signed)
    return (
      !states.length ||
      states.includes(state) ||
      (states.includes(ALL_OPEN) && state !== 1) ||
      (states.includes(EXIT_CHECK) && order.exitCheck && state !== 1)
    )
  })
  const newest = (a: WorkOrder, b: WorkOrder) => b.createTime - a.createTime || +b.id - +a.id
  const times = new Map(found.map((work) => [work, timesOf(work, signed)]))
  if (asked.sorter === 'asc')
    return found.sort((a, b) => bySoonest(workTime(times.get(a)!), workTime(times.get(b)!)) || newest(a, b))
  const visit = (work: WorkOrder) => visitToday(times.get(work)!)
  return found.sort((a, b) => visit(a) - visit(b) || newest(a, b))
}

/** The time of today's visit if the work hasn't started; for all other orders a value that sorts them after these. */
const visitToday = ({ disposeState, confirmVisitTime: time }: ReturnType<typeof timesOf>): number =>
  disposeState === DISPOSE.toStart && time && midnight(time) === midnight(now()) ? time : Number.MAX_VALUE

/** The fields from which the app computes the next relevant time. */
const timesOf = (work: WorkOrder, signed?: Set<string>) => ({
  disposeState: disposeState(work, orderOf(work), signed),
  confirmVisitTime: orderOf(work).confirmVisitTime,
  actualVisitTime: work.dueTime,
  actualCompleteTime: work.completeTime,
})

/** The number of days since the deadline of an open work order. */
const daysLate = (work: WorkOrder) =>
  work.workStatus === WORK.open && work.dueTime ? (now() - work.dueTime) / DAY : 0

export function rowOf(work: WorkOrder): WorkOrderItem {
  const order = orderOf(work)
  const times = timesOf(work)
  return {
    ...commonFieldsOf(order),
    id: work.id,
    workOrderCode: work.workOrderCode,
    businessCategory: order.businessCategoryCode,
    taskName: order.taskName,
    workDes: order.taskSubcategory,
    workOrderStateName: DISPOSE_NAMES[times.disposeState],
    ...times,
    overFlag: daysLate(work) > 0,
  }
}
