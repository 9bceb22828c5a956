/** The actions for the tasks of a project. */
import { FORM, type Checkup, type FormItem } from '../../../src/api/records/form'
import { FORM_CHANGED, TASK_KIND, TASK_STATE, type Finish } from '../../../src/api/records/project'
import { DAY } from '../../../src/lib/time'
import { orderStatusOption } from '../../../src/lib/orders/projectTasks'
import { now } from '../../clock'
import { isRecord } from '../../convert'
import { refuse } from '../../on'
import { who, type User } from '../../who'
import { tell } from '../notices/messages'
import { nextCode, projectOf } from '../orders/model'
import { bossesOf, join, siteNameOf } from './life'
import {
  checkWorking,
  childProjects,
  groupsOf,
  handlersOf,
  isOver,
  orderOfProject,
  taskOrders,
  type ChildProject,
  type Group,
  type TaskOrder,
} from './model'
import { escaped } from '../../html'

/** Kinds of messages that open the task. */
const RAISED = 70002
/**
 * Used for more than deadlines: also for what others did with the task, decided delays, acceptance
 * and closing.
 */
const DUE = 70003
const RETURNED = 61002

/**
 * The keys also decide which kinds of tasks the seeding creates, in addition to 1 to 18.
 */
export const typeNames: Record<string, string> = {
  19: '交付转运维',
  501: '服务单指派',
  502: '服务单跟进',
  503: '上门跟进',
  602: '回款方案配置',
  603: '项目SOP配置',
  604: '框架报价核对',
  605: '无合同发货跟进',
  606: '急用先建额度预警',
  607: '无合同发货到期',
  608: '交付验收跟进',
  609: '安装单派发',
}

export const projectOfTask = ({ networkNo }: TaskOrder): ChildProject => childProjects.get(networkNo)!
/**
 * Throws for a state that `orderStatusOption` doesn't list.
 */
export const stateNameOf = ({ orderStatus }: TaskOrder) =>
  orderStatusOption.find(({ key }) => key === orderStatus)!.name

/**
 * New entries go to the front, so the log runs from the newest to the oldest.
 */
const note = (task: TaskOrder, name: string, operate: string, content = '') =>
  void task.log.unshift({ time: now(), name, operate, content })

/** The maker's project manager. */
const makerOf = (task: TaskOrder) => projectOf(orderOfProject(projectOfTask(task))).manager

/**
 * `template` can't be given, since `raise` builds it from `groups`.
 */
export type NewTask = Pick<TaskOrder, 'taskTypeId' | 'content'> &
  Partial<Omit<TaskOrder, 'template'>> & { groups?: Group[] }

/**
 * Creates a task for some people of the provider, who join the project's team. It comes from the maker, or from a
 * failed inspection.
 */
export function raise(project: ChildProject, { groups = [], ...given }: NewTask): TaskOrder {
  // Comes first, so that a refusal leaves no half-made task behind.
  checkWorking(project)
  const { manager } = projectOf(orderOfProject(project))
  const creator = who(manager.account)!.id
  // The order of the parts matters. Defaults come first, then what the caller gave, then the code,
  // the project and the form, which a caller can't replace. A key given with the value undefined
  // still overwrites its default.
  const task = taskOrders.add({
    importance: '1',
    createTime: now(),
    start: now(),
    end: now() + 5 * DAY,
    creatorId: creator,
    approverId: creator,
    handlers: [project.managerId],
    delay: null,
    hours: 8,
    templateName: '',
    old: false,
    answers: '',
    version: 0,
    changed: null,
    files: [],
    began: null,
    finish: null,
    rating: null,
    facts: {},
    finance: null,
    mends: '',
    log: [],
    orderStatus: TASK_STATE.toSign,
    ...given,
    orderCode: nextCode('RW'),
    networkNo: project.networkNo,
    template: JSON.stringify(groups),
  })
  // Handlers from outside the team are added to it before they get the message.
  for (const id of task.handlers) join(project, id)
  note(task, who(task.creatorId)!.name, '创建任务')
  tellHandlers(task, '新的项目任务', `${siteNameOf(project)}有新的任务待签收：${task.content}`, RAISED)
  return task
}

/** The responsible people, and the one who has submitted the task. */
const peopleOf = (task: TaskOrder) => [...handlersOf(task), ...(task.finish ? [task.finish.by] : [])]

const tellHandlers = (
  task: TaskOrder,
  title: string,
  content: string,
  scene: number,
  people = peopleOf(task),
) =>
  tell(people, {
    title,
    content,
    scene,
    extCode: task.orderCode,
    push: { noticeType: 24, networkNo: task.networkNo },
  })

/**
 * Tells the other people of the task about an action, and also the project's manager and the provider's administrators.
 */
function tellOthers(task: TaskOrder, user: User, what: string): void {
  const project = projectOfTask(task)
  // Whoever acted is left out, since they know already.
  const people = [...peopleOf(task), project.managerId, ...bossesOf(project)].filter((id) => id !== user.id)
  tellHandlers(
    task,
    `任务已${what}`,
    `${siteNameOf(project)}：${user.name}已${what}“${task.content}”`,
    DUE,
    people,
  )
}

/** Reminds people of a deadline that is near or over. */
export const remind = (task: TaskOrder) =>
  tellHandlers(
    task,
    '任务即将到期',
    `${siteNameOf(projectOfTask(task))}的任务请按期完成：${task.content}`,
    DUE,
  )

/** Refuses the action if the task's state has changed meanwhile. */
function checkState(task: TaskOrder, ...states: number[]): void {
  // The message names the current state, for somebody whose page still shows the previous one.
  if (!states.includes(task.orderStatus)) refuse(`任务${stateNameOf(task)}，不能进行此操作，请查看最新状态`)
}

/** "签收" */
export function sign(task: TaskOrder, user: User): void {
  checkWorking(projectOfTask(task))
  checkState(task, TASK_STATE.toSign)
  // From here on the form can be saved and submitted.
  Object.assign(task, { orderStatus: TASK_STATE.working, began: now() })
  note(task, user.name, '签收任务')
  tellOthers(task, user, '签收')
}

interface Filled {
  templateInfo: string
  feedbackInfo: string
  formVersion: number
}

/** Checks the form, since a text that isn't a valid one would break the pages of everybody on the project. */
function formIn(template: string): Group[] {
  // Checks the shape down to the questions being objects, but not the fields within them. An empty
  // text counts as a form without groups.
  let groups: unknown
  try {
    groups = template ? JSON.parse(template) : []
  } catch {
    refuse('表单内容有误')
  }
  const isGroup = (one: unknown) =>
    isRecord(one) && Array.isArray(one.rightTaskItem) && one.rightTaskItem.every(isRecord)
  return Array.isArray(groups) && groups.every(isGroup) ? (groups as Group[]) : refuse('表单内容有误')
}

/**
 * Stores nothing despite its name: it runs the checks common to saving and submitting and gives
 * the questions as one flat list. `store` does the writing, after the caller's own checks.
 */
function put(task: TaskOrder, user: User, given: Filled): FormItem[] {
  checkWorking(projectOfTask(task))
  checkState(task, TASK_STATE.working)
  // Keeps two handlers from overwriting each other. If both opened version 3, the first save makes
  // it 4, and the second, still sending 3, is refused with `FORM_CHANGED`.
  if (Number(given.formVersion) !== task.version) refuse('表单已被其他处理人更新', FORM_CHANGED)
  const groups = formIn(given.templateInfo)
  // A page that sends an empty form can't wipe one that has groups.
  if (!groups.length && groupsOf(task).length) refuse('表单内容为空，没有保存')
  return groups.flatMap(({ rightTaskItem }) => rightTaskItem)
}

/**
 * Template, answers and version change together, as the version stands for both texts.
 */
function store(task: TaskOrder, given: Filled): void {
  Object.assign(task, {
    template: given.templateInfo,
    answers: given.feedbackInfo,
    version: task.version + 1,
    changed: now(),
  })
}

/** "保存" */
export function saveForm(task: TaskOrder, user: User, given: Filled): number {
  put(task, user, given)
  store(task, given)
  // The page needs the new version for its next save, or that one would be refused.
  return task.version
}

/**
 * Gives '1' for passed, '0' for failed and '-1' without a verdict. The `??` keeps a 0, which `||`
 * would turn into '-1'.
 */
const verdictOf = ({ feedback }: FormItem) => String((feedback as Checkup | null)?.qualified ?? '-1')

/**
 * Tells whether a question still stops the submission. Optional questions, hidden dependent ones
 * and numbers don't. An inspection needs a verdict of either kind, a list needs an entry, and
 * other answers must not be empty or 0.
 */
function isOpen(item: FormItem): boolean {
  const { type, feedback } = item
  if (item.isRequire !== 1 || (item.bindKey && !item.isShow) || type === FORM.number) return false
  if (type === FORM.checkup) return !['0', '1'].includes(verdictOf(item))
  return Array.isArray(feedback) ? !feedback.length : !feedback
}

/** "提交": failed checks of an inspection become a new task with the same questions. */
export function submit(task: TaskOrder, user: User, given: Filled & Finish): void {
  const items = put(task, user, given)
  if (!items.length || items.some(isOpen)) refuse('任务清单中存在未完成任务！')
  // The second test is needed because `Number('')` is 0 and would pass as finite. The text '0'
  // passes both.
  if (!Number.isFinite(Number(given.realityHours)) || !given.realityHours) refuse('请输入实际完成工时！')
  if (!given.realityEndTime) refuse('请输入实际完成时间！')
  // Nothing has been changed up to here, so a refused submission leaves the task as it was.
  store(task, given)
  const { realityHours: hours, realityEndTime: time, remark = '' } = given
  Object.assign(task, {
    orderStatus: TASK_STATE.toAccept,
    finish: { hours, time, remark, by: user.id },
    delay: null,
  })
  note(task, user.name, '提交任务', remark)
  tellOthers(task, user, '提交')
  if (task.taskTypeId !== TASK_KIND.check) return
  // If `field3` and `field7` failed at first and `field3` and `field9` fail after a return, only
  // `field9` leads to a new task while the first correction is open. Once that is over, a renewed
  // failure of `field3` counts again.
  const mended = new Set(beingMended(task))
  const failed = items.filter(
    (item) => item.type === FORM.checkup && verdictOf(item) === '0' && !mended.has(item.uniqueValue),
  )
  if (failed.length) raiseMending(task, failed)
}

/**
 * The questions of an inspection whose failures are being corrected already. The inspection may be returned and
 * submitted again.
 */
const beingMended = (check: TaskOrder) =>
  taskOrders
    .filter((one) => one.mends === check.orderCode && !isOver(one))
    .flatMap(groupsOf)
    .flatMap(({ rightTaskItem }) => rightTaskItem.map(({ oldUniqueValue }) => oldUniqueValue))

/**
 * Builds a task for the same handlers, due in two days. The questions are renumbered, so failures
 * in `field3` and `field7` become `field1` and `field2`, and `oldUniqueValue` keeps the link for
 * `beingMended`. The empty feedback makes them unanswered, and `bindKey` is cleared because the
 * question they depended on may not be in this form. The inspector's words are escaped, as the
 * description is HTML.
 */
function raiseMending(task: TaskOrder, failed: FormItem[]): TaskOrder {
  const titles = failed.map(({ title }) => title).join('、')
  return raise(projectOfTask(task), {
    taskTypeId: TASK_KIND.mend,
    content: `整改质检不合格项：${titles}`,
    importance: '2',
    handlers: handlersOf(task),
    mends: task.orderCode,
    end: now() + 2 * DAY,
    templateName: '问题处理',
    // The photos of the failures are copied into the new task, for whoever has to correct them.
    files: failed.flatMap(({ title, feedback }) =>
      ((feedback as Checkup).fileList ?? []).map(({ attachCode, name }) => ({
        attachCode,
        name: `${title} ${name}`,
      })),
    ),
    groups: [
      {
        title: '整改项',
        groupUniqueKey: 'group1',
        rightTaskItem: failed.map((item, index) => ({
          ...item,
          uniqueValue: `field${index + 1}`,
          oldUniqueValue: item.uniqueValue,
          feedback: {},
          bindKey: '',
          isRequire: 1,
          description: `<p>质检时发现：${escaped((item.feedback as Checkup).feedback)}</p>`,
        })),
      },
    ],
  })
}

/** "延期申请": granted at once if the user himself decides on deadlines. */
export function requestDelay(task: TaskOrder, user: User, end: number, reason: string): void {
  checkWorking(projectOfTask(task))
  checkState(task, TASK_STATE.working)
  if (!handlersOf(task).includes(user.id)) refuse('只有任务处理人可以申请延期')
  if (task.delay) refuse('已有延期申请在审批中')
  if (!Number.isFinite(end)) refuse('请选择延期时间！')
  // A task without a deadline accepts any finite time.
  if (task.end && end <= task.end) refuse('延期时间须晚于当前截止时间')
  if (!reason.trim()) refuse('请输入申请理由！')
  note(task, user.name, '申请延期', reason)
  // Has to be set before `decideDelay`, which refuses a task without a request.
  task.delay = { end, reason, userId: user.id }
  tellOthers(task, user, '申请延期')
  if (task.approverId === user.id) decideDelay(task, true)
}

export function decideDelay(task: TaskOrder, agreed: boolean): void {
  // Kept in a variable, since the task's own field is cleared before the requester is looked up
  // below.
  const { delay } = task
  if (!delay) refuse('没有待审批的延期申请')
  // A rejection leaves the deadline as it was.
  if (agreed) task.end = delay.end
  const name = who(task.approverId)?.name ?? ''
  task.delay = null
  note(task, name, agreed ? '同意延期' : '驳回延期')
  // Somebody who decided on their own request needs no message.
  if (delay.userId !== task.approverId)
    tellHandlers(
      task,
      agreed ? '延期申请已同意' : '延期申请被驳回',
      `${siteNameOf(projectOfTask(task))}：${task.content}`,
      DUE,
    )
}

export function acceptTask(task: TaskOrder): void {
  checkState(task, TASK_STATE.toAccept)
  task.orderStatus = TASK_STATE.done
  const { name } = makerOf(task)
  // A fixed sample rating in the name of the maker's manager.
  task.rating = { name, scores: '5;4;5', content: '资料完整，沟通及时。' }
  note(task, name, '验收通过')
  tellHandlers(
    task,
    '任务验收通过',
    `${siteNameOf(projectOfTask(task))}的任务已通过验收：${task.content}`,
    DUE,
  )
}

/**
 * The task can be submitted again. `finish` stays, so whoever submitted it gets the message even
 * if they aren't a handler.
 */
export function returnTask(task: TaskOrder, reason: string): void {
  checkState(task, TASK_STATE.toAccept)
  task.orderStatus = TASK_STATE.working
  note(task, makerOf(task).name, '退回任务', reason)
  tellHandlers(task, '任务被退回', `${siteNameOf(projectOfTask(task))}的任务被退回：${reason}`, RETURNED)
}

/**
 * Works from any state that isn't over, signed or not, and drops a pending request for a delay so
 * that nobody is asked to decide on it.
 */
export function closeTask(task: TaskOrder): void {
  if (isOver(task)) refuse('任务已结束')
  task.orderStatus = TASK_STATE.closed
  task.delay = null
  note(task, makerOf(task).name, '关闭任务')
  tellHandlers(task, '任务已关闭', `${siteNameOf(projectOfTask(task))}的任务无需再处理：${task.content}`, DUE)
}
