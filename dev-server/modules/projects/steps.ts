/** The actions of the maker's staff for projects, on the page `/dev`. */
import { FLOW, TASK_STATE } from '../../../src/api/records/project'
import { makerSteps } from '../../scenarios'
import { users, who } from '../../who'
import { begin, CHAIN, newProject, type Store } from './begin'
import { check, everything, short, survey } from './forms'
import { accept, candidatesOf, give, interview, lock, siteNameOf, sendBack } from './life'
import {
  childProjects,
  flowOf,
  FLOW_NAMES,
  isOver,
  orderOfProject,
  taskOrders,
  type ChildProject,
  type Group,
  type TaskOrder,
} from './model'
import {
  acceptTask,
  closeTask,
  decideDelay,
  projectOfTask,
  raise,
  remind,
  returnTask,
  stateNameOf,
} from './tasks'

const step = makerSteps('项目')

/**
 * Fields that this step uses itself. The remaining ones of `Store` are passed on to `newProject`
 * unchanged.
 */
interface NewStore {
  networkName?: string
  /** The provider of this person gets the project. People can be given by any of their names. */
  offeredTo?: string
  /**
   * Without a manager the project isn't begun, and `helpers` has no effect.
   */
  manager?: string
  helpers?: string[]
}

/**
 * Gives a function, so the list is built from the current projects when it is called and not when
 * the module loads. The id is the `networkNo`, by which `projectNamed` finds the project again.
 * The order is reversed, which puts the projects added last at the top.
 */
const projectsWhere = (which: (project: ChildProject) => boolean) => () =>
  childProjects
    .filter(which)
    .map((project) => ({
      id: project.networkNo,
      title: `${project.networkNo} ${FLOW_NAMES[flowOf(project)]} ${siteNameOf(project)}`,
    }))
    .reverse()

/**
 * The same for tasks, with the `orderCode` as the id for `taskNamed`.
 */
const tasksWhere = (which: (task: TaskOrder) => boolean) => () =>
  taskOrders
    .filter(which)
    .map((task) => ({
      id: task.orderCode,
      title: `${task.orderCode} ${stateNameOf(task)} ${siteNameOf(projectOfTask(task))} ${task.content}`,
    }))
    .reverse()

/**
 * The ids are expected to come from the lists above; an unknown one gives undefined despite the
 * type.
 */
const projectNamed = (id: string) => childProjects.get(id)!
const taskNamed = (id: string) => taskOrders.get(id)!

/** With a manager, the work starts at once. */
step('newProject', {
  title: '新建子项目',
  records: () => [{ id: CHAIN, title: '青禾书局门店改造' }],
  run: (
    _chain,
    { networkName, offeredTo, manager, helpers = [], ...more }: Store & NewStore = {},
  ): { networkNo: string; taskNo: string } => {
    // Numbered by how many projects exist: with 40 of them, the next is WD76040. The number stays
    // unique as long as projects are only added.
    const number = `WD76${String(childProjects.size).padStart(3, '0')}`
    const project = newProject(number, networkName ?? `青禾书局${childProjects.size}号店`, more)
    // The person merely stands for the provider; the project goes to the `supplierId`.
    if (offeredTo) give(project, who(offeredTo)!.supplierId)
    if (manager)
      begin(
        project,
        who(manager)!,
        helpers.map((name) => who(name)!),
      )
    // Both numbers are returned, so that a caller can go on with the project under either.
    return { networkNo: project.networkNo, taskNo: project.taskNo }
  },
})

step('giveProject', {
  title: '指派项目',
  records: projectsWhere((project) => flowOf(project) === FLOW.unassigned),
  // A getter, so the providers are worked out on reading and not while the module loads. The map
  // keeps one entry for each `supplierId`, however many users a provider has, and providers
  // without candidates are left out.
  get ways() {
    const providers = new Map(
      users
        .filter(({ supplierId }) => candidatesOf(supplierId).length > 0)
        .map((one) => [one.supplierId, one.supplierName]),
    )
    return [...providers].map(([supplierId, supplierName]) => ({
      title: supplierName.slice(0, 6),
      more: { supplierId },
    }))
  },
  run: (id, { supplierId }: { supplierId: string }) => give(projectNamed(id), supplierId),
})

step('interview', {
  title: '面试项目经理',
  records: projectsWhere((project) => flowOf(project) === FLOW.toInterview),
  ways: [
    { title: '通过', more: { passed: true } },
    { title: '不通过', more: { passed: false } },
  ],
  run: (id, { passed = true }: { passed?: boolean }) => interview(projectNamed(id), passed),
})

/**
 * The kinds of tasks that can be raised here, by `taskTypeId`. The groups are functions, so the
 * form is built anew for each task.
 */
const RAISED: Record<string, { name: string; content: string; groups: () => Group[] }> = {
  3: { name: '现场勘测', content: '逐层勘测门店，记录弱电条件。', groups: survey },
  4: { name: '现场质检', content: '检查全部点位的安装质量。', groups: check },
  5: { name: '试点实施', content: '安装设备并与店长交接。', groups: everything },
  8: { name: '系统调试', content: '调试录像与客流统计。', groups: () => short('调试') },
}

step('raiseTask', {
  title: '下达项目任务',
  records: projectsWhere((project) => flowOf(project) === FLOW.working && !orderOfProject(project).locked),
  ways: Object.entries(RAISED).map(([taskTypeId, { name }]) => ({ title: name, more: { taskTypeId } })),
  // A kind that isn't in `RAISED` throws on the next line, before a task is created.
  run: (id, { taskTypeId = '3', handlers }: { taskTypeId?: string; handlers?: string[] }) => {
    const { content, groups } = RAISED[taskTypeId]!
    // Without handlers this is undefined and spreads to nothing, so `raise` uses the project's
    // manager. Passing a `handlers` key with the value undefined would instead overwrite that
    // default.
    const named = handlers && { handlers: handlers.map((name) => who(name)!.id) }
    const given = { taskTypeId, content, groups: groups(), ...named }
    return raise(projectNamed(id), given).orderCode
  },
})

step('acceptTask', {
  title: '验收项目任务',
  records: tasksWhere(({ orderStatus }) => orderStatus === TASK_STATE.toAccept),
  ways: [
    { title: '通过', more: { passed: true } },
    { title: '退回', more: { passed: false } },
  ],
  // The reason matters just for a return; an acceptance ignores it.
  run: (id, { passed = true, reason = '照片不清晰，请补拍。' }: { passed?: boolean; reason?: string }) =>
    passed ? acceptTask(taskNamed(id)) : returnTask(taskNamed(id), reason),
})

// Restricted to tasks on which the provider still has to act. `remind` itself doesn't test the
// state, so this list is what keeps submitted and finished tasks out.
step('remindTask', {
  title: '提醒任务即将到期',
  records: tasksWhere(
    ({ orderStatus }) => orderStatus === TASK_STATE.toSign || orderStatus === TASK_STATE.working,
  ),
  run: (id) => remind(taskNamed(id)),
})

// `closeTask` refuses a task that is over, so such tasks aren't listed.
step('closeTask', {
  title: '关闭项目任务',
  records: tasksWhere((task) => !isOver(task)),
  run: (id) => closeTask(taskNamed(id)),
})

// A pending request is dropped when the task is submitted or closed, and the task then leaves this
// list.
step('decideDelay', {
  title: '审批任务延期',
  records: tasksWhere(({ delay }) => !!delay),
  ways: [
    { title: '同意', more: { agreed: true } },
    { title: '驳回', more: { agreed: false } },
  ],
  run: (id, { agreed = true }: { agreed?: boolean }) => decideDelay(taskNamed(id), agreed),
})

// A project sent back can be handed over again and then appears here once more.
step('acceptProject', {
  title: '验收项目',
  records: projectsWhere((project) => flowOf(project) === FLOW.toAccept),
  ways: [
    { title: '通过', more: { passed: true } },
    { title: '退回', more: { passed: false } },
  ],
  run: (
    id,
    { passed = true, reason = '验收单缺少店长签字，请补齐。' }: { passed?: boolean; reason?: string },
  ) => (passed ? accept(projectNamed(id)) : sendBack(projectNamed(id), reason)),
})

// Relies on the numeric order of `FLOW`, where the values below `done` are the unfinished states.
// Both ways are offered whatever the present state of the lock.
step('lockProject', {
  title: '锁定或解锁项目',
  records: projectsWhere((project) => flowOf(project) < FLOW.done),
  ways: [
    { title: '锁定', more: { locked: true } },
    { title: '解锁', more: { locked: false } },
  ],
  run: (id, { locked = true }: { locked?: boolean }) => lock(projectNamed(id), locked),
})
