import {
  appointment,
  appointmentFail,
  appointmentStatus,
  facilitatorOrder,
  getTaskType,
  getWaterMarkConfig,
  isShouldCheck,
  oneTimeNotice,
  ordercheckmenu,
  orderOperateFlag,
  projectAppNoticeList,
  queryTackPackage,
  serviceInfoIsRead,
  serviceInfoQuotaItem,
  workorderReason,
} from '../../../src/api/order'
import { TASK, type TaskType } from '../../../src/api/records/order'
import { date } from '../../../src/lib/date'
import { on, refuse } from '../../on'
import { step } from '../../scenarios'
import { collection } from '../../store'
import { orderFor, orderOf, workOrderFor } from '../workorders/model'
import {
  appoint,
  appointmentFailed,
  orders,
  projectOf,
  projects,
  siteOf,
  STATE,
  stateName,
  type Order,
} from './model'
import './seed'

const TASK_NAMES: Record<TaskType, string> = {
  [TASK.survey]: '勘测',
  [TASK.install]: '安装',
  [TASK.maintain]: '维护',
  [TASK.rectify]: '整改',
  [TASK.support]: '支持',
  [TASK.project]: '项目',
}

on(getTaskType, () =>
  Object.entries(TASK_NAMES).map(([taskType, taskTypeName]) => ({
    taskType: taskType as TaskType,
    taskTypeName,
  })),
)

// ---- The appointment with the customer ----

on(appointmentStatus, ({ data, user, role }) => !!orderFor(user, data.orderCode, role).confirmVisitTime)

on(appointment, ({ data, user, role }) => {
  appoint(orderFor(user, data.orderCode, role), Number(data.confirmVisitTime))
})

on(appointmentFail, ({ data, user, role }) => {
  const { orderCode, problemType, problemDetails } = data as Record<string, string>
  appointmentFailed(orderFor(user, orderCode, role), user.id, problemType ?? '', problemDetails ?? '')
})

on(orderOperateFlag, ({ data, user, role }) => !orderFor(user, data.orderCode, role).customerCancelled)

const AHEAD: number[] = [STATE.offered, STATE.toDispatch, STATE.toVisit, STATE.working]
const isAhead = (order: Order) => AHEAD.includes(order.orderStatus)

step('customerCancels', {
  title: '用户取消订单',
  records: () => orders.filter((order) => !order.customerCancelled && isAhead(order)).map(line),
  run: (orderCode) => {
    orders.get(orderCode)!.customerCancelled = true
  },
})

step('customerAgrees', {
  title: '用户同意继续',
  records: () => orders.filter((order) => order.customerCancelled).map(line),
  run: (orderCode) => {
    orders.get(orderCode)!.customerCancelled = false
  },
})

const line = (order: Order) => ({
  id: order.orderCode,
  title: `${order.orderCode} ${stateName(order)} ${siteOf(order).networkName}`,
})

// ---- What the order's pages ask beside its record ----

on(ordercheckmenu, ({ data, user, role }) => {
  orderFor(user, data.orderCode, role)
  return { MENU_ORDER_ATTACH: true, MENU_WORK: true, MENU_SCAN: true, MENU_PROJECT_CHANGE: false }
})

on(isShouldCheck, ({ data, user, role }) => {
  const order = data.workOrderCode
    ? orderOf(workOrderFor(user, data.workOrderCode, role))
    : orderFor(user, data.orderCode, role)
  const { manager, assistant } = projectOf(order)
  return {
    shouldCheck: order.acceptOnline,
    projectManager: manager.name,
    projectManagerTelephone: manager.phone,
    projectAssistant: assistant.name,
    projectAssistantTelephone: assistant.phone,
  }
})

step('acceptOnline', {
  title: '在线验收通过',
  records: () => orders.filter((order) => order.acceptOnline).map(line),
  run: (orderCode) => {
    orders.get(orderCode)!.acceptOnline = false
  },
})

on(workorderReason, ({ data, user, role }) => {
  const { returned } = orderOf(workOrderFor(user, data.workOrderCode, role))
  return returned ? { orderBackTime: date(returned.time), orderBackDes: returned.reason } : {}
})

on(projectAppNoticeList, ({ data }) => projects.get(data.projectNo)?.notices ?? [])

/** Distance notices and the like are told once to everybody. */
const told = collection<{ id: string }>('oneTimeNotices')
on(oneTimeNotice, ({ data, user }) => {
  const id = `${user.id} ${data.noticeType}`
  if (told.get(id)) return 0
  told.add({ id })
  return 1
})

on(serviceInfoIsRead, ({ data, user, role }) => {
  const order = orderFor(user, data.orderCode, role)
  const showType = Number(data.showType)
  if (!order.read.includes(showType)) order.read.push(showType)
})

on(serviceInfoQuotaItem, ({ data, user, role }) => orderFor(user, data.taskNo, role).materials)

on(getWaterMarkConfig, ({ data, user, role }) => orderFor(user, data.orderCode, role).watermark)

on(queryTackPackage, ({ data }) => {
  const number = String(data.trackingNum ?? '').trim()
  if (!number) refuse('请输入快递单号')
  const parcel = orders.all().flatMap((order) => order.parcels.filter((one) => one.trackingNum === number))[0]
  return { data: parcel?.events ?? [] }
})

/** Nobody has a maintenance project yet. */
on(facilitatorOrder, () => [])
