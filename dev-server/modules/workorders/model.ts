import { WORK, DISPOSE, type WorkState, type DisposeState } from '../../../src/api/records/states'
import { refuse } from '../../on'
import { collection } from '../../store'
import { isAdministrator, type Role, type User } from '../../who'
import { visits, visitsOf } from '../attendance/records'
import { isAppointed, orders, type Order } from '../orders/model'

/** A work order: the part of a service order that one engineer leads. */
export interface WorkOrder {
  id: string
  workOrderCode: string
  orderCode: string
  /** The leading engineer. */
  operatorId: string
  /** His assistants. */
  attendList: { attendId: string; isTemporary: 0 | 1 }[]
  workStatus: WorkState
  createTime: number
  /** The provider's description for the engineer; empty if that of the service order counts. */
  workDes: string
  /** The deadline. */
  dueTime: number | null
  completeTime: number | null
  /** The provider has returned it. */
  dismissed: { time: number; reason: string } | null
  /** The completion check was requested. */
  qualityInspection: boolean
  /** The code in the invitation link. It is random, since the order's own code could be guessed. */
  invite?: string
  /**
   * The codes of the pages on which the customer rates the work, by the engineer who had finished it. A returned work
   * order may be finished by another one, who is rated for himself.
   */
  ratingCodes?: Record<string, string>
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

/**
 * The codes of all work orders in which somebody of the present team has signed in. Computed at once, since lists need
 * it for every row.
 */
export function everSigned(): Set<string> {
  const works = new Map(workOrders.all().map((work) => [work.workOrderCode, work]))
  const counts = ({ workOrderCode, userId }: { workOrderCode: string; userId: string }) => {
    const work = works.get(workOrderCode)
    return !!work && isMember(work, userId)
  }
  return new Set(visits.filter(counts).map(({ workOrderCode }) => workOrderCode))
}

export const orderOf = (work: WorkOrder): Order => orders.get(work.orderCode)!
/** The ids of the leading engineer and his assistants. */
export const membersOf = ({
  operatorId,
  attendList,
}: Pick<WorkOrder, 'operatorId' | 'attendList'>): string[] => [
  operatorId,
  ...attendList.map(({ attendId }) => attendId),
]
export const isMember = (work: WorkOrder, userId: string) => membersOf(work).includes(userId)

/** Administrators see the orders of their provider. */
export const administers = (order: Order, user: User, role?: Role) =>
  !!order.supplierId && order.supplierId === user.supplierId && isAdministrator(user, role)

/** Whether the user can see a work order: he is in its team, or administers its order. */
export const maySee = (work: WorkOrder, user: User, role?: Role) =>
  isMember(work, user.id) || administers(orderOf(work), user, role)

/** Whether the user can add people to the team: he must still work for the order's provider. */
export const bringsPeople = ({ supplierId }: Order, user: User) =>
  !!user.supplierId && user.supplierId === supplierId && user.isTemporary !== '1'

/** Finds a work order by its id or code, if the user may see it. */
export function workOrderFor(user: User, name: unknown, role?: Role): WorkOrder {
  const text = String(name ?? '')
  const work = workOrders.get(text) ?? workOrders.find((one) => one.workOrderCode === text)
  if (!work || work.workStatus === WORK.void) refuse('工单不存在或已作废')
  if (!maySee(work, user, role)) refuse('您不是该工单的执行人或协助人')
  return work
}

export const workOrdersOf = (orderCode: string) =>
  workOrders.filter((one) => one.orderCode === orderCode && one.workStatus !== WORK.void)

/** The leading engineer of an order, who is responsible for everything that is still open. */
export function leaderOf(orderCode: string): string | undefined {
  const works = workOrdersOf(orderCode)
  return (works.findLast(({ workStatus }) => workStatus === WORK.open) ?? works.at(-1))?.operatorId
}

/** The engineer at a site: the one who leads its newest open work order. */
export const leaderAt = (networkNo: string): string | undefined =>
  workOrders.all().findLast((work) => work.workStatus === WORK.open && orderOf(work).networkNo === networkNo)
    ?.operatorId

/**
 * The user has signed in on this order. Then he can submit what he has done there, whatever has happened to the order
 * since.
 */
export const wasThere = (orderCode: string, userId: string): boolean =>
  !!visits.find((one) => one.orderCode === orderCode && one.userId === userId)

/**
 * Finds a work order for signing out or writing the daily log. That is still possible after the user has left the team,
 * or after the work order was cancelled.
 */
export function workVisited(user: User, name: unknown): WorkOrder {
  const work = workOrders.find((one) => one.workOrderCode === name)
  return work && visitsOf(work.workOrderCode, user.id).length ? work : workOrderFor(user, name)
}

const seesOrder = (order: Order, user: User, role?: Role) =>
  administers(order, user, role) || workOrdersOf(order.orderCode).some((work) => isMember(work, user.id))

/** Finds a service order by its code, if the user may see it. */
export function orderFor(user: User, orderCode: unknown, role?: Role): Order {
  const order = orders.get(String(orderCode ?? '')) ?? refuse('订单不存在')
  if (!seesOrder(order, user, role)) refuse('您没有查看该订单的权限')
  return order
}

/** The user was at the site, but doesn't belong to the order any more. He sees only what he has reported himself. */
export function isPast(user: User, orderCode: string, role?: Role): boolean {
  const order = orders.get(orderCode)
  return !!order && wasThere(orderCode, user.id) && !seesOrder(order, user, role)
}

/**
 * Finds the order for something that the user reports from its site. Whoever was there may do so, whatever has happened
 * to the order since.
 */
export const orderToReport = (user: User, orderCode: unknown, role?: Role): Order =>
  wasThere(String(orderCode), user.id) ? orders.get(String(orderCode))! : orderFor(user, orderCode, role)

export const otherOpen = (work: WorkOrder) =>
  workOrdersOf(work.orderCode).filter((one) => one.id !== work.id && one.workStatus === WORK.open)
