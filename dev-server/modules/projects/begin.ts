/*
 * Builds child projects by calling the steps of the project life cycle, so that the records end up
 * as they do when users act. newProject adds the site, then the work order, then the project,
 * because the project keeps the order's code as its taskNo. begin takes such a project on to its
 * first day of work, and its result can be passed straight on.
 */
import { TASK } from '../../../src/api/records/order'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import type { User } from '../../who'
import { addSiteNear, createOrder } from '../orders/model'
import { dispatcher } from '../orders/seed'
import { appointManager, give, interview, join, signForProject } from './life'
import { childProjects, type ChildProject } from './model'

/** The chain whose stores are managed as projects. */
export const CHAIN = 'XM260041'

export interface Store {
  /** The number of days from today. */
  from?: number
  /**
   * Counted from today too, not from `from`: with the defaults -2 and 12, the order spans 14 days.
   */
  to?: number
  priceMode?: '10' | '20'
  amount?: number
}

/** Creates the project for a store. */
export function newProject(networkNo: string, networkName: string, more: Store = {}): ChildProject {
  const { from = -2, to = 12, priceMode = '10', amount = 12_800 } = more
  addSiteNear('WD0101', networkNo, networkName)
  const order = createOrder({
    taskType: TASK.project,
    taskName: '项目',
    supplierId: '',
    projectCode: CHAIN,
    networkNo,
    creator: dispatcher,
    orderDes:
      '新店开业前完成全部设备的安装与调试，开业时间以店长通知为准。施工请避开营业时间，材料由厂家直发门店。',
    needVisitTime: now() + from * DAY,
    needCompletionTime: now() + to * DAY,
    fixedVisit: true,
    priceMode,
    dispatchCost: amount,
  })
  return childProjects.add({
    networkNo,
    taskNo: order.orderCode,
    managerId: '',
    sceneName: '连锁门店',
    solutionName: '视频监控,客流统计,防盗报警',
    began: null,
    accepted: null,
    fileList: [],
    acceptList: [],
    records: [],
  })
}

/** Moves a project from the maker's offer to its first day of work. */
export function begin(project: ChildProject, manager: User, helpers: User[] = []): ChildProject {
  // The provider is taken from the manager, so the offer and the appointment can't name different
  // ones.
  give(project, manager.supplierId)
  signForProject(project)
  appointManager(project, manager.id)
  interview(project, true)
  for (const { id } of helpers) join(project, id)
  return project
}
