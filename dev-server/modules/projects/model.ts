import { ORDER } from '../../../src/api/records/states'
import { FLOW, TASK_STATE, type FlowState, type TaskState } from '../../../src/api/records/project'
import type { FormItem } from '../../../src/api/records/form'
import { leadsTo } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { Role, User } from '../../who'
import { orders, type Order } from '../orders/model'
import { isMember, orderFor, workOrders, type WorkOrder } from '../workorders/model'

/**
 * A store of a chain, which is managed as a project. Its service order contains the provider, the price and the state;
 * its only work order, which has the store's number, contains the team. So all functions for orders also work for
 * projects. This record has only the additional fields.
 */
export interface ChildProject {
  /** The store's number. */
  networkNo: string
  /** The code of its service order. */
  taskNo: string
  /** The manager whom the provider has appointed. */
  managerId: string
  sceneName: string
  /** Several solutions are separated by commas. */
  solutionName: string
  /** The start of the work; the time of the maker's acceptance follows. */
  began: number | null
  accepted: number | null
  /** The file codes of the last handover. */
  fileList: string[]
  acceptList: string[]
  /** The history of the handover, the newest entry first. */
  records: { time: number; name: string; operate: string; description: string }[]
}

export const childProjects = collection<ChildProject>('childProjects', 'networkNo')

leadsTo.push((text) => {
  const project =
    childProjects.get(text) ?? (orders.get(text) && childProjects.find(({ taskNo }) => taskNo === text))
  return project ? [project.networkNo, project.taskNo] : []
})

export const orderOfProject = ({ taskNo }: Pick<ChildProject, 'taskNo'>): Order => orders.get(taskNo)!
/** The work order of the project; it exists from the start of the work. */
export const workOfProject = ({ networkNo }: ChildProject): WorkOrder | undefined =>
  workOrders.find((one) => one.workOrderCode === networkNo)

const FLOWS: Partial<Record<number, FlowState>> = {
  [ORDER.unassigned]: FLOW.unassigned,
  [ORDER.offered]: FLOW.toSign,
  [ORDER.working]: FLOW.working,
  [ORDER.branchAccepts]: FLOW.toAccept,
  [ORDER.done]: FLOW.done,
}
export const flowOf = (project: ChildProject): FlowState =>
  FLOWS[orderOfProject(project).orderStatus] ?? (project.managerId ? FLOW.toInterview : FLOW.toAppoint)

export const FLOW_NAMES: Record<FlowState, string> = {
  [FLOW.unassigned]: '待指派服务商',
  [FLOW.toSign]: '待签收',
  [FLOW.toAppoint]: '待任命项目经理',
  [FLOW.toInterview]: '待面试',
  [FLOW.working]: '执行中',
  [FLOW.toAccept]: '待验收',
  [FLOW.done]: '已完成',
}

/** Finds a project by the store's number or the order's code, for its team and the administrators of its provider. */
export function childProjectFor(user: User, name: unknown, role?: Role): ChildProject {
  const number = String(name ?? '')
  const project =
    childProjects.get(number) ??
    childProjects.find(({ taskNo }) => taskNo === number) ??
    refuse('子项目不存在')
  orderFor(user, project.taskNo, role)
  return project
}

/** Finds a project for somebody of its team, and refuses it if it isn't in progress. */
export function projectToWork(user: User, name: unknown): { project: ChildProject; work: WorkOrder } {
  const project = childProjectFor(user, name)
  const work = workOfProject(project)
  if (!work || !isMember(work, user.id)) refuse('您不是该项目的团队成员')
  checkWorking(project)
  return { project, work }
}

export function checkWorking(project: ChildProject): void {
  if (orderOfProject(project).locked) refuse('项目暂时不具备执行条件，请等待通知')
  const flow = flowOf(project)
  if (flow !== FLOW.working) refuse(`项目${FLOW_NAMES[flow]}，不能进行此操作`)
}

export const teamOf = (work?: WorkOrder): WorkOrder['attendList'] =>
  work ? [{ attendId: work.operatorId, isTemporary: 0 }, ...work.attendList] : []

// ---- Tasks ----

export interface TaskOrder {
  orderCode: string
  networkNo: string
  taskTypeId: string
  orderStatus: TaskState
  importance: '0' | '1' | '2'
  createTime: number
  start: number | null
  end: number | null
  content: string
  creatorId: string
  /** The person who decides on a later deadline. */
  approverId: string
  /** The ids of the people who were asked first; `handlersOf` answers those who are responsible now. */
  handlers: string[]
  delay: { end: number; reason: string; userId: string } | null
  hours: number
  templateName: string
  /** A task of the old layout, where a question is visible for exactly one value. */
  old: boolean
  /** JSON texts: the form with its answers, and the answers alone. */
  template: string
  answers: string
  /** The number of changes of the form; the time of the last one follows. */
  version: number
  changed: number | null
  files: { name: string; attachCode: string }[]
  began: number | null
  /** `by`: the person who has submitted it. */
  finish: { hours: string; time: string; remark: string; by: string } | null
  rating: { name: string; scores: string; content: string } | null
  /** Fields that only this kind of task has. */
  facts: Record<string, string | number>
  finance: Record<string, string | number> | null
  /** The code of the inspection whose failures this task corrects. */
  mends: string
  log: { time: number; name: string; operate: string; content: string }[]
}

export const taskOrders = collection<TaskOrder>('taskOrders', 'orderCode')
export const tasksOf = ({ networkNo }: Pick<ChildProject, 'networkNo'>) =>
  taskOrders.filter((one) => one.networkNo === networkNo)

export type Group = {
  title: string
  groupUniqueKey: string
  rightTaskItem: FormItem[]
  newCreate?: boolean
  copyId?: string
}

export function groupsOf({ template }: Pick<TaskOrder, 'template'>): Group[] {
  return template ? (JSON.parse(template) as Group[]) : []
}

export const isOver = ({ orderStatus }: TaskOrder) =>
  orderStatus === TASK_STATE.done || orderStatus === TASK_STATE.closed

/**
 * The people who are responsible for a task: those who were asked first and are still on the team, otherwise the team's
 * leader.
 */
export function handlersOf({ handlers, networkNo, orderStatus }: TaskOrder): string[] {
  const isOpenTask = orderStatus === TASK_STATE.toSign || orderStatus === TASK_STATE.working
  if (!isOpenTask) return handlers
  const team = teamOf(workOfProject(childProjects.get(networkNo)!)).map(({ attendId }) => attendId)
  const there = handlers.filter((id) => team.includes(id))
  return there.length ? there : team.slice(0, 1)
}

/** All tasks are finished, so the project can be handed over. */
export const isAcceptable = (project: ChildProject): boolean => {
  const tasks = tasksOf(project)
  return flowOf(project) === FLOW.working && tasks.length > 0 && tasks.every(isOver)
}
