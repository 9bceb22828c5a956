import type { DisposeState } from '../../../src/api/records/workOrder'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import { kindsOf, who, type Role, type User } from '../../who'
import { visits, visitsOf } from '../attendance/records'
import { move, nextCode, orders, STATE, stateName, type Order } from '../orders/model'
import { openWork } from '../orders/work'

/** One engineer's piece of a service order. */
export interface WorkOrder {
  id: string
  workOrderCode: string
  orderCode: string
  /** The executor. */
  operatorId: string
  /** Who helps him. */
  attendList: { attendId: string; isTemporary: 0 | 1 }[]
  /** 20 to do, 10 done, 30 void. */
  workStatus: 10 | 20 | 30
  createTime: number
  completeTime: number | null
  /** The completion quality check was asked for. */
  qualityInspection: boolean
  /** Whoever was given this may join the team; the order's own code can be guessed. */
  invite?: string
}

export const workOrders = collection<WorkOrder>('workOrders')

export const DISPOSE: Record<DisposeState, string> = { 4: '待预约', 2: '待执行', 3: '执行中', 1: '已完成' }

export function disposeState(work: WorkOrder, order = orderOf(work), signed?: Set<string>): DisposeState {
  if (work.workStatus === 10) return 1
  if (signed ? signed.has(work.workOrderCode) : visitsOf(work.workOrderCode).length > 0) return 3
  return order.confirmVisitTime ? 2 : 4
}

/** Codes of the work orders where anybody has ever signed in: for lists, which ask it of every row. */
export const everSigned = () => new Set(visits.all().map((one) => one.workOrderCode))

export const orderOf = (work: WorkOrder): Order => orders.get(work.orderCode)!
export const isMember = (work: WorkOrder, userId: string) =>
  work.operatorId === userId || work.attendList.some((one) => one.attendId === userId)

/** Administrators see what their provider works on; everybody else what he takes part in. */
export function maySee(work: WorkOrder, user: User, role?: Role): boolean {
  if (isMember(work, user.id)) return true
  const kinds = role ? [role.roleDistribute] : kindsOf(user)
  return kinds.some((kind) => kind === '0' || kind === '2') && orderOf(work).supplierId === user.supplierId
}

/** The work order of an id or a code, for somebody who may see it. */
export function workOrderFor(user: User, name: unknown, role?: Role): WorkOrder {
  const text = String(name ?? '')
  const work = workOrders.get(text) ?? workOrders.find((one) => one.workOrderCode === text)
  if (!work || work.workStatus === 30) refuse('工单不存在或已作废')
  if (!maySee(work, user, role)) refuse('您不是该工单的执行人或协助人')
  return work
}

export const workOrdersOf = (orderCode: string) =>
  workOrders.filter((one) => one.orderCode === orderCode && one.workStatus !== 30)

/** The service order of a code, for somebody who may see it. */
export function orderFor(user: User, orderCode: unknown, role?: Role): Order {
  const order = orders.get(String(orderCode ?? '')) ?? refuse('订单不存在')
  const kinds = role ? [role.roleDistribute] : kindsOf(user)
  const administers =
    kinds.some((kind) => kind === '0' || kind === '2') && order.supplierId === user.supplierId
  if (!administers && !workOrdersOf(order.orderCode).some((work) => isMember(work, user.id)))
    refuse('您没有查看该订单的权限')
  return order
}

export function dispatch(order: Order, operatorId: string, attendIds: string[] = []): WorkOrder {
  if (!who(operatorId)) refuse('请选择执行人')
  // A second engineer joins an order that is already being worked.
  if (order.orderStatus !== STATE.working) move(order, STATE.toVisit)
  return workOrders.add({
    workOrderCode: nextCode('GD'),
    orderCode: order.orderCode,
    operatorId,
    attendList: attendIds.map((attendId) => ({
      attendId,
      isTemporary: who(attendId)?.isTemporary === '1' ? 1 : 0,
    })),
    workStatus: 20,
    createTime: now(),
    completeTime: null,
    qualityInspection: false,
  } as WorkOrder)
}

export const otherOpen = (work: WorkOrder) =>
  workOrdersOf(work.orderCode).filter((one) => one.id !== work.id && one.workStatus === 20)

type Hold = (work: WorkOrder) => string | false | undefined | null

const holds = new Map<string, Hold>()

/**
 * Holds up the end of work orders for as long as a module answers why:
 *
 *   mayEnd('exitCheck', (work) => isDue(work) && '该工单需先通过离场质检')
 */
export function mayEnd(module: string, hold: Hold): void {
  holds.set(module, hold)
}

/** Refuses with the reason for which a work order can't end yet. */
function checkEnd(work: WorkOrder): void {
  const order = orderOf(work)
  if (order.customerCancelled) refuse('您已反馈用户取消，请联系项目经理确认')
  if (order.orderStatus !== STATE.working && order.orderStatus !== STATE.toFeedback)
    refuse(`订单${stateName(order)}，不能完成工单`)
  const open = openWork(order)
  if (open.length) refuse(`必做任务未完成：${open.join('、')}`)
  for (const hold of holds.values()) {
    const reason = hold(work)
    if (reason) refuse(reason)
  }
}

/** "完成任务", for one or several at once: whoever is still signed in leaves with it. */
export function complete(...works: WorkOrder[]): void {
  const open = works.filter((work) => work.workStatus === 20)
  open.forEach(checkEnd)
  const time = now()
  for (const work of open) {
    for (const visit of visitsOf(work.workOrderCode))
      if (!visit.out) visit.out = { time, latitude: null, longitude: null, address: '' }
    work.workStatus = 10
    work.completeTime = time
    if (!otherOpen(work).length) move(orderOf(work), STATE.toFeedback)
  }
}
