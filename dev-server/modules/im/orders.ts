import { queryOrderProjectByCard, queryServiceOrder, queryWork } from '../../../src/api/im'
import type { ChatOrder } from '../../../src/api/records/contact'
import { on, page } from '../../on'
import { kindsOf, type User } from '../../who'
import { orders, projectOf, siteOf, stateName, type Order } from '../orders/model'
import { isMember, maySee, orderFor, workOrders, workOrdersOf } from '../workorders/model'
import { accountOf, teams, userOf } from './model'
import { marksOfTeam } from './search'

/** Orders of which chats speak. */

const orderRecord = (order: Order): ChatOrder => ({
  orderCode: order.orderCode,
  taskType: order.taskType,
  taskTypeName: order.taskName,
  projectName: projectOf(order).projectName,
  demandNetworkName: siteOf(order).networkName,
  serviceName: order.taskSubcategory,
  orderStatusName: stateName(order),
  chainParkFlag: '0',
})

/** The orders that somebody may see, the newest first. */
const ordersOf = (user: User) => {
  const mine = new Set(
    workOrders.filter((work) => work.workStatus !== 30 && maySee(work, user)).map((work) => work.orderCode),
  )
  return orders.filter((one) => mine.has(one.orderCode)).reverse()
}

/** With somebody: orders on which he works too, first. In a project's team: those of the project. */
on(queryWork, ({ data, user }) => {
  accountOf(user)
  const word = String(data.keyword ?? '').trim()
  const team = data.tid ? teams.get(data.tid) : undefined
  const projectNo = data.projectNo || (team && marksOfTeam(team).projectNo)
  const other = data.accountId ? userOf(data.accountId) : undefined
  const shared = (order: Order) =>
    !!other && workOrdersOf(order.orderCode).some((work) => isMember(work, other.id))
  const found = ordersOf(user)
    .filter((one) => !projectNo || one.projectCode === projectNo)
    .map((order) => ({ shown: orderRecord(order), shared: shared(order) }))
    .filter(({ shown }) => Object.values(shown).some((text) => text.includes(word)))
    .sort((a, b) => Number(b.shared) - Number(a.shared))
  return page(
    found.map(({ shown }) => shown),
    data,
  )
})

on(queryOrderProjectByCard, ({ data, user }) => orderRecord(orderFor(user, data.orderCode)))

on(queryServiceOrder, ({ data, user }) => {
  const order = orderFor(user, data.taskNo)
  const work = workOrdersOf(order.orderCode).find((one) => isMember(one, user.id))
  const administrates = kindsOf(user).some((kind) => ['0', '2'].includes(kind))
  return {
    isWork: !!work && !administrates,
    taskNo: order.orderCode,
    businessCategoryCode: String(order.businessCategoryCode),
    exitQualityFlag: order.exitCheck ? 1 : 0,
    id: work?.id ?? '',
    operatorId: work?.operatorId ?? '',
  }
})
