/** Maintenance orders that a provider writes himself, for the projects that he maintains. */
import {
  facilitatorOrder,
  creatMaintenance,
  getBizCode,
  getMaintenanceCheck,
  sopPreview,
} from '../../../src/api/orders'
import type { PlannedTask } from '../../../src/api/records/serviceOrder'
import { TASK } from '../../../src/api/records/order'
import { on, refuse } from '../../on'
import type { User } from '../../who'
import { beforePlan, maintainPlan } from '../sop/plans'
import type { TaskPlan } from '../sop/model'
import { orderMaintenance } from '../workorders/life'
import { isAdministrator } from '../../who'
import { orders, projectOf, projects, siteOf, type Order } from './model'

/** The provider's projects with their sites, and one order for each site. */
function worksOf(user: User): Map<string, Map<string, Order>> {
  // Maps a project code to its sites, and each site number to an order there. A later order
  // replaces an earlier one of the same site, so the last one in the collection remains.
  const found = new Map<string, Map<string, Order>>()
  // Without the test for an empty `supplierId`, a user who has no provider would match the orders
  // that have none, such as refused ones.
  for (const order of orders.filter((one) => !!user.supplierId && one.supplierId === user.supplierId)) {
    if (!found.has(order.projectCode)) found.set(order.projectCode, new Map())
    found.get(order.projectCode)!.set(order.networkNo, order)
  }
  return found
}

on(facilitatorOrder, ({ data, user, role }) => {
  // Other users get an empty list here, while writing an order is refused with a message.
  if (!isAdministrator(user, role)) return []
  const { projectName = '', projectNo, networkName = '' } = data
  return [...worksOf(user).values()].flatMap((sites) => {
    // There is at least one order, since a project's inner map is created only together with its
    // first entry.
    const [any] = sites.values()
    const project = projectOf(any!)
    if (projectNo && project.projectCode !== projectNo) return []
    if (!project.projectName.includes(projectName.trim())) return []
    // A project stays in the answer even if no site matches `networkName`; its list is then empty.
    const networkList = [...sites.values()]
      .map((order) => ({ networkNo: order.networkNo, networkName: siteOf(order).networkName }))
      .filter((one) => one.networkName.includes(networkName.trim()))
    return [{ projectNo: project.projectCode, projectName: project.projectName, networkList }]
  })
})

on(getBizCode, () => ({ businessCategoryId: '20', businessSubclassId: '2010' }))

/**
 * The id is derived from the project, so nothing has to be stored: for project "P1" it is "WH-P1",
 * and `creatMaintenance` can compute it again to compare.
 */
const planOf = (projectNo: string) => `WH-${projectNo}`

on(getMaintenanceCheck, ({ data, user }) => {
  const { projectNo } = data
  // A project where the provider has no orders gets the same refusal as one that doesn't exist.
  const project = worksOf(user).has(projectNo) ? projects.get(projectNo) : undefined
  if (!project) refuse('项目不存在')
  const { name: notesName, phone } = project.manager
  // With code "013" the message isn't a sentence but JSON with the manager's name and phone.
  if (!project.maintained) refuse(JSON.stringify({ notesName, phone }), '013')
  return { id: planOf(projectNo), sopId: `SOP-${projectNo}` }
})

/**
 * Numbers count from 1 within the prefix `of`: the second step of the first task in "M" gets the
 * id "M1-2". The prefixes "B" and "M" keep the two lists of the preview apart.
 */
const tasks = (plans: TaskPlan[], of: string): PlannedTask[] =>
  plans.map(({ name, steps }, place) => ({
    id: `${of}${place + 1}`,
    name,
    implementType: steps.map((step, index) => ({
      implementTypeId: `${of}${place + 1}-${index + 1}`,
      implementTypeName: step.name,
      implementExplain: step.explain,
      feedbackRequiredFlag: step.required ? '1' : '0',
    })),
  }))

on(sopPreview, () => ({
  mobilizationBeforeList: tasks(beforePlan(), 'B'),
  templateTasks: tasks(maintainPlan(), 'M'),
}))

on(creatMaintenance, ({ data, user, role }) => {
  if (!isAdministrator(user, role)) refuse('只有服务商管理员可以新建维护单')
  // The site must already have an order of this provider, since the new one takes over its
  // watermark.
  const last = worksOf(user).get(data.projectNo)?.get(data.networkNo) ?? refuse('请填写网点名称')
  // An id that was fetched for another project fails here, because it contains that project's
  // number.
  if (data.configId !== planOf(data.projectNo)) refuse('该项目尚未配置维护验收单和维护SOP')
  // "2027-06-05 09:00:00" becomes "2027-06-05T09:00:00", which is read as local time. A text that
  // can't be parsed gives NaN, which the next check refuses like a missing time.
  const [visit, end] = [data.arriveTimeRequire, data.finishTimeRequire].map((text) =>
    Date.parse(text.replace(' ', 'T')),
  )
  if (!visit || !end) refuse('请选择要求上门时间和完成时间')
  // Equal times pass; only an earlier end is refused.
  if (end < visit) refuse('要求完成时间不能早于上门时间')
  if (!data.taskDescription.trim()) refuse('请填写工单任务描述')
  const { operatorId, attendList = [] } = data.workOrder
  orderMaintenance(
    {
      taskType: TASK.maintain,
      taskName: '维护',
      supplierId: user.supplierId,
      projectCode: data.projectNo,
      networkNo: data.networkNo,
      creator: { name: user.name, phone: user.phone, account: user.domainAccount },
      orderDes: data.taskDescription.trim(),
      needVisitTime: visit,
      needCompletionTime: end,
      watermark: last.watermark,
      height: Number(data.ascentState) === 1 ? '登高作业' : '',
      safeFactor: Number(data.ascentState) === 1 ? data.safeFactor : '',
    },
    { operatorId, attendIds: attendList.map((one) => one.attendId), workDes: data.taskDescription.trim() },
  )
})
