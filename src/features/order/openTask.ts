import { readSopTask } from '@/api/sop'
import { TASK } from '@/api/records/order'
import { FEEDBACK, KIND, type TaskCard } from '@/api/records/sop'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import type { ChosenPoint, ChosenTask } from './declarations'
import type { OpenOrder } from './workOrder'
import type { ShownOrder } from './shown'
import { loadTasks, pageOf } from './kinds'
import { openPoints, openRectification, openSteps } from './steps'

/** The kinds of task for which the server wants to know that they were opened, and under which name. */
const READ: Partial<Record<string, string>> = {
  [KIND.before]: FEEDBACK.before,
  [KIND.template]: FEEDBACK.implement,
  [KIND.rectify]: FEEDBACK.rectify,
  [KIND.process]: FEEDBACK.process,
}

const NOT_OPENED = '任务没能打开，请检查网络后再试'

/** Loads the order if that hasn't happened yet: after a reload, its page lies below others and hasn't been shown. */
async function askFor(order: ShownOrder): Promise<boolean> {
  await withLoading('', order.init)
  if (!order.dataModel) showOnlyText(NOT_OPENED)
  return !!order.dataModel
}

/** Opens the page of one of the order's tasks. */
export async function taskDetailedClickEvent(order: ShownOrder, card: TaskCard): Promise<void> {
  if (!(await loadTasks())) return showOnlyText(NOT_OPENED)
  if (!order.dataModel) return
  if (order.of === 'service') return void pageOf(card.taskType).service?.(order, card)
  const feedbackType = READ[card.taskType]
  if (feedbackType && !card.isFinishFlag)
    void readSopTask({ taskNo: order.orderCode, feedbackType }, { quiet: true }).catch(() => {})
  pageOf(card.taskType).work?.(order as OpenOrder, card)
}

/** Opens the next task after a sign-in, or by "继续任务". */
export function onSignSuccess(order: OpenOrder): void {
  const record = order.dataModel
  if (!record) return
  order.isSigned = true
  const cards = order.taskDetailedArray
  const classic = cards.find(({ classicSteps }) => classicSteps)
  const byPoints = cards.some(({ pointTaskType }) => pointTaskType === 1)
  if (byPoints && !(record.taskType === TASK.install && record.qualityInspection))
    openPoints(order, { pointName: cards.findLast(({ pointName }) => pointName)?.pointName })
  else if (record.taskType === TASK.rectify) openRectification(order)
  else if (classic) void taskDetailedClickEvent(order, classic)
  else openSteps(order, isLeftOut(cards) ? KIND.before : KIND.template)
}

/** The work's own steps are finished, but not those before it. */
const isLeftOut = (cards: readonly TaskCard[]) =>
  cards.some(({ taskType, isFinish }) => taskType === KIND.template && isFinish) &&
  cards.some(({ taskType, isFinishFlag }) => taskType === KIND.before && !isFinishFlag)

/** Opens the task that was chosen on another page. */
export async function jumpTask(order: ShownOrder, chosen: ChosenTask): Promise<void> {
  if (!order.dataModel && !(await askFor(order))) return
  const kind = typeof chosen === 'object' ? chosen.taskType : chosen
  const find = () => order.taskDetailedArray.find(({ taskType }) => taskType === kind)
  // The task may be newer than the list on the page.
  if (!find()) await withLoading('', order.init)
  const card = find()
  if (card) await taskDetailedClickEvent(order, card)
}

/** Opens the work desk at the point that was chosen in the list of points. */
export async function jumpToWorkDesk(order: ShownOrder, chosen: ChosenPoint): Promise<void> {
  if (!order.dataModel && !(await askFor(order))) return
  const work = order.of === 'work' ? (order as OpenOrder) : undefined
  if (work && !chosen.pointId) return onSignSuccess(work)
  const mends = work && order.dataModel?.taskType === TASK.rectify
  const { channel } = mends ? openRectification(work, chosen.pointId) : openWorkDesk(order, work)
  const data = order.taskDetailedArray
  // Only the photos that engineers take for their work order are checked.
  const aiQualityState = !!work && order.aiQualityState
  channel.emit('acceptDataFromServiceDetailPage', { data, extra: chosen, aiQualityState })
}

function openWorkDesk(order: ShownOrder, work: OpenOrder | undefined) {
  const { projectCode, networkNo, workStatus, demandNo, taskType, qualityInspection } = order.dataModel!
  const { orderCode, workOrderCode, operatorId, id, btnShow, businessCategoryCode } = order
  return open('pages/page/suborder/sop2.0/workDesk', {
    orderCode,
    workOrderCode,
    networkNo,
    projectCode,
    workStatus,
    operatorId,
    id,
    ishowExitFlag: !!work?.ishowExitFlag,
    source: 'order',
    btnShow,
    businessCategoryCode,
    st: work?.step ?? 0,
    isRecitifyOrder: work?.firstTaskName === '整改',
    demandNo,
    taskType,
    qualityInspection,
  })
}
