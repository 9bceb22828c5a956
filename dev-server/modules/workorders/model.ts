import { WORK, DISPOSE, type WorkState, type DisposeState } from '../../../src/api/records/states'
import { refuse } from '../../on'
import { collection } from '../../store'
import { isAdministrator, type Role, type User } from '../../who'
import { visits, visitsOf } from '../attendance/records'
import { isAppointed, orders, type Order } from '../orders/model'

/** One engineer's piece of a service order. */
export interface WorkOrder {
  id: string
  workOrderCode: string
  orderCode: string
  /** The executor. */
  operatorId: string
  /** Who helps him. */
  attendList: { attendId: string; isTemporary: 0 | 1 }[]
  workStatus: WorkState
  createTime: number
  /** What the provider wrote for the engineer; else the order's own words hold. */
  workDes: string
  /** When it has to be done. */
  dueTime: number | null
  completeTime: number | null
  /** The provider gave it back. */
  dismissed: { time: number; reason: string } | null
  /** The completion quality check was asked for. */
  qualityInspection: boolean
  /** Whoever was given this may join the team; the order's own code can be guessed. */
  invite?: string
  /** Opens the page on which the customer rates it. */
  ratedBy?: string
}

export const workOrders = collection<WorkOrder>('workOrders')

export const DISPOSE_NAMES: Record<DisposeState, string> = {
  [DISPOSE.toAppoint]: '待预约',
  [DISPOSE.toStart]: '待执行',
  [DISPOSE.working]: '执行中',
  [DISPOSE.done]: '已完成',
}

export function disposeState(work: WorkOrder, order = orderOf(work), signed?: Set<string>): DisposeState {
  if (work.workStatus === WORK.done) return DISPOSE.done
  if (
    signed
      ? signed.has(work.workOrderCode)
      : visitsOf(work.workOrderCode).some(({ userId }) => isMember(work, userId))
  )
    return DISPOSE.working
  return isAppointed(order) ? DISPOSE.toStart : DISPOSE.toAppoint
}

/** Codes of the work orders where somebody of the present team has signed in: for lists, which ask it of every row. */
export function everSigned(): Set<string> {
  const works = new Map(workOrders.all().map((work) => [work.workOrderCode, work]))
  const counts = ({ workOrderCode, userId }: { workOrderCode: string; userId: string }) => {
    const work = works.get(workOrderCode)
    return !!work && isMember(work, userId)
  }
  return new Set(visits.filter(counts).map(({ workOrderCode }) => workOrderCode))
}

export const orderOf = (work: WorkOrder): Order => orders.get(work.orderCode)!
/** The ids of who leads a work order, and who helps him. */
export const membersOf = ({
  operatorId,
  attendList,
}: Pick<WorkOrder, 'operatorId' | 'attendList'>): string[] => [
  operatorId,
  ...attendList.map(({ attendId }) => attendId),
]
export const isMember = (work: WorkOrder, userId: string) => membersOf(work).includes(userId)

/** Administrators see what their provider works on. */
export const administers = (order: Order, user: User, role?: Role) =>
  !!order.supplierId && order.supplierId === user.supplierId && isAdministrator(user, role)

/** Everybody else sees what he takes part in. */
export const maySee = (work: WorkOrder, user: User, role?: Role) =>
  isMember(work, user.id) || administers(orderOf(work), user, role)

/** Who works for the order's provider can have colleagues and temporary engineers help; who has left it can't. */
export const bringsPeople = (work: WorkOrder, user: User) =>
  !!user.supplierId && user.supplierId === orderOf(work).supplierId && user.isTemporary !== '1'

/** The work order of an id or a code, for somebody who may see it. */
export function workOrderFor(user: User, name: unknown, role?: Role): WorkOrder {
  const text = String(name ?? '')
  const work = workOrders.get(text) ?? workOrders.find((one) => one.workOrderCode === text)
  if (!work || work.workStatus === WORK.void) refuse('工单不存在或已作废')
  if (!maySee(work, user, role)) refuse('您不是该工单的执行人或协助人')
  return work
}

export const workOrdersOf = (orderCode: string) =>
  workOrders.filter((one) => one.orderCode === orderCode && one.workStatus !== WORK.void)

/** Who leads the work on an order: whatever is still open on it is his. */
export function leaderOf(orderCode: string): string | undefined {
  const works = workOrdersOf(orderCode)
  return (works.findLast(({ workStatus }) => workStatus === WORK.open) ?? works.at(-1))?.operatorId
}

/** Who works at a site: the executor of its newest open work order. */
export const leaderAt = (networkNo: string): string | undefined =>
  workOrders.all().findLast((work) => work.workStatus === WORK.open && orderOf(work).networkNo === networkNo)
    ?.operatorId

/** He has signed in there: what he did he hands in, whatever became of the order since. */
export const wasThere = (orderCode: string, userId: string): boolean =>
  !!visits.find((one) => one.orderCode === orderCode && one.userId === userId)

/** The same for who leaves the site or tells of his day there, though he is off the work since, or it was withdrawn. */
export function workVisited(user: User, name: unknown): WorkOrder {
  const work = workOrders.find((one) => one.workOrderCode === name)
  return work && visitsOf(work.workOrderCode, user.id).length ? work : workOrderFor(user, name)
}

/** The service order of a code, for somebody who may see it. */
export function orderFor(user: User, orderCode: unknown, role?: Role): Order {
  const order = orders.get(String(orderCode ?? '')) ?? refuse('订单不存在')
  if (
    !administers(order, user, role) &&
    !workOrdersOf(order.orderCode).some((work) => isMember(work, user.id))
  )
    refuse('您没有查看该订单的权限')
  return order
}

export const otherOpen = (work: WorkOrder) =>
  workOrdersOf(work.orderCode).filter((one) => one.id !== work.id && one.workStatus === WORK.open)
