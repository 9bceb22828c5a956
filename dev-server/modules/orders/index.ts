/*
 * Answers the app's requests about service orders: lists, appointments, notices and the smaller
 * data of an order's pages. A typical handler first gets the order for this user and role, then
 * reads it or changes it through the model, and reports a change of course with `move`. The
 * imports without names are needed for their effect: loading them registers their steps, controls
 * and handlers, which would be missing otherwise.
 */
import { ORDER } from '../../../src/api/records/states'
import {
  adminList,
  appointment,
  appointmentFail,
  appointmentStatus,
  checkwork,
  confirmvisittime,
  fuzzyList,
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
} from '../../../src/api/orders'
import { TASK_NAMES, type TaskType, BUSINESS } from '../../../src/api/records/order'
import type { ServiceOrderQuery, ServiceOrderRows } from '../../../src/api/records/serviceOrder'
import { date } from '../../../src/lib/date'
import { on, page, refuse, type Call } from '../../on'
import { collection } from '../../store'
import { isNewcomer } from '../workorders/life'
import { orderFor, orderOf, workOrderFor, workOrders } from '../workorders/model'
import {
  appoint,
  appointmentFailed,
  isAppointed,
  isOpen,
  orders,
  projectOf,
  projects,
  readBy,
  type Order,
} from './model'
import { findServiceOrders, serviceOrderRowOf } from './find'
import './announced'
import './costs'
import './fines'
import './flags'
import './maintenance'
import { move } from './moves'
import './news'
import { mayRead } from './papers'
import { orderToSee } from './pool'
import './provider'
import './results'
import './seed'
import './steps'

// `Object.entries` types its keys as plain strings, hence the cast.
on(getTaskType, () =>
  Object.entries(TASK_NAMES).map(([taskType, taskTypeName]) => ({
    taskType: taskType as TaskType,
    taskTypeName,
  })),
)

// ---- The provider's lists ----

const list = ({ data, user, role }: Call<ServiceOrderQuery>): ServiceOrderRows => {
  // Filtering comes before paging, so `total` counts all matches and not just those on this page.
  const { list, total } = page(findServiceOrders(user, role, data), data)
  // Rows are built only for the orders on the page, and the role decides which prices they
  // contain.
  return { list: list.map((order) => serviceOrderRowOf(order, role)), total }
}
// Both requests share one function, since `findServiceOrders` ignores a keyword that is missing or
// blank.
on(adminList, list)
on(fuzzyList, list)

// ---- The appointment with the customer ----

/** If the order has no work left, no appointment is needed. */
on(appointmentStatus, ({ data, user, role }) => {
  const order = orderFor(user, data.orderCode, role)
  return isAppointed(order) || !isOpen(order)
})

/**
 * The time is recorded before the step is reported, so that whatever follows from the step finds
 * the new appointment.
 */
function agree(order: Order, time: number): void {
  appoint(order, time)
  move(order, 'appoint')
}

on(appointment, ({ data, user, role }) =>
  agree(orderFor(user, data.orderCode, role), Number(data.confirmVisitTime)),
)

// Here the time comes as text with a space between day and hour. The "T" makes it the ISO form,
// which without a zone is read as local time: "09:30" stays half past nine where the server runs.
on(confirmvisittime, ({ data, user, role }) =>
  agree(orderFor(user, data.orderCode, role), Date.parse(String(data.confirmVisitTime).replace(' ', 'T'))),
)

on(appointmentFail, ({ data, user, role }) => {
  const { orderCode, problemType, problemDetails } = data
  const order = orderFor(user, orderCode, role)
  // Must be read before `appointmentFailed`, which can change it. The step is reported only when
  // the value turns from false to true, so further failures after a cancellation don't report it
  // again.
  const wasCancelled = order.customerCancelled
  appointmentFailed(order, user.id, problemType, problemDetails)
  if (order.customerCancelled && !wasCancelled) move(order, 'visitFails')
})

on(orderOperateFlag, ({ data, user, role }) => !orderFor(user, data.orderCode, role).customerCancelled)

// ---- Further data for the order's pages ----

on(ordercheckmenu, ({ data, user, role }) => {
  const { businessCategoryCode } = orderFor(user, data.orderCode, role)
  const MENU_PROJECT_CHANGE = businessCategoryCode === BUSINESS.project
  return { MENU_ORDER_ATTACH: true, MENU_WORK: true, MENU_SCAN: true, MENU_PROJECT_CHANGE }
})

/** Before a provider's first work order in a project, he is told that the maker must accept the work online. */
const isNewProvider = ({ projectCode, supplierId }: Order) =>
  !workOrders.find((work) => {
    // The state of the work order isn't looked at, so even a void one means that the provider is
    // no longer new to the project.
    const order = orderOf(work)
    return order.projectCode === projectCode && order.supplierId === supplierId
  })

on(isShouldCheck, ({ data, user, role }) => {
  // A work order's code takes precedence; the order is then found through it.
  const order = data.workOrderCode
    ? orderOf(workOrderFor(user, data.workOrderCode, role))
    : orderFor(user, data.orderCode, role)
  const { manager, assistant } = projectOf(order)
  return {
    shouldCheck: order.acceptOnline || (order.orderStatus === ORDER.toDispatch && isNewProvider(order)),
    projectManager: manager.name,
    projectManagerTelephone: manager.phone,
    projectAssistant: assistant.name,
    projectAssistantTelephone: assistant.phone,
  }
})

/** Whether this would be the engineer's first work order in the project. */
on(checkwork, ({ data, user, role }) =>
  isNewcomer(orderFor(user, data.orderCode, role), String(data.operatorId)) ? 1 : 0,
)

on(workorderReason, ({ data, user, role }) => {
  const work = workOrderFor(user, data.workOrderCode, role)
  // The order holds why it was returned, the work order why it was dismissed. Either, both or
  // neither can be there, and the answer has only the fields of those that are.
  const { returned } = orderOf(work)
  return {
    ...(returned && { orderBackTime: date(returned.time), orderBackDes: returned.reason }),
    ...(work.dismissed && {
      workOrderRejectTime: date(work.dismissed.time),
      workOrderRejectDes: work.dismissed.reason,
    }),
  }
})

// An unknown project gives an empty list, just like one that the user may not read.
on(projectAppNoticeList, ({ data, user }) =>
  mayRead(data.projectNo, user.id) ? (projects.get(data.projectNo)?.notices ?? []) : [],
)

/** Notices that are shown to each user only once. */
const told = collection<{ id: string }>('oneTimeNotices')
on(oneTimeNotice, ({ data, user }) => {
  // User and type together form the key, so each type is counted separately for each user: the
  // first request gets 1, later ones get 0.
  const id = `${user.id} ${data.noticeType}`
  if (told.get(id)) return 0
  told.add({ id })
  return 1
})

on(serviceInfoIsRead, ({ data, user, role }) => {
  const order = orderToSee(user, data.orderCode, role)
  const showType = Number(data.showType)
  // The set keeps a repeated request from adding a number twice: [1] and 2 give [1, 2], and
  // another 2 changes nothing. `sharedDetail` looks for 1 for the materials and 2 for the parcels.
  order.read[user.id] = [...new Set([...readBy(order, user), showType])]
})

on(serviceInfoQuotaItem, ({ data, user, role }) => orderToSee(user, data.taskNo, role).materials)

on(getWaterMarkConfig, ({ data, user, role }) => orderFor(user, data.orderCode, role).watermark)

on(queryTackPackage, ({ data }) => {
  const number = String(data.trackingNum ?? '').trim()
  if (!number) refuse('请输入快递单号')
  // Searches the parcels of all orders and takes the first match. A number that isn't found gives
  // an empty list of events, while an empty one is refused above.
  const parcel = orders.all().flatMap((order) => order.parcels.filter((one) => one.trackingNum === number))[0]
  return { data: parcel?.events ?? [] }
})
