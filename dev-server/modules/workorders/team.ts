/** The provider's choice of engineers and assistants. */
import { ORDER, WORK } from '../../../src/api/records/states'
import {
  getEngineerTeamPage,
  generateSupplierBacklog,
  subOrderAttend,
  subOrderCreate,
  subOrderModify,
  subOrderOperator,
  supplieraddAttend,
  supplierTempList,
  supplierTempListPark,
} from '../../../src/api/workorders'
import type { Dispatch } from '../../../src/api/records/workOrder'
import { on, page, refuse } from '../../on'
import { who, type Role, type User, isAdministrator } from '../../who'
import { tell } from '../notices/messages'
import { tellSent } from '../orders/announced'
import { projectOf, stateName, type Order } from '../orders/model'
import { administratorsOf, asAssistant, asOperator, engineersOf, leads, skillsOf } from '../people'
import { whenGone } from '../people/leaving'
import { changeTask, dispatch, takeOff, type Task } from './life'
import {
  administers,
  bringsPeople,
  isMember,
  orderFor,
  orderOf,
  workOrderFor,
  workOrders,
  workOrdersOf,
  type WorkOrder,
} from './model'

// ---- People who can be sent ----

const isTemporary = (person: User) => person.isTemporary === '1'
leads((by, person) =>
  workOrders
    .all()
    .some((work) => work.operatorId === by.id && isMember(work, person.id) && work.workStatus === WORK.open),
)

// Somebody who has left the provider can finish his work orders, but no longer invite others. Temporary engineers leave
// the team at once.
whenGone(({ person }) => {
  for (const work of workOrders.filter((one) => one.workStatus === WORK.open && isMember(one, person.id)))
    if (isTemporary(person)) takeOff(work, [person.id])
    else delete work.invite
})

/** How often the engineer has done similar work, or work in such a place. */
function experienceOf(person: User, order: Order) {
  const { secondBizName } = projectOf(order)
  const done = workOrders.filter((work) => {
    if (work.workStatus !== WORK.done || !isMember(work, person.id)) return false
    const other = orderOf(work)
    return other.taskName === order.taskName && projectOf(other).secondBizName === secondBizName
  })
  return [{ sceneName: secondBizName, schemeName: order.taskName, experienceNum: done.length }]
}

/** The provider's engineers; with an order, also their experience with such work. */
function choicesFor<T>(user: User, role: Role, orderCode: unknown, write: (person: User) => T) {
  if (!isAdministrator(user, role)) refuse('只有服务商管理员可以选择工程师')
  const order = orderCode ? orderFor(user, orderCode, role) : undefined
  return engineersOf(user.supplierId).map((person) => ({
    person,
    shown: { ...write(person), ...(order && { experienceList: experienceOf(person, order) }) },
  }))
}

on(subOrderOperator, ({ data, user, role }) =>
  choicesFor(user, role, data.orderCode, asOperator)
    .filter(({ person }) => !isTemporary(person))
    .map(({ shown }) => shown),
)

on(subOrderAttend, ({ data, user, role }) =>
  choicesFor(user, role, data.orderCode, asAssistant).map(({ shown }) => shown),
)

// ---- "派工", "修改任务" ----

const MOST_WORDS = 500

/** The certificates of people who are at work already aren't checked again. */
function taskOf({ operatorId, attendList = [], workDes, actualVisitTime }: Dispatch, work?: WorkOrder): Task {
  if (!workDes.trim()) refuse('工单任务描述不能为空，请检查！')
  if (workDes.length > MOST_WORDS) refuse(`工单任务描述最多${MOST_WORDS}个字符，请检查！`)
  for (const id of [operatorId, ...attendList.map((one) => one.attendId)]) {
    const person = who(id)
    if (person && !(work && isMember(work, person.id)) && skillsOf(person).isRecommend === 3)
      refuse(`${person.name}的证书已失效，暂不能派工`)
  }
  return { operatorId, attendIds: attendList.map((one) => one.attendId), workDes, dueTime: actualVisitTime }
}

/** Only people who act for the provider can send engineers; other engineers of the provider can only read the order. */
function ownOrder(user: User, orderCode: unknown, role: Role): Order {
  const order = orderFor(user, orderCode, role)
  if (!administers(order, user, role)) refuse('只有服务商管理员可以派工')
  return order
}

on(subOrderCreate, ({ data, user, role }) => {
  const order = ownOrder(user, data.orderCode, role)
  const task = taskOf(data)
  // A colleague may have sent somebody already. Further engineers can join only after the work has started.
  if (order.orderStatus === ORDER.toVisit) refuse(`订单已派工，当前${stateName(order)}，请返回查看`)
  const busy = workOrdersOf(order.orderCode).some(
    (work) => work.workStatus === WORK.open && work.operatorId === task.operatorId,
  )
  if (busy) refuse('该工程师在此订单已有进行中的工单')
  dispatch(order, task)
})

on(subOrderModify, ({ data, user, role }) => {
  const work = workOrderFor(user, data.id, role)
  ownOrder(user, work.orderCode, role)
  changeTask(work, taskOf(data, work))
})

/** Reminds the provider that an engineer must renew a certificate. */
on(generateSupplierBacklog, ({ data, user, role }) => {
  const order = ownOrder(user, data.orderCode, role)
  const person = engineersOf(user.supplierId).find((one) => one.id === data.engineerId)
  if (!person) refuse('只能选择本单位的工程师')
  const over = skillsOf(person)
    .certificationAuthList.filter((one) => !one.checkRes)
    .map((one) => one.name)
  if (!over.length) return
  for (const { id } of administratorsOf(order.supplierId))
    tell(id, {
      scene: 0,
      extCode: order.orderCode,
      title: '工程师证书待更新',
      content: `${person.name}的${over.join('、')}已到期，请提醒其及时更新，以免影响派工。`,
    })
})

// ---- The team of a work order ----

on(getEngineerTeamPage, ({ data, user, role }) => {
  const work = workOrderFor(user, data.workOrderCode, role)
  const members = work.attendList.map(({ attendId, isTemporary }) => ({ id: attendId, isTemporary }))
  if (String(data.searchOperator) === '1') members.unshift({ id: work.operatorId, isTemporary: 0 })
  const team = members.map(({ id, isTemporary }) => {
    const { attendName = '', attendPhone = '', attendIdCard = '' } = who(id) ? asAssistant(who(id)!) : {}
    return { id, attendId: id, attendName, attendPhone, attendIdCard, isTemporary }
  })
  return page(team, data)
})

/** The people who can be added as assistants. */
const helpersFor = (user: User, work?: WorkOrder) =>
  work && !bringsPeople(orderOf(work), user)
    ? []
    : engineersOf(user.supplierId).filter((one) => one.id !== work?.operatorId)

function helpers(user: User, keyword: unknown, work?: WorkOrder) {
  const text = String(keyword ?? '').trim()
  return helpersFor(user, work)
    .filter((one) => one.name.includes(text) || one.phone.includes(text))
    .map((one) => ({
      id: one.id,
      name: one.name,
      phone: one.phone,
      isTemporary: isTemporary(one) ? (1 as const) : (0 as const),
      ...skillsOf(one),
      ...(work && { experienceList: experienceOf(one, orderOf(work)) }),
    }))
}
on(supplierTempList, ({ data, user }) => helpers(user, data.keyword, workOrderFor(user, data.workOrderCode)))
on(supplierTempListPark, ({ data, user, role }) =>
  bringsPeople(orderFor(user, data.orderCode, role), user) ? helpers(user, data.keyword) : [],
)

/** Replaces the whole team; duplicates are ignored. */
on(
  supplieraddAttend,
  ({ data, user }) => {
    const work = workOrderFor(user, data.workOrder)
    if (!isMember(work, user.id)) refuse('您不是该工单的执行人或协助人')
    const ids = new Set(
      (data.attendList ?? []).map((one) => String(one.attendId)).filter((id) => id !== work.operatorId),
    )
    const gone = work.attendList.map(({ attendId }) => attendId).filter((id) => !ids.has(id))
    if (gone.length && work.operatorId !== user.id && !administers(orderOf(work), user))
      refuse('仅工单执行人和服务商管理员可以移除成员')
    const known = new Map(helpersFor(user, work).map((one) => [one.id, one]))
    const team = [...ids].map((id): WorkOrder['attendList'][0] => {
      // A member who has joined by an invitation may belong to another provider, and stays.
      const member = work.attendList.find((one) => one.attendId === id)
      if (member) return member
      const person = known.get(id) ?? refuse('只能选择本单位的工程师')
      if (skillsOf(person).isRecommend === 3) refuse(`${person.name}的证书已失效，暂不能协助`)
      return { attendId: person.id, isTemporary: isTemporary(person) ? 1 : 0 }
    })
    takeOff(work, gone)
    const isNew = (id: string) => !work.attendList.some(({ attendId }) => attendId === id)
    const added = [...ids].filter(isNew)
    work.attendList = team
    tellSent(work, orderOf(work), added)
  },
  { when: ({ chainParkFlag }) => chainParkFlag !== '1' },
)
