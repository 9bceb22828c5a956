import {
  checkItem,
  exitQualityInspection,
  getEngineerTeamPage,
  queryEvaluationByOrderCode,
  subTaskList,
  workorder,
  workOrderAppraise,
  workordercomplete,
} from '../../../src/api/order'
import type { ExitInspection } from '../../../src/api/records/attendance'
import {
  endOtherWorkOrder,
  findOtherOrder,
  getInventory,
  getIsEvent,
  getQRCode,
  subOrderDetail,
  supplieraddAttend,
  supplierTempList,
} from '../../../src/api/subOrder'
import { on, page, refuse } from '../../on'
import { kindsOf, users, who, type User } from '../../who'
import { idCardShown, skillsOf } from '../people'
import { checksOf } from '../orders/work'
import { appraisals } from './appraisal'
import { detailOf } from './detail'
import { isMember, orderFor, orderOf, otherOpen, workOrderFor, workOrdersOf, type WorkOrder } from './model'
import { complete, mayEnd } from './life'
import { findWorkOrders } from './rows'
import './held'
import './join'
import './seed'
import './seedProvider'

on(subTaskList, ({ data, user, role }) => page(findWorkOrders(user, role, data), data))

on(subOrderDetail, ({ data, user, role, origin }) =>
  detailOf(workOrderFor(user, data.id, role), user, origin),
)

// ---- The team ----

on(getEngineerTeamPage, ({ data, user, role }) => {
  const work = workOrderFor(user, data.workOrderCode, role)
  const team = work.attendList.map(({ attendId, isTemporary }) => {
    const person = who(attendId)
    return {
      id: attendId,
      attendId,
      attendName: person?.name ?? '',
      isTemporary,
      attendIdCard: idCardShown(attendId),
      attendPhone: person?.phone ?? '',
    }
  })
  return page(team, data)
})

/** Who can be asked to help. */
const helpersFor = (work: WorkOrder, user: User) =>
  users.filter(
    (one) =>
      one.supplierId === user.supplierId &&
      one.id !== work.operatorId &&
      kindsOf(one).some((kind) => kind === '1' || kind === '9'),
  )

on(supplierTempList, ({ data, user }) => {
  const work = workOrderFor(user, data.workOrderCode)
  const text = String(data.keyword ?? '').trim()
  return helpersFor(work, user)
    .filter((one) => one.name.includes(text) || one.phone.includes(text))
    .map((one) => ({
      id: one.id,
      name: one.name,
      phone: one.phone,
      isTemporary: one.isTemporary === '1' ? 1 : 0,
      ...skillsOf(one),
    }))
})

/** Takes the whole team as it is to be; a person named twice is one. */
on(supplieraddAttend, ({ data, user }) => {
  const work = workOrderFor(user, data.workOrder)
  if (!isMember(work, user.id)) refuse('您不是该工单的执行人或协助人')
  const ids = new Set(
    (data.attendList ?? []).map((one) => String(one.attendId)).filter((id) => id !== work.operatorId),
  )
  const helpers = new Map(helpersFor(work, user).map((one) => [one.id, one]))
  work.attendList = [...ids].map(
    (id) =>
      // Whoever came by an invitation may work for another provider, and stays.
      work.attendList.find((one) => one.attendId === id) ?? {
        attendId: (helpers.get(id) ?? refuse('只能选择本单位的工程师')).id,
        isTemporary: helpers.get(id)!.isTemporary === '1' ? 1 : 0,
      },
  )
})

// ---- The end ----

on(findOtherOrder, ({ data, user }) =>
  otherOpen(workOrderFor(user, data.workOrderCode)).map((one) => ({
    workOrderCode: one.workOrderCode,
    operationName: who(one.operatorId)?.name ?? '',
  })),
)

on(endOtherWorkOrder, ({ data, user }) => {
  const work = workOrderFor(user, data.workOrderCode)
  if (work.operatorId !== user.id) refuse('只有执行人可以提交工单')
  complete(...otherOpen(work))
})

on(exitQualityInspection, ({ data, user }): ExitInspection => {
  const order = orderFor(user, data.orderCode)
  if (!order.exitCheck) return { triggerLeave: 0 }
  const { name, phone, account } = order.creator
  return {
    triggerLeave: 1,
    currentUser: name,
    currentUserNotes: account,
    leaveCheckType: '1',
    isFree: false,
    tel: phone,
    leaveQualityState: '1',
    person: name,
    callUserInfo: null,
    calledUserInfo: null,
  }
})

mayEnd('exitCheck', (work) => orderOf(work).exitCheck && !work.qualityInspection && '该工单需先通过离场质检')

on(workordercomplete, ({ data, user }) => {
  const work = workOrderFor(user, data.workOrderCode)
  if (work.operatorId !== user.id) refuse('只有执行人可以完成工单')
  complete(work)
})

/** What is still to be done before the engineer's end, and before the provider's feedback. */
on(workorder, ({ data, user, role }) => ({
  items: checksOf(orderOf(workOrderFor(user, data.workOrderCode, role)), 'end'),
}))
on(checkItem, ({ data, user, role }) => ({
  items: checksOf(orderFor(user, data.orderCode, role), 'feedback'),
}))

/** Orders raised by an event of a device come with their pages. */
on(getIsEvent, ({ data, user }) => {
  orderFor(user, data.orderCode)
  return false
})

on(queryEvaluationByOrderCode, ({ data, user }) => {
  const works = workOrdersOf(orderFor(user, data.orderCode).orderCode)
  return works.some((work) => work.workStatus === 10 && !appraisals.get(work.workOrderCode)) ? 1 : 0
})

on(
  workOrderAppraise,
  ({ data, user }) => !!appraisals.get(workOrderFor(user, data.workOrderCode).workOrderCode),
)

on(
  getQRCode,
  ({ data, user, origin }) => `${origin}/wx/appraisal?code=${workOrderFor(user, data.code).workOrderCode}`,
)

/** Products are registered with the scanner's pages. */
on(getInventory, () => ({ list: [] }))
