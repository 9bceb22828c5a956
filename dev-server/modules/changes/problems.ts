/*
 * Takes reports of trouble with an order's schedule and carries out the maker's decision on them.
 * `report` checks the order's state and the wished time and stores a waiting problem; `decide`
 * then moves the visit or the deadline, cancels the order, or leaves the schedule as it was.
 * `effecrive` holds the state, and only a waiting problem can be decided, replaced or dropped.
 */
import { ORDER, WORK, type OrderState } from '../../../src/api/records/states'
import { getFeedbackList, projectOrderFeedback } from '../../../src/api/changes'
import { TASK } from '../../../src/api/records/order'
import type { NewProjectProblem } from '../../../src/api/records/order'
import { date } from '../../../src/lib/date'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { on, refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import type { User } from '../../who'
import { visits } from '../attendance/records'
import { tellOrder } from '../orders/announced'
import { facts } from '../orders/facts'
import { dropMissedVisit, isAppointed, orders, projectOf, siteOf, type Order } from '../orders/model'
import { move, whenMoved } from '../orders/moves'
import { problemTold } from '../orders/work'
import { cancel } from '../workorders/life'
import { isPast, orderFor, orderToReport, workOrdersOf } from '../workorders/model'

const step = makerSteps('变更与问题反馈')

/** The category of chain stores, whose problems both engineers and providers report. */
const CHAIN = 2000
facts('changes', (order) => ({
  secondBusinessCategoryCode: projectOf(order).secondBizName === '连锁项目' ? CHAIN : null,
}))

/** A problem with an order's schedule. The schedule changes only after the maker has agreed. */
interface Problem {
  id: string
  orderCode: string
  /** The kind of the problem, without its reason. */
  kind: 'visit' | 'end' | 'cancel'
  problemType: string
  problemDetails: string
  /**
   * The wished time in milliseconds: of the visit for `visit`, of the completion for `end`; null
   * for `cancel`.
   */
  visitTime: number | null
  consensus: boolean
  userName: string
  time: number
  /**
   * 10 waits, 20 is accepted, 30 refused, 40 dropped because the order was cancelled or rejected,
   * 50 replaced by a newer report.
   */
  effecrive: 10 | 20 | 30 | 40 | 50
}

const problems = collection<Problem>('projectProblems')
const WAITS = 10
const waitingOf = (orderCode: string) =>
  problems.filter((one) => one.orderCode === orderCode && one.effecrive === WAITS)

const KINDS = { 改日上门: 'visit', 延期完成: 'end', 用户取消: 'cancel' } as const
/**
 * `visit` has no entry, since it depends on the appointment and not on a list of states.
 */
const WHEN: Record<'end' | 'cancel', OrderState[]> = {
  end: [ORDER.working, ORDER.toFeedback],
  cancel: [ORDER.offered, ORDER.toDispatch, ORDER.working],
}

/** Whether the order's state allows this kind of problem. */
function isOffered(order: Order, kind: Problem['kind'], overdue: boolean): boolean {
  const begun = () => !!visits.find((one) => one.orderCode === order.orderCode)
  // An overdue visit may be moved without further conditions. Otherwise there must be an
  // appointment, and no visit may have been recorded yet.
  if (kind === 'visit') return overdue || (isAppointed(order) && order.taskType !== TASK.rectify && !begun())
  return WHEN[kind].includes(order.orderStatus) && (kind === 'end' || order.taskType !== TASK.rectify)
}

export function report(order: Order, user: User, given: NewProjectProblem): Problem {
  // The part before the first hyphen names the kind, what follows is the reason: `延期完成-缺料` gives
  // `end`.
  const [name = ''] = given.problemType.split('-')
  const kind = KINDS[name as keyof typeof KINDS] ?? refuse('请选择反馈类型')
  if (!isOffered(order, kind, given.fromReservation === '1')) refuse(`订单当前状态不能反馈${name}`)
  if (!given.problemDetails.trim()) refuse('问题说明不能为空')
  const visitTime =
    given.visitTime && kind !== 'cancel' ? Date.parse(given.visitTime.replace(' ', 'T')) : null
  // A text that isn't a time becomes NaN, which is refused here as well. The refusals come before
  // the first write, so a refused report doesn't replace an earlier one.
  if (kind !== 'cancel' && !(visitTime && visitTime > now())) refuse('时间不能小于当前时间')
  // A new report replaces an earlier one that isn't decided yet.
  for (const one of waitingOf(order.orderCode)) if (one.kind === kind) one.effecrive = 50
  problemTold(order)
  tellOrder(order, {
    title: '项目问题反馈',
    what: `${user.name}反馈${given.problemType}，等待项目经理处理`,
    to: 'senders',
  })
  return problems.add({
    orderCode: order.orderCode,
    kind,
    problemType: given.problemType,
    visitTime,
    problemDetails: given.problemDetails.trim().slice(0, 300),
    consensus: Number(given.consensusWithSupplier) === 1,
    userName: user.name,
    time: now(),
    effecrive: WAITS,
  } as Problem)
}

/**
 * Work orders that are no longer open keep their due time.
 */
function endBy(order: Order, time: number): void {
  order.needCompletionTime = time
  for (const work of workOrdersOf(order.orderCode)) if (work.workStatus === WORK.open) work.dueTime = time
}

/** The maker's decision. If he accepts, the visit or the deadline is moved, or the order is cancelled. */
export function decide(problem: Problem, accept: boolean): void {
  if (problem.effecrive !== WAITS) refuse('该反馈已处理')
  // Set first: if a `cancel` move reached the handler below while this problem still waited, it
  // would end as 40 instead of 20.
  problem.effecrive = accept ? 20 : 30
  const order = orders.get(problem.orderCode)!
  if (!accept) return move(order, 'requestDecided', { why: `被驳回：${problem.problemType}` })
  if (problem.kind === 'cancel') return cancel(order, '1', problem.problemDetails)
  if (problem.kind === 'visit') {
    const visit = problem.visitTime!
    order.confirmVisitTime = visit
    // The deadline can't be before the visit, so it is moved by the same time.
    const { needVisitTime, needCompletionTime: end } = order
    // With a visit planned for day 1, an end on day 3 and a new visit on day 5, the end moves to
    // day 7. The distance is at least one day, also if no visit time was planned. An end after the
    // new visit stays.
    if (end && end <= visit) endBy(order, visit + Math.max(end - (needVisitTime ?? end), DAY))
    // The wished time can have passed before the maker decides. `visit` keeps it for the message,
    // since the order's own field may be empty afterwards.
    dropMissedVisit(order)
    if (order.confirmVisitTime) return move(order, 'appoint')
    const missed = date(visit, 'M月d日 hh:mm')
    return move(order, 'requestDecided', { why: `已通过：${missed}已过，请与用户重新约定上门时间` })
  }
  endBy(order, problem.visitTime!)
  const time = date(problem.visitTime!, 'M月d日 hh:mm')
  move(order, 'requestDecided', { why: `已通过：要求完成时间改为${time}` })
}

whenMoved(['cancel', 'reject'], ({ order }) => {
  for (const one of waitingOf(order.orderCode)) one.effecrive = 40
})

on(
  projectOrderFeedback,
  ({ data, user, role }) => void report(orderToReport(user, data.orderCode, role), user, data),
)

on(getFeedbackList, ({ data, user, role }) => {
  // Someone for whom the order is past sees just his own reports, matched by name; for others
  // `orderFor` finds the order.
  const isOff = isPast(user, data.orderCode, role)
  const { orderCode } = isOff ? data : orderFor(user, data.orderCode, role)
  return problems
    .filter((one) => one.orderCode === orderCode && (!isOff || one.userName === user.name))
    .sort((a, b) => b.time - a.time)
    .map(({ id, problemType, problemDetails, visitTime, effecrive, time, userName }) => ({
      id,
      problemType,
      problemDetails,
      effecrive,
      creationTime: time,
      createdBy: userName,
      visitTime: visitTime ? date(visitTime) : '',
    }))
})

step('decideProblem', {
  title: '处理项目问题反馈',
  // Decided problems are left out, because `decide` would refuse them.
  records: () =>
    problems
      .filter(({ effecrive }) => effecrive === WAITS)
      .map(({ id, problemType, orderCode }) => ({
        id,
        title: `${problemType} ${siteOf(orders.get(orderCode)!).networkName}`,
      })),
  ways: [
    { title: '同意', more: { accept: true } },
    { title: '驳回', more: { accept: false } },
  ],
  run: (id, { accept = true }: { accept?: boolean }) => decide(problems.get(id)!, accept),
})
