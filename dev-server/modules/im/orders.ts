/*
 * Answers a chat's requests for orders: a list to choose from, the card of one order, and what is
 * needed to open it. Orders are looked up with the user and his role, through findServiceOrders
 * for lists and orderFor for a single code. List and card both go through chatOrder, so an order
 * looks the same in each.
 */
import { queryOrderProjectByCard, queryServiceOrder, queryWork } from '../../../src/api/im'
import { TASK } from '../../../src/api/records/order'
import type { ChatOrder } from '../../../src/api/records/contact'
import { on, page } from '../../on'
import { users, isAdministrator, type Role, type User } from '../../who'
import { findServiceOrders } from '../orders/find'
import { childProjects, flowOf } from '../projects/model'
import { commonFieldsOf } from '../orders/lists'
import { projects, stateName, type Order, type Project } from '../orders/model'
import { isMember, orderFor, workOrdersOf } from '../workorders/model'
import { accountOf, marksOfTeam, teams, userOf } from './model'

/** The orders in chats. */

export function chatOrder(order: Order): ChatOrder {
  const { orderCode, taskType, projectName, networkName, chainParkFlag, flowOrderStateName } =
    commonFieldsOf(order)
  return {
    orderCode,
    taskType,
    projectName,
    chainParkFlag: taskType === TASK.project ? '1' : chainParkFlag,
    taskTypeName: order.taskName,
    demandNetworkName: networkName,
    serviceName: users.find(({ supplierId }) => supplierId === order.supplierId)?.supplierName ?? '',
    orderStatusName: flowOrderStateName ?? stateName(order),
  }
}

/** The projects of a user's orders, each with the codes of these orders. */
export function projectsFor(user: User, role?: Role): { project: Project; codes: string[] }[] {
  // Groups the order codes by project first. The result then follows the sequence of the projects,
  // and a code without a project record drops out.
  const codes = new Map<string, string[]>()
  for (const { projectCode, orderCode } of findServiceOrders(user, role))
    codes.set(projectCode, [...(codes.get(projectCode) ?? []), orderCode])
  return projects
    .filter(({ projectCode }) => codes.has(projectCode))
    .map((project) => ({ project, codes: codes.get(project.projectCode)! }))
}

/** In a project's team: the orders of the project. With a person: the user's orders, first those on which both work. */
on(queryWork, ({ data, user, role }) => {
  accountOf(user)
  const team = data.tid ? teams.get(data.tid) : undefined
  // A project number in the request goes before that of the team. With neither, orders of all
  // projects stay in the list.
  const projectNo = data.projectNo || (team && marksOfTeam(team).projectNo)
  const other = data.accountId ? userOf(data.accountId) : undefined
  // Gives 1 or 0 so that the sort can subtract: a shared order against another gives 0 - 1 = -1
  // and moves ahead. Equal orders keep their sequence.
  const shared = ({ orderCode }: Order) =>
    Number(!!other && workOrdersOf(orderCode).some((work) => isMember(work, other.id)))
  const found = findServiceOrders(user, role, { keyword: String(data.keyword ?? '') })
    .filter((one) => !projectNo || one.projectCode === projectNo)
    .sort((a, b) => shared(b) - shared(a))
  // Pages are cut after sorting, so shared orders lead the whole list and not just their page.
  const { list, total } = page(found, data)
  return { list: list.map(chatOrder), total }
})

on(queryOrderProjectByCard, ({ data, user, role }) => chatOrder(orderFor(user, data.orderCode, role)))

/** Administrators get the service order, engineers their work order. */
on(queryServiceOrder, ({ data, user, role }) => {
  const order = orderFor(user, data.taskNo, role)
  const project = childProjects.find((one) => one.taskNo === order.orderCode)
  // Stays undefined for administrators and for users who are in none of the order's work orders;
  // the answer then carries the order code and isWork false.
  const work = isAdministrator(user, role)
    ? undefined
    : workOrdersOf(order.orderCode).find((one) => isMember(one, user.id))
  return {
    isWork: !!work,
    taskNo: work?.id ?? order.orderCode,
    businessCategoryCode: String(order.businessCategoryCode),
    exitQualityFlag: order.exitCheck,
    ...(project && { project: { networkNo: project.networkNo, flowOrderState: flowOf(project) } }),
  }
})
