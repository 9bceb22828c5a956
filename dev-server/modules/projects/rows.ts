/** Projects and their tasks in the form for the app's pages. */
import { FORM, type Checkup, type FormFile, type FormItem } from '../../../src/api/records/form'
import {
  FLOW,
  NETWORK,
  TASK_STATE,
  type NetworkState,
  type ProjectDetail,
  type ProjectItem,
  type TaskDetail,
  type TaskItem,
} from '../../../src/api/records/project'
import {
  durationStateOptions,
  importanceOptions,
  taskTypeOptions,
} from '../../../src/lib/orders/projectTasks'
import { date } from '../../../src/lib/date'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { who, type Role, type User } from '../../who'
import { openVisit } from '../attendance/records'
import { madeOnce, storedFiles } from '../files'
import { filesOf } from '../files/answers'
import { quantities } from '../goods/quantities'
import { papersOf } from '../orders/papers'
import { projectOf, readBy, siteOf } from '../orders/model'
import { isMember } from '../workorders/model'
import { seesAmount } from './life'
import {
  FLOW_NAMES,
  flowOf,
  groupsOf,
  handlersOf,
  isAcceptable,
  isOver,
  orderOfProject,
  tasksOf,
  workOfProject,
  type ChildProject,
  type TaskOrder,
} from './model'
import { projectOfTask, stateNameOf, typeNames } from './tasks'

const day = (time: number | null) => (time ? date(time, 'yyyy-MM-dd') : '')
const minute = (time: number | null) => (time ? date(time) : '')
/**
 * Started days count as whole ones, and the least is one: 25 hours are 2 days, and two equal times
 * are 1 day.
 */
const days = (from: number, to: number) => Math.max(1, Math.ceil((to - from) / DAY))

const STATES: Partial<Record<number, NetworkState>> = {
  [FLOW.working]: NETWORK.working,
  [FLOW.toAccept]: NETWORK.toAccept,
  [FLOW.done]: NETWORK.done,
}
/** Undefined before the start of the work: such projects are only in the lists of service orders. */
export const networkStateOf = (project: ChildProject): NetworkState | undefined => STATES[flowOf(project)]

const NAMES: Record<NetworkState, string> = {
  [NETWORK.working]: '交付中',
  [NETWORK.toAccept]: '待验收',
  [NETWORK.done]: '已完成',
}

/**
 * A deadline counts only while somebody has to sign or work. A task that has been submitted isn't
 * late any more, even if its end has passed, and one without an end never is.
 */
const isLate = (task: TaskOrder) =>
  (task.orderStatus === TASK_STATE.toSign || task.orderStatus === TASK_STATE.working) &&
  !!task.end &&
  task.end < now()

const isProjectLate = (project: ChildProject) => {
  const { needCompletionTime } = orderOfProject(project)
  // An accepted project is measured at its acceptance, so one that was finished in time doesn't
  // become late afterwards. Without a date of completion it isn't late.
  return !!needCompletionTime && needCompletionTime < (project.accepted ?? now())
}

export function projectItem(project: ChildProject): ProjectItem {
  const order = orderOfProject(project)
  const { needVisitTime: from, needCompletionTime: to } = order
  // Progress is rounded down, so it reaches 100 only when no task is left: 2 of 3 tasks give 66.
  // Without tasks it is 0. The days needed so far run until the acceptance, or until now while it
  // is missing.
  const tasks = tasksOf(project)
  const count = (state: number) => tasks.filter(({ orderStatus }) => orderStatus === state).length
  // `networkStateOf` is undefined before the start of the work, but the item needs a state and a
  // name, so such a project appears here as `working`. `listedProject` adds the exact state from
  // `flowOf`.
  const state = networkStateOf(project) ?? NETWORK.working
  return {
    taskNo: project.taskNo,
    networkNo: project.networkNo,
    networkName: siteOf(order).networkName,
    isOverdue: isProjectLate(project),
    priceMode: order.priceMode,
    hopeDay: from && to ? days(from, to) : 0,
    expectStartTime: day(from),
    expectEndTime: day(to),
    actualDay: project.began ? days(project.began, project.accepted ?? now()) : 0,
    interviewTime: day(project.began),
    acceptTime: day(project.accepted),
    networkStatus: state,
    networkStatusName: NAMES[state],
    progress: tasks.length ? Math.floor((tasks.filter(isOver).length / tasks.length) * 100) : 0,
    waitSignCount: count(TASK_STATE.toSign),
    executeCount: count(TASK_STATE.working),
    acceptCount: count(TASK_STATE.toAccept),
    sceneName: project.sceneName,
    solutionName: project.solutionName,
    payLockFlag: order.locked ? '1' : '0',
  }
}

/** The fields of a project in the provider's lists of orders. */
export function listedProject(project: ChildProject) {
  // The manager in this list is the maker's, from the order's project, and not the `managerId`
  // that the provider has appointed.
  const order = orderOfProject(project)
  const { hopeDay, expectStartTime, expectEndTime } = projectItem(project)
  const flow = flowOf(project)
  return {
    hopeDay,
    expectStartTime,
    expectEndTime,
    projectManager: projectOf(order).manager.name,
    flowOrderState: flow,
    flowOrderStateName: FLOW_NAMES[flow],
  }
}

/** The quoted services without prices, as a document. */
function serviceListOf(project: ChildProject): string {
  const rows = quantities.get(project.taskNo)?.rows ?? []
  if (!rows.length) return ''
  const lines = rows.map(({ service, brand, standard, planned, unit }) => {
    const what = [service, brand, standard].filter(Boolean).join(' ')
    // The first column of the table is narrow.
    return `${planned}${unit}|${what}`
  })
  // A page holds 14 lines. 30 services make three pages, the last with 2 lines, since `slice`
  // stops at the end of the list.
  const text = (page: number) => lines.slice(page * 14, page * 14 + 14)
  const title = `${siteOf(orderOfProject(project)).networkName.slice(0, 14)} 服务清单`
  const pdf = Array.from({ length: Math.ceil(lines.length / 14) }, (_, page) => ({ title, text: text(page) }))
  return madeOnce(`服务清单 ${project.taskNo} ${lines.length}.pdf`, { pdf })
}

/**
 * The amount is spread in only for those whom `seesAmount` admits. For others the field is absent,
 * not empty or 0.
 */
export function projectDetail(project: ChildProject, user: User, role?: Role): ProjectDetail {
  const order = orderOfProject(project)
  const { manager, projectCode } = projectOf(order)
  const site = siteOf(order)
  const flow = flowOf(project)
  const work = workOfProject(project)
  // Only a member of the team can sign in, and only while the project is `working`; before that
  // there is no work order at all. `isSign` and `isSignOut` build on this: at most one of them is
  // true, and for others both are false.
  const works = flow === FLOW.working && !!work && isMember(work, user.id)
  const signedIn = works && !!openVisit(project.networkNo, user.id)
  const papers = papersOf(projectCode)
  const read = readBy(order, user)
  const tasks = tasksOf(project)
  return {
    ...projectItem(project),
    projectNo: projectCode,
    flowOrderState: flow,
    flowOrderStateName: FLOW_NAMES[flow],
    endUserAddress: site.area.join('') + site.address,
    endUserContact: site.contact,
    endUserPhone: site.contactTel,
    projectManager: manager.account,
    projectManagerNotes: manager.name,
    projectManagerPhone: manager.phone,
    networkExplain: order.orderDes,
    taskCount: tasks.length,
    overdueCount: tasks.filter(isLate).length,
    ...(seesAmount(user, role) && { amount: order.dispatchCost }),
    networkFile: papers[0] ? { attachName: papers[0].name } : null,
    fileCount: papers.length,
    quoteItemImgCode: serviceListOf(project),
    serviceItemRead: read.includes(0),
    materialItem: read.includes(1),
    logistic: read.includes(2),
    projectFile: read.includes(3),
    isAccept: isAcceptable(project),
    quantitySubmitted: !!quantities.get(project.taskNo)?.sent,
    isSign: works && !signedIn,
    isSignOut: signedIn,
  }
}

// ---- Tasks ----

const typeNameOf = (id: string) =>
  taskTypeOptions.find(({ key }) => key === id)?.name ?? typeNames[id] ?? '其他'

const named = (options: { key: string; name: string }[], code: string) =>
  options.find(({ key }) => key === code)?.name ?? ''

export function durationOf(task: TaskOrder): string {
  // 2 means late, 1 less than a day left, 0 neither. Lateness is asked first, since a passed end
  // is also less than a day away. A task that waits for acceptance can't get 2, so after its end
  // it has 1.
  if (isLate(task)) return '2'
  return !isOver(task) && !!task.end && task.end - now() < DAY ? '1' : '0'
}

const names = (ids: string[]) =>
  ids
    .map((id) => who(id)?.name)
    .filter(Boolean)
    .join('、')

/**
 * `facts` comes after the address and before the fixed fields. So a kind of task can bring its own
 * `addressDetail`, but can't replace the code, the state or the names. While a task waits for
 * acceptance, `dealUserNotes` names the maker's manager, who has to act next, and not the
 * handlers.
 */
export function taskItem(task: TaskOrder): TaskItem {
  const order = orderOfProject(projectOfTask(task))
  const site = siteOf(order)
  const durationState = durationOf(task)
  const typeName = typeNameOf(task.taskTypeId)
  return {
    addressDetail: site.area.join('') + site.address,
    ...task.facts,
    orderCode: task.orderCode,
    taskName: `${site.networkName}${typeName}`,
    taskTypeId: task.taskTypeId,
    taskTypeName: typeName,
    dealUserNotes:
      task.orderStatus === TASK_STATE.toAccept ? projectOf(order).manager.name : names(handlersOf(task)),
    expectedStartTime: minute(task.start),
    expectedEndTime: minute(task.end),
    taskContent: task.content,
    projectName: projectOf(order).projectName,
    orderStatus: task.orderStatus,
    orderStatusName: stateNameOf(task),
    durationState,
    durationStateName: named(durationStateOptions, durationState),
    importance: task.importance,
    importanceName: named(importanceOptions, task.importance),
  }
}

/**
 * An old task that has been answered gets an empty template, and its answers go out alone in
 * `feedbackInfo`. Other tasks send their template as well. In `dealUser` an unknown handler leaves
 * an empty place between the semicolons.
 */
export function taskDetail(task: TaskOrder): TaskDetail {
  const { finish, rating, creatorId, approverId } = task
  // The contact and the address stand before `taskItem`, so facts of the same name replace them;
  // what follows it can't be replaced.
  const { networkName, contact, contactTel, area, address } = siteOf(orderOfProject(projectOfTask(task)))
  return {
    contactName: contact,
    contactPhone: contactTel,
    area: area.join(''),
    address,
    ...taskItem(task),
    networkNo: task.networkNo,
    networkName,
    executeUserNotes: names(handlersOf(task)),
    dealUser: handlersOf(task)
      .map((id) => who(id)?.userAccount ?? '')
      .join(';'),
    isDelay: task.delay ? '2' : '0',
    payLockFlag: orderOfProject(projectOfTask(task)).locked ? '1' : '0',
    acceptUser: who(approverId)?.userAccount ?? '',
    acceptUserNotes: who(approverId)?.name ?? '',
    createUserNotes: who(creatorId)?.name ?? '',
    createTime: minute(task.createTime),
    templateId: task.orderCode,
    templateName: task.templateName,
    fileAttachCode: JSON.stringify(task.files),
    isHistory: task.old ? '1' : '0',
    templateInfo: task.old && task.answers ? '' : task.template,
    feedbackInfo: task.answers,
    formVersion: task.version,
    expectHours: task.hours,
    realityStartTime: minute(task.began),
    realityEndTime: finish?.time ?? '',
    realityHours: finish?.hours ?? '',
    evaluateUserNotes: rating?.name ?? '',
    evaluateLevel: rating?.scores ?? '',
    evaluateContent: rating?.content ?? '',
    taskCenterFinanceVO: task.finance,
    actionLogVOList: task.log.map(({ time, name, operate, content }) => ({
      createTime: date(time),
      createUserNotes: name,
      operateTypeName: operate,
      operateContent: content,
    })),
  }
}

// ---- Results of the tasks ----

const itemsOf = (task: TaskOrder): FormItem[] => groupsOf(task).flatMap(({ rightTaskItem }) => rightTaskItem)

/**
 * Photos come from two kinds of questions: from those for pictures, and from checks, whose answer
 * can have photos of its own. A check without an answer can be null and then passes undefined to
 * `filesOf`.
 */
export const picturesOf = (task: TaskOrder): FormFile[] =>
  itemsOf(task).flatMap(({ type, feedback }) =>
    type === FORM.pictures
      ? filesOf(feedback)
      : type === FORM.checkup
        ? filesOf((feedback as Checkup | null)?.fileList)
        : [],
  )

export const documentsOf = (task: TaskOrder): FormFile[] =>
  itemsOf(task).flatMap(({ type, feedback }) => (type === FORM.files ? filesOf(feedback) : []))

/**
 * An unknown code gives an empty name.
 */
export const fileNameOf = (code: string) => storedFiles.get(code)?.name ?? ''
