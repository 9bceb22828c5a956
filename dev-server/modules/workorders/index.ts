/*
 * Answers the app's calls about work orders, from the list and the detail to completion and
 * rating. Handlers pass the calling user to the lookup, which decides what he may reach, and leave
 * the work to the model, rows, detail and life modules. The imports without names run for their
 * side effects, such as registering further handlers.
 */
import { WORK } from '../../../src/api/records/states'
import {
  checkItem,
  queryEvaluationByOrderCode,
  subTaskList,
  workorder,
  workOrderAppraise,
  workordercomplete,
  endOtherWorkOrder,
  findOtherOrder,
  getIsEvent,
  getQRCode,
  subOrderDetail,
} from '../../../src/api/workorders'
import { on, page, refuse } from '../../on'
import { newCode } from '../../store'
import { who } from '../../who'
import { checksOf, openWork } from '../orders/work'
import { isRated } from '../appraisals/model'
import { detailOf } from './detail'
import { orderFor, orderOf, otherOpen, workOrderFor, workOrdersOf } from './model'
import { complete } from './life'
import { findWorkOrders, rowOf } from './rows'
import './held'
import './history'
import './join'
import './seed'
import './seedProvider'
import './team'

// Rows are built after paging, so rowOf runs for the requested page alone.
on(subTaskList, ({ data, user, role }) => {
  const { list, total } = page(findWorkOrders(user, role, data), data)
  return { list: list.map(rowOf), total }
})

on(subOrderDetail, ({ data, user, role, origin }) =>
  detailOf(workOrderFor(user, data.id, role), user, origin),
)

// ---- Ending a work order ----

on(findOtherOrder, ({ data, user }) =>
  otherOpen(workOrderFor(user, data.workOrderCode)).map((one) => ({
    workOrderCode: one.workOrderCode,
    operationName: who(one.operatorId)?.name ?? '',
  })),
)

// The caller shows his right by the work order he leads, but those that otherOpen finds are the
// ones completed.
on(endOtherWorkOrder, ({ data, user }) => {
  const work = workOrderFor(user, data.workOrderCode)
  if (work.operatorId !== user.id) refuse('只有执行人可以提交工单')
  complete(...otherOpen(work))
})

on(workordercomplete, ({ data, user }) => {
  const work = workOrderFor(user, data.workOrderCode)
  // Belonging to the team is enough for workOrderFor, so the leading engineer is checked
  // separately, before anything changes.
  if (work.operatorId !== user.id) refuse('只有执行人可以完成工单')
  const order = orderOf(work)
  if (order.acceptOnline && !openWork(order).length) refuse('该订单需要在线验收，在线验收通过后才能提交工单')
  complete(work)
})

/** The items of the checks before the engineer's end, and before the provider's submission. */
on(workorder, ({ data, user, role }) => ({
  items: checksOf(orderOf(workOrderFor(user, data.workOrderCode, role)), 'end'),
}))
on(checkItem, ({ data, user, role }) => ({
  items: checksOf(orderFor(user, data.orderCode, role), 'feedback'),
}))

/** True for orders that were created by an event of a device, which has pages of its own. */
on(getIsEvent, ({ data, user }) => {
  // Called for its access check alone; the result isn't needed.
  orderFor(user, data.orderCode)
  return false
})

on(queryEvaluationByOrderCode, ({ data, user }) => {
  const works = workOrdersOf(orderFor(user, data.orderCode).orderCode)
  // One unrated finished work order is enough: with two finished and one rated, the answer is
  // still 1.
  return works.some((work) => work.workStatus === WORK.done && !isRated(work)) ? 1 : 0
})

on(workOrderAppraise, ({ data, user }) => isRated(workOrderFor(user, data.workOrderCode)))

on(getQRCode, ({ data, user, origin }) => {
  const work = workOrderFor(user, data.code)
  // Each operator keeps his own code, so asking again returns the same link. After a reassignment
  // the new operator gets another code, and the spread below preserves the earlier one.
  const code = work.ratingCodes?.[work.operatorId] ?? newCode()
  work.ratingCodes = { ...work.ratingCodes, [work.operatorId]: code }
  return `${origin}/wx/appraisal?code=${code}`
})
