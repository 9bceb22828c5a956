/**
 * The actions of provider, engineers and maker for projects. Endpoints, seeds and the page `/dev` all use these
 * functions.
 */
import { UserRole } from '../../../src/lib/roles'
import { FLOW } from '../../../src/api/records/project'
import { WORK } from '../../../src/api/records/states'
import { now } from '../../clock'
import { refuse } from '../../on'
import { caller } from '../../store'
import { kindsOf, leadsProvider, managesEngineers, peopleOf, who, type User } from '../../who'
import { visitsOf } from '../attendance/records'
import { quantities } from '../goods/quantities'
import { tell } from '../notices/messages'
import { projectOf, siteOf } from '../orders/model'
import { checkMove, move } from '../orders/moves'
import { whenGone } from '../people/leaving'
import { leave } from '../workorders/life'
import { workOrders, type WorkOrder } from '../workorders/model'
import {
  FLOW_NAMES,
  checkWorking,
  childProjects,
  flowOf,
  isAcceptable,
  orderOfProject,
  teamOf,
  workOfProject,
  type ChildProject,
} from './model'

export const siteNameOf = (project: ChildProject) => siteOf(orderOfProject(project)).networkName

export const bossesOf = (project: ChildProject) =>
  peopleOf(orderOfProject(project).supplierId, managesEngineers).map(({ id }) => id)

/** Kinds of messages that open a project before the start of its work, and after it. */
const ASSIGNED = 70000
const RUNNING = 61785
const CHANGED = 61786
/** Also sends a notice, which refreshes open pages. A tap on it opens the messages. */
const rings = ({ networkNo }: ChildProject) => ({ noticeType: 24, networkNo })

// ---- Before the work ----

export function give(project: ChildProject, supplierId: string): void {
  // The move is checked before the candidates and before any change. Otherwise a refused move
  // would leave the order with a new provider but in its old state.
  const order = orderOfProject(project)
  checkMove(order, 'give')
  if (!candidatesOf(supplierId).length) refuse('该服务商没有可任命的工程师')
  order.supplierId = supplierId
  move(order, 'give')
  const { taskNo, networkNo } = project
  tell(bossesOf(project), {
    title: '新的项目服务单',
    content: `${siteNameOf(project)}已指派给贵单位，请签收并任命项目经理。`,
    scene: ASSIGNED,
    extCode: `orderCode=${taskNo}&networkNo=${networkNo}`,
    push: rings(project),
  })
}

/**
 * The state that follows isn't among `FLOWS`, so from here on `flowOf` decides by `managerId`
 * whether the project waits for an appointment or for the interview.
 */
export const signForProject = (project: ChildProject) => move(orderOfProject(project), 'takeOn')

export function rejectProject(project: ChildProject): void {
  const order = orderOfProject(project)
  checkMove(order, 'decline')
  // The refusal keeps the provider's id, so it must be recorded before the id is cleared.
  order.refusals.push({ time: now(), supplierId: order.supplierId, reason: '' })
  order.supplierId = ''
  move(order, 'decline')
}

/** The people who can lead a project. They must be engineers, since only these have the buttons for the work. */
export const candidatesOf = (supplierId: string) =>
  peopleOf(supplierId, (one) => one.isTemporary !== '1' && kindsOf(one).includes(UserRole.SERVICE_ENGINEER))

export function appointManager(project: ChildProject, engineer: unknown): void {
  const flow = flowOf(project)
  // An appointed manager can't simply be exchanged: as soon as `managerId` is set, `flowOf`
  // answers `toInterview`, and this check refuses. The field must first be emptied, by a failed
  // interview or by the manager's leaving.
  if (flow !== FLOW.toAppoint) refuse(`项目${FLOW_NAMES[flow]}，不能任命项目经理`)
  const chosen = candidatesOf(orderOfProject(project).supplierId).find(({ id }) => id === String(engineer))
  project.managerId = (chosen ?? refuse('只能任命本单位的工程师')).id
}

// A manager who leaves the provider before the work has begun is replaced. A project that has begun he can finish.
whenGone(({ person }) => {
  for (const project of childProjects.filter((one) => one.managerId === person.id && !one.began)) {
    project.managerId = ''
    tell(bossesOf(project), {
      title: '请重新任命项目经理',
      content: `${person.name}已离开，${siteNameOf(project)}需要新的项目经理。`,
      scene: ASSIGNED,
      extCode: `orderCode=${project.taskNo}&networkNo=${project.networkNo}`,
      push: rings(project),
    })
  }
})

export function interview(project: ChildProject, passed: boolean): void {
  if (flowOf(project) !== FLOW.toInterview) refuse('项目不在面试中')
  const name = siteNameOf(project)
  // In this state a manager is set. He is read before `managerId` is emptied, because both
  // messages below still need him.
  const manager = who(project.managerId)!
  if (!passed) {
    project.managerId = ''
    const { taskNo, networkNo } = project
    // He can't open the project any more, so the message has no link.
    tell(manager.id, {
      title: '项目经理面试未通过',
      content: `您未通过${name}的面试，项目将另行任命项目经理。`,
      push: { noticeType: 24, networkNo },
    })
    return tell(bossesOf(project), {
      title: '项目经理面试未通过',
      content: `${manager.name}未通过${name}的面试，请重新任命项目经理。`,
      scene: ASSIGNED,
      extCode: `orderCode=${taskNo}&networkNo=${networkNo}`,
      push: rings(project),
    })
  }
  const order = orderOfProject(project)
  project.began = now()
  // `workOfProject` finds the work order by the store's number, so this is its code. The manager
  // is the operator and isn't in `attendList`: `teamOf` puts the operator before that list, and he
  // would appear twice.
  workOrders.add({
    workOrderCode: project.networkNo,
    orderCode: project.taskNo,
    operatorId: manager.id,
    attendList: [],
    workStatus: WORK.open,
    createTime: now(),
    workDes: '',
    dueTime: order.needCompletionTime,
    completeTime: null,
    dismissed: null,
    qualityInspection: false,
  } as unknown as WorkOrder)
  // The order is moved after the work order has been added, so a project in the state `working`
  // has a team.
  move(order, 'begin')
  tell([manager.id, ...bossesOf(project)], {
    title: '项目开始执行',
    content: `${manager.name}已通过面试，${name}开始执行。`,
    scene: RUNNING,
    extCode: project.networkNo,
    push: rings(project),
  })
}

// ---- The team ----

export function join(project: ChildProject, id: string): void {
  const work = workOfProject(project) ?? refuse('项目尚未开始执行')
  // `teamOf` also contains the manager, so neither he nor somebody who has joined already is
  // entered twice.
  if (teamOf(work).some(({ attendId }) => attendId === id)) return
  work.attendList.push({ attendId: id, isTemporary: who(id)?.isTemporary === '1' ? 1 : 0 })
}

// ---- The end ----

const noted = (project: ChildProject, name: string, operate: string, description = '') =>
  void project.records.unshift({ time: now(), name, operate, description })

/** "发起验收" */
export function handOver(project: ChildProject, user: User, fileList: string[], acceptList: string[]): void {
  // The state is checked before the tasks. `isAcceptable` is false outside `working` too, and its
  // message about open tasks would then be misleading. It also refuses a project that has no
  // tasks.
  checkWorking(project)
  if (!isAcceptable(project)) refuse('有未完成或未关闭的任务单，不能发起验收!')
  // Only price mode 20 needs quantities, and only if the order has a record of them; without a
  // record the handover goes on.
  const amounts = quantities.get(project.taskNo)
  if (orderOfProject(project).priceMode === '20' && amounts && !amounts.sent)
    refuse('工量反馈未完成，请填写后再发起验收')
  if (!fileList.length) refuse('验收单不能为空')
  if (!acceptList.length) refuse('现场成果物不能为空')
  Object.assign(project, { fileList, acceptList })
  noted(project, user.name, '发起验收')
  // People who are still signed in at the site are signed out.
  leave(visitsOf(project.networkNo))
  move(orderOfProject(project), 'handOver')
  toldOf(project, '项目已发起验收', `${user.name}已为${siteNameOf(project)}发起验收。`)
}

/**
 * Tells the team and the provider's administrators, except whoever has made the current call.
 * Before the start of the work the team is empty, and only the administrators are told.
 */
const toldOf = (project: ChildProject, title: string, content: string) =>
  tell(
    [...teamOf(workOfProject(project)).map(({ attendId }) => attendId), ...bossesOf(project)].filter(
      (id) => id !== caller(),
    ),
    { title, content, scene: CHANGED, extCode: project.networkNo, push: rings(project) },
  )

export function sendBack(project: ChildProject, description: string): void {
  // The move comes first: if it is refused, neither the history nor a message tells of a return
  // that hasn't happened. The files of the handover stay until the next one replaces them.
  move(orderOfProject(project), 'sendBack')
  noted(project, projectOf(orderOfProject(project)).manager.name, '验收退回', description)
  toldOf(project, '项目验收被退回', `${siteNameOf(project)}的验收被退回：${description}`)
}

export function accept(project: ChildProject): void {
  const order = orderOfProject(project)
  move(order, 'takeOver')
  // This time also ends the counting of days and of lateness in `rows.ts`.
  project.accepted = now()
  const work = workOfProject(project)!
  Object.assign(work, { workStatus: WORK.done, completeTime: now() })
  noted(project, projectOf(order).manager.name, '验收通过', '资料齐全，同意验收。')
  toldOf(project, '项目验收通过', `${siteNameOf(project)}已通过验收。`)
}

/** "勿进场，等通知" */
export function lock(project: ChildProject, locked: boolean): void {
  // The lock is a mark on the order and doesn't change its state. `checkWorking` reads it, so a
  // locked project refuses work and handover, and can go on at the same point when it is unlocked.
  orderOfProject(project).locked = locked
  const name = siteNameOf(project)
  if (locked) toldOf(project, '项目暂勿进场', `${name}暂不具备执行条件，请等待通知。`)
  else toldOf(project, '项目可以进场', `${name}已具备执行条件。`)
}

export const seesAmount = leadsProvider
