/** What a provider can do with a service order, until he submits the result. */
import { UserRole } from '../../../src/lib/roles'
import { ORDER, WORK } from '../../../src/api/records/states'
import {
  grabDetailFn,
  grabSubmitFn,
  ordercheckordermenu,
  orderProductDetail,
  orderProjectDetail,
  orderSellDetail,
  reject as rejectOrder,
  rejectQuery,
  signin,
  refusedOrderReason,
} from '../../../src/api/orders'
import type { DispatchedWork, PoolOffer, ServiceOrderDetail } from '../../../src/api/records/serviceOrder'
import { date } from '../../../src/lib/date'
import { on, refuse, type Call } from '../../on'
import { who, type Role, type User } from '../../who'
import { visitsOf } from '../attendance/records'
import { hoursAt } from '../attendance/statistics'
import { asAssistant, asOperator } from '../people'
import { stepsOf } from '../sop/model'
import { reject, signFor } from '../workorders/life'
import {
  administers,
  DISPOSE_NAMES,
  disposeState,
  orderFor,
  workOrdersOf,
  type WorkOrder,
} from '../workorders/model'
import { TAX_RATE } from './costs'
import { sharedDetail } from './detail'
import { completedAt, pricesOf } from './find'
import { since } from './lists'
import { orders, projectOf, siteOf, stateName, type Order } from './model'
import { checksOf } from './work'
import { grab, isOffered, orderToSee } from './pool'

/** Finds an order for a user who acts for its provider; engineers of the provider can only read it. */
export function orderToAct({ user, role }: Pick<Call, 'user' | 'role'>, orderCode: unknown): Order {
  // Two gates: `orderFor` looks the order up for this user and role, then `administers` decides
  // whether he may change it. Signing, rejecting, feedback, cancelling and the work order actions
  // all come through here, while plain reading uses `orderFor` or `orderToSee`.
  const order = orderFor(user, orderCode, role)
  return administers(order, user, role) ? order : refuse('您没有操作该订单的权限')
}

/**
 * Null, undefined and 0 all become an empty text, so the answer never holds a date for a time that
 * isn't set.
 */
const written = (time: number | null | undefined) => (time ? date(time) : '')

function workOf(work: WorkOrder): DispatchedWork {
  // Attendees who can't be found as users are dropped. The operator has no such fallback and must
  // be a known user.
  const attends = work.attendList.flatMap(({ attendId }) => {
    const person = who(attendId)
    return person ? [asAssistant(person)] : []
  })
  const { operatorId, operatiorName, operatiorPhone, operatiorIdCard } = asOperator(who(work.operatorId)!)
  return {
    id: work.id,
    workOrderCode: work.workOrderCode,
    orderCode: work.orderCode,
    workDes: work.workDes,
    workStatus: work.workStatus,
    workStatusName: DISPOSE_NAMES[disposeState(work)],
    operatorId,
    operatiorName,
    operatiorPhone,
    operatiorIdCard,
    attendId: attends[0]?.attendId ?? '',
    attendName: attends[0]?.attendName ?? '',
    attends,
    actualVisitTime: written(work.dueTime),
    actualCompleteTime: written(work.completeTime),
    isSign: visitsOf(work.workOrderCode).length ? 1 : 0,
  }
}

/**
 * Decides the service type in the detail: 20 if the item ITEM_WORK is required for the feedback,
 * otherwise 10.
 */
const asksQuantities = (order: Order) =>
  checksOf(order, 'feedback').some((item) => item.id === 'ITEM_WORK' && item.required)

/** The customer's data are hidden until somebody has taken the order. */
const masked = ({ contact, contactTel }: { contact: string; contactTel: string }) => ({
  contact: contact.slice(0, 1) + '*'.repeat(Math.max(0, contact.length - 1)),
  contactTel: `${contactTel.slice(0, 3)}****${contactTel.slice(7)}`,
})

/**
 * Builds the one detail that three endpoints share, out of the order, its project, its site, its
 * work orders and their visits. Prices depend on the role, and contact data on whether the order
 * is still on offer to this user. Work hours are rounded to one decimal, so 2.34 becomes 2.3.
 */
function detailOf(order: Order, user: User, role: Role): ServiceOrderDetail {
  // `priceMode` is taken out of the shared fields, so it reaches the answer only if `pricesOf`
  // puts it there.
  const { priceMode: _, ...shared } = sharedDetail(order, { user })
  const project = projectOf(order)
  const works = workOrdersOf(order.orderCode)
  const visits = works.flatMap((work) => visitsOf(work.workOrderCode))
  // Without visits this is Infinity, which is no date; hence the checks of `visits.length` below.
  const first = Math.min(...visits.map((visit) => visit.in.time))
  const times = {
    needVisitTime: written(order.needVisitTime),
    confirmVisitTime: written(order.confirmVisitTime),
    needCompletionTime: written(order.needCompletionTime),
    actualVisitTime: visits.length ? date(first) : '',
    firstSignInTime: visits.length ? date(first) : '',
    actualCompletionTime: written(completedAt(order)),
  }
  // Later entries win, so the masked contact has to follow the shared fields. For an offered order
  // 13900000201 turns into 139****0201; for others the condition is false and spreads nothing.
  return {
    ...shared,
    ...pricesOf(order, role),
    ...times,
    ...(isOffered(order, user, role) && masked(siteOf(order))),
    id: order.orderCode,
    orderStatus: order.orderStatus,
    orderStatusName: stateName(order),
    orderTaskList: [{ taskName: order.taskName }],
    orderServiceTypeVO: { taskName: order.taskName, serviceType: asksQuantities(order) ? 20 : 10 },
    orderSource: order.orderSource,
    createdBy: order.creator.name,
    createDomainName: order.creator.account,
    bizRelationId: null,
    biz: project.secondBizName,
    firstBizId: String(order.businessCategoryCode),
    secondBizId: project.businessSceneCode,
    supplierId: order.supplierId,
    dotName: siteOf(order).networkName,
    toSupplierTime: since(order, ORDER.offered) ?? null,
    taxRate: `${TAX_RATE}%`,
    appointment: shared.appointment ? 1 : 0,
    lockArriveTime: order.fixedVisit ? '1' : '0',
    templateIsSop: stepsOf(order.orderCode).length > 0,
    qualityInspection: works.some((work) => work.qualityInspection),
    mobileServiceOutcomeRequired: order.outcomeDue,
    serviceOutcomeComplete: order.outcomeDone,
    workHour: Math.round(hoursAt(visits) * 10) / 10,
    workOrderFinishedNum: works.filter((work) => work.workStatus === WORK.done).length,
    workOrderList: works.map(workOf),
  }
}

// Uses `orderToSee` and not `orderToAct`, because a user may look at an order from the pool before
// he has taken it.
for (const detail of [orderProductDetail, orderProjectDetail, orderSellDetail])
  on(detail, ({ data, user, role }) => detailOf(orderToSee(user, data.orderCode, role), user, role))

on(ordercheckordermenu, ({ data, user, role }) => {
  // Called only for its refusal: whoever may not see the order gets no menu either.
  orderToSee(user, data.orderCode, role)
  return { MENU_ORDER_ATTACH: true, MENU_SCAN: true }
})

// ---- Accepting and rejecting ----

const offerOf = (order: Order): PoolOffer => ({
  taskNo: order.orderCode,
  taskTypeName: order.taskName,
  businessType: '',
  mustServiceProjectQuota: '1',
  serviceProjectQuotaType: order.priceMode === '20' ? '2' : '1',
  dispatchWtpListDTOS:
    order.priceMode === '20' ? [{ price: order.individualPrice, expectNum: 1, expectTotal: null }] : [],
  individualPrice: order.individualPrice,
  arriveTimeRequire: written(order.needVisitTime),
  finishTimeRequire: written(order.needCompletionTime),
})

// The request is a list, of which the first code counts. An unknown order, one already taken and
// one not offered to this user all get the same refusal.
on(grabDetailFn, ({ data, user, role }) => {
  const order = orders.get(data[0])
  return order && isOffered(order, user, role) ? offerOf(order) : refuse('该订单已被抢走，请选择其他订单')
})

on(grabSubmitFn, ({ data, user, role }) => {
  // `refuse` throws, so nothing below runs for other roles. From the request only `taskNo` is
  // used; a price sent along has no effect.
  if (role.roleDistribute !== UserRole.WT_ARTISAN) refuse('抢单池仅对途匠开放')
  grab(orders.get(data.taskNo) ?? refuse('订单不存在'), user)
})

on(signin, (call) => signFor(orderToAct(call, call.data.orderCode), call.user, call.role))

// The answer is one text with commas between the reasons, not a list.
on(refusedOrderReason, () => '时间不合适,费用不合适,工单难度大,不具备所需技术,人员已排满')

// `rejectOrder` is the endpoint and `reject` the change to the order; both have the same name in
// their own modules.
on(rejectOrder, (call) => reject(orderToAct(call, call.data.orderCode), call.data.description))

on(rejectQuery, ({ data, user, role }) => {
  // Reading is enough here, so those who can't act for the provider may also learn why the result
  // came back. An order that was never returned has no `returned`, and that value is passed on as
  // it is.
  const { returned } = orderFor(user, data.orderCode, role)
  return returned && { creationTime: date(returned.time), operateDes: returned.reason }
})
