/**
 * The actions of provider, engineers and maker for orders and work orders. Endpoints, seeds and the page `/dev` all use
 * these functions; whether the user may do it, the endpoint must check. Actions that only change the service order are
 * a `move` (orders/moves.ts).
 */
import { UserRole } from '../../../src/lib/roles'
import { DAY } from '../../../src/lib/time'
import { ORDER, WORK, type OrderState } from '../../../src/api/records/states'
import { TASK } from '../../../src/api/records/order'
import { now } from '../../clock'
import { refuse } from '../../on'
import { users, who, type Role, type User } from '../../who'
import { logOf } from '../attendance/logs'
import { visitsOf, type Visit } from '../attendance/records'
import { askForLogs, tellOrder, tellSent, tellWithdrawn } from '../orders/announced'
import {
  CANCELLED,
  createOrder,
  LOCKED,
  nextCode,
  orders,
  stateName,
  type NewOrder,
  type Order,
  type Report,
} from '../orders/model'
import { canMove, checkMove, move, whenMoved } from '../orders/moves'
import { checksOf, openWork } from '../orders/work'
import { membersOf, orderOf, workOrders, workOrdersOf, type WorkOrder } from './model'

// ---- From the maker to the provider ----

export function assign(order: Order, supplierId: string): void {
  checkMove(order, 'assign')
  if (!users.find((one) => one.supplierId === supplierId)) refuse('请选择服务商')
  order.supplierId = supplierId
  order.pool = null
  move(order, 'assign')
}

/** "拒单": the maker must find another provider. */
export function reject(order: Order, reason: string): void {
  checkMove(order, 'reject')
  if (!reason) refuse('请选择拒单原因')
  order.refusals.push({ time: now(), supplierId: order.supplierId, reason })
  // The next provider starts without the old appointment.
  order.supplierId = ''
  order.confirmVisitTime = null
  order.read = {}
  move(order, 'reject')
}

/** "签收": engineers who work alone get their work order at the same time. */
export function signFor(order: Order, user: User, role: Role): void {
  checkMove(order, 'signin')
  if (order.locked) refuse('服务单暂不具备执行条件，请等待通知')
  move(order, 'signin')
  if (role.roleDistribute === UserRole.WT_ARTISAN) dispatch(order, { operatorId: user.id })
}

// ---- From the provider to his engineers ----

export interface Task {
  /** The leading engineer. */
  operatorId: string
  /** His assistants. */
  attendIds?: string[]
  workDes?: string
  dueTime?: number | null
}

/**
 * Checks the team of a work order. Present members may belong to another provider, if they have joined by an
 * invitation.
 */
function teamOf(
  order: Order,
  { operatorId, attendIds = [] }: Task,
  there: WorkOrder['attendList'] = [],
): Pick<WorkOrder, 'operatorId' | 'attendList'> {
  const [operator, ...helpers] = [operatorId, ...new Set(attendIds)].map((id) => who(id))
  if (!operator) refuse('执行人不能为空')
  if (helpers.includes(operator)) refuse('协助人和执行人不能是同一个人')
  const known = (one?: User) => there.some(({ attendId }) => attendId === one?.id)
  const gone = [operator, ...helpers].find((one) => one?.left === order.supplierId && !known(one))
  if (gone) refuse(`${gone.name}已终止合作，不能派工`)
  if ([operator, ...helpers].some((one) => one?.supplierId !== order.supplierId && !known(one)))
    refuse('只能选择本单位的工程师')
  return {
    operatorId: operator.id,
    attendList: helpers.map((one) => ({ attendId: one!.id, isTemporary: one!.isTemporary === '1' ? 1 : 0 })),
  }
}

/** "派工" */
export function dispatch(order: Order, task: Task): WorkOrder {
  checkMove(order, 'dispatch')
  if (order.locked) refuse(LOCKED)
  if (order.customerCancelled) refuse(CANCELLED)
  const team = teamOf(order, task)
  meet(order, team.operatorId)
  const work = workOrders.add({
    ...team,
    workOrderCode: nextCode('GD'),
    orderCode: order.orderCode,
    workStatus: WORK.open,
    createTime: now(),
    workDes: task.workDes ?? '',
    dueTime: task.dueTime ?? order.needCompletionTime,
    completeTime: null,
    dismissed: null,
    qualityInspection: false,
  } as WorkOrder)
  move(order, 'dispatch', { work })
  tellSent(work, order)
  return work
}

/**
 * If the engineer is new to the project, the maker must accept the work online. The present team is told before he
 * joins it.
 */
function meet(order: Order, operatorId: string, only?: string[]): void {
  if (order.past || order.acceptOnline || !isNewcomer(order, operatorId)) return
  order.acceptOnline = true
  move(order, 'mustAcceptOnline', { only })
}

/** Whether this is the engineer's first work order in the project. */
export const isNewcomer = ({ projectCode }: Order, operatorId: string) =>
  !workOrders.find(
    (one) =>
      one.operatorId === operatorId &&
      one.workStatus !== WORK.void &&
      orderOf(one).projectCode === projectCode,
  )

/** Creates a maintenance order that a provider writes himself, with a work order for his engineer. */
export function orderMaintenance(given: NewOrder, task: Task): WorkOrder {
  const order = createOrder({ ...given, taskType: TASK.maintain, taskName: '维护', orderSource: '120' })
  move(order, 'assign')
  move(order, 'signin')
  return dispatch(order, task)
}

/** Signs people out who haven't done it themselves. */
export function leave(visits: Visit[]): void {
  for (const visit of visits) {
    if (visit.out) continue
    visit.out = { time: now(), latitude: null, longitude: null, address: '' }
    visit.logId = logOf(visit)
  }
}

/**
 * Removes people from the team. They are signed out, but their work records remain. The old invitation becomes invalid,
 * since they know it.
 */
export function takeOff(work: WorkOrder, ids: string[]): void {
  if (!ids.length) return
  work.attendList = work.attendList.filter(({ attendId }) => !ids.includes(attendId))
  leave(visitsOf(work.workOrderCode).filter(({ userId }) => ids.includes(userId)))
  delete work.invite
  for (const id of ids) tellWithdrawn(id, work, '改派')
}

/** Projects have actions of their own. */
function checkOrdinary(work: WorkOrder): void {
  if (orderOf(work).taskType === TASK.project) refuse('请在“项目管理”中处理该项目')
}

/** "修改任务" */
export function changeTask(work: WorkOrder, task: Task): void {
  checkOrdinary(work)
  if (work.workStatus !== WORK.open) refuse('工单已完成，不能修改')
  const order = orderOf(work)
  const there = [...work.attendList, { attendId: work.operatorId, isTemporary: 0 as const }]
  const team = teamOf(order, task, there)
  const needed = membersOf(team)
  const before = membersOf(work)
  const stay = before.filter((id) => needed.includes(id))
  const isNew = team.operatorId !== work.operatorId
  if (isNew) meet(order, team.operatorId, stay)
  const { workDes, dueTime } = work
  Object.assign(work, team, { workDes: task.workDes ?? workDes, dueTime: task.dueTime ?? dueTime })
  if (isNew && canMove(order, 'dispatch')) move(order, 'dispatch', { work })
  tellSent(
    work,
    order,
    needed.filter((id) => !before.includes(id)),
  )
  if (work.workDes !== workDes || work.dueTime !== dueTime)
    tellOrder(order, { title: '工单有变更', what: '时间或内容已修改，请查看', to: 'team', work, only: stay })
  takeOff(
    work,
    before.filter((id) => !needed.includes(id)),
  )
}

/** "作废": cancels a work order, which disappears from all lists. */
export function recall(work: WorkOrder): void {
  checkOrdinary(work)
  if (work.workStatus !== WORK.open) refuse('工单已完成，不能作废')
  withdraw(work)
  goOn(orderOf(work))
}

function withdraw(work: WorkOrder): void {
  work.workStatus = WORK.void
  leave(visitsOf(work.workOrderCode))
  for (const id of membersOf(work)) tellWithdrawn(id, work, '作废')
}

/** "驳回": returns a finished work order to its engineer. */
export function dismiss(work: WorkOrder, reason: string): void {
  const order = orderOf(work)
  if (work.workStatus !== WORK.done) refuse('工单未完成，无需驳回')
  if (!reason.trim()) refuse('请输入驳回理由')
  checkMove(order, 'dismiss')
  Object.assign(work, {
    workStatus: WORK.open,
    completeTime: null,
    dismissed: { time: now(), reason: reason.trim() },
  })
  move(order, 'dismiss', { work })
}

// ---- The end of a work order ----

type Hold = (work: WorkOrder) => string | false | undefined | null

const holds = new Map<string, Hold>()

/**
 * Registers a check before the end of work orders. While it answers a reason, they can't end:
 *
 *   mayEnd('exitCheck', (work) => isDue(work) && '该工单需先通过离场质检')
 */
export function mayEnd(module: string, hold: Hold): void {
  holds.set(module, hold)
}

/** Throws the reason why a work order can't end yet. */
function checkEnd(work: WorkOrder): void {
  checkOrdinary(work)
  const order = orderOf(work)
  if (order.customerCancelled) refuse(CANCELLED)
  if (order.orderStatus !== ORDER.working) refuse(`订单${stateName(order)}，不能完成工单`)
  const open = openWork(order)
  if (open.length) refuse(`必做任务未完成：${open.join('、')}`)
  for (const hold of holds.values()) {
    const reason = hold(work)
    if (reason) refuse(reason)
  }
}

/** "完成任务": ends one or several work orders. People who are still at the site are signed out. */
export function complete(...works: WorkOrder[]): void {
  for (const work of end(works)) move(orderOf(work), 'workEnds', { work })
}

/** The same, without telling the whole team; answers the work orders that were open. */
export function end(works: WorkOrder[]): WorkOrder[] {
  const open = works.filter((work) => work.workStatus === WORK.open)
  open.forEach(checkEnd)
  const time = now()
  for (const work of open) {
    leave(visitsOf(work.workOrderCode))
    Object.assign(work, { workStatus: WORK.done, completeTime: time, dismissed: null })
    askForLogs(work)
  }
  for (const order of new Set(open.map(orderOf))) goOn(order)
  return open
}

/** Updates the state of an order after a change of its work orders or rectifications. */
function goOn(order: Order): void {
  const works = workOrdersOf(order.orderCode)
  if (works.some((one) => one.workStatus === WORK.open)) return
  const next = !works.length ? 'recall' : isBeingMended(order) ? 'rectify' : 'finish'
  if (canMove(order, next)) move(order, next)
}

// ---- Rectifications: orders that correct another one ----

const MENDING: OrderState[] = [
  ORDER.unassigned,
  ORDER.offered,
  ORDER.toDispatch,
  ORDER.toVisit,
  ORDER.working,
  ORDER.rectifying,
]
const isBeingMended = ({ orderCode }: Order) =>
  !!orders.find((one) => one.parentOrderCode === orderCode && MENDING.includes(one.orderStatus))

whenMoved(['finish', 'cancel'], ({ order }) => {
  const mended = orders.get(order.parentOrderCode)
  if (mended) goOn(mended)
})

/**
 * Creates an order for the provider to correct what was found; the first order waits for it. With `operatorId`, the
 * engineer gets his work order at once, unless he has left the provider.
 */
export function orderRectification(
  order: Order,
  reason: string,
  operatorId?: string,
): { order: Order; work?: WorkOrder } {
  const { taskSubcategory, businessCategoryCode, supplierId, projectCode, networkNo, demandNo, creator } =
    order
  const named = who(operatorId)
  const operator = named?.supplierId === supplierId ? named : undefined
  const rectification = createOrder({
    taskSubcategory,
    businessCategoryCode,
    supplierId,
    projectCode,
    networkNo,
    demandNo,
    creator,
    taskType: TASK.rectify,
    taskName: '整改',
    orderDes: reason,
    parentOrderCode: order.orderCode,
    signInRange: order.signInRange,
    watermark: order.watermark,
    needVisitTime: now() + DAY,
    needCompletionTime: now() + 2 * DAY,
    fixedVisit: !!operator,
  })
  move(rectification, 'assign', { why: operator && `已直接派给${operator.name}` })
  let work: WorkOrder | undefined
  if (operator) {
    move(rectification, 'signin')
    work = dispatch(rectification, { operatorId: operator.id })
  }
  goOn(order)
  return { order: rectification, work }
}

// ---- From the provider back to the maker ----

/** "反馈提交": submits the result. Answers false if products must be registered first. */
export function feedBack(order: Order, report?: Report): boolean {
  checkMove(order, 'feedback')
  if (order.outcomeDue && !order.outcomeDone) refuse('该订单要求上传现场服务成果物，请至电脑端进行成果物上传')
  const open = checksOf(order, 'feedback').filter((item) => item.required && !item.completed)
  if (open.some((item) => item.id === 'ITEM_SCAN')) return false
  if (open[0]) refuse(`${open[0].name}未完成，请完成后提交反馈`)
  order.returned = null
  order.reported = report ?? null
  move(order, 'feedback')
  return true
}

/** The maker returns the submitted result. */
export function returnAcceptance(order: Order, reason: string): void {
  checkMove(order, 'returnAcceptance')
  order.returned = { time: now(), reason }
  move(order, 'returnAcceptance')
}

/** "作废": cancels a service order with its open work orders and rectifications. */
export function cancel(order: Order, code: string, reason: string): void {
  checkMove(order, 'cancel')
  if (!code) refuse('请选择作废原因')
  if (!reason.trim()) refuse('请输入作废原因')
  order.cancelled = { time: now(), code, reason: reason.trim() }
  for (const work of workOrdersOf(order.orderCode)) if (work.workStatus === WORK.open) withdraw(work)
  move(order, 'cancel')
  for (const one of orders.filter(({ parentOrderCode }) => parentOrderCode === order.orderCode))
    if (canMove(one, 'cancel')) cancel(one, code, reason)
}
