/*
 * Turns an order into the query of the page where its work goes on: the steps of one kind, the
 * list of points, or a rectification. The openers read `dataModel` without a check, so the record
 * must have arrived before they are called. Steps and points also receive the photo check through
 * the channel of the page just opened, while a rectification gets its query alone.
 */
import { open } from '@/platform/pages'
import { isOver, RUNNING, type OrderState } from '@/api/records/states'
import { KIND, type TaskCard } from '@/api/records/sop'
import type { OpenOrder } from './workOrder'
import type { ShownOrder } from './shown'

/**
 * The work order whose sign-in the page of steps waits for. That page asks the server itself, since the order may come
 * from the cache.
 */
const signs = (order: ShownOrder) =>
  order.of === 'work' && !order.isSigned && !order.dataModel?.sopFinish ? order.workOrderCode : undefined

/** What the pages of steps must know about the order before they load. */
const photoCheck = ({ aiQualityState, dataModel }: ShownOrder) => ({
  aiQualityState,
  workOrderState: dataModel?.workOrderState,
})

/**
 * A caller can pass its own `canEdit` to allow or forbid changes on this page whatever the order
 * as a whole says. `runs` is also true for a record without an `orderStatus`. `unprepared` can be
 * true only on the template page of an editable work order.
 */
export function openSteps(order: ShownOrder, pageType: string, canEdit = order.canEdit): void {
  const { orderCode, projectName, networkName, taskType, qualityInspection, sopVideoFeedback, orderStatus } =
    order.dataModel!
  open('pages/page/suborder/sop2.0/sopWorkingReady', {
    canEdit,
    signs: signs(order),
    orderType: 0,
    pageType,
    orderCode,
    fromPage: order.of,
    runs: orderStatus == null || RUNNING.includes(orderStatus as OrderState),
    ...(order.of === 'work' && { projectName, networkName }),
    taskType,
    qualityInspection,
    sopVideoFeedback,
    unprepared: pageType === KIND.template && canEdit && order.of === 'work' && isUnprepared(order),
  }).channel.emit('sendDataFromOpenedPage', photoCheck(order))
}

/**
 * One unfinished card of this kind is enough; an order without such cards counts as prepared.
 */
const isUnprepared = ({ taskDetailedArray }: ShownOrder) =>
  taskDetailedArray.some(({ taskType, isFinishFlag }) => taskType === KIND.before && !isFinishFlag)

const OVER = ['待结算', '已完成']

export function openPoints(order: ShownOrder, { pointName }: Pick<TaskCard, 'pointName'>): void {
  const { orderCode, taskType, qualityInspection, sopVideoFeedback } = order.dataModel!
  // A boolean here, unlike the numeric `orderStatus` in the record.
  const orderStatus = OVER.includes(order.stateName)
  // Must come before `signs(order)` below, which reads this flag: for a work order in '已完成',
  // `signs` is then undefined and no sign-in is waited for. The change stays on the shared order.
  if (orderStatus && order.of === 'work') order.isSigned = true
  open('pages/page/suborder/sop2.0/pointList', {
    taskNo: orderCode,
    pointName,
    canEdit: order.canEdit,
    signs: signs(order),
    fromPage: order.of,
    ...(order.of === 'work' && { id: order.id, operatorId: order.operatorId }),
    isSigned: order.isSigned,
    orderStatus,
    taskType,
    qualityInspection,
    sopVideoFeedback,
  }).channel.emit('acceptDataFromOpenerPage', photoCheck(order))
}

/** Opens the steps that rectify what was refused, of one point or of all. */
export function openRectification(order: OpenOrder, orderPointId?: string) {
  const { workOrderCode, networkNo, sopVideoFeedback } = order.dataModel!
  return open('pages/page/suborder/serviceManagement/rectification/recitifyDataNew', {
    fromPage: 'work',
    orderCode: order.orderCode,
    businessCategoryCode: order.businessCategoryCode,
    disabled: false,
    workOrderCode,
    step: order.step,
    operatorId: order.operatorId,
    id: order.id,
    networkNo,
    canEdit: order.canEdit,
    signs: signs(order),
    runs: true,
    ended: isOver(order.dataModel!.workStatus),
    sopVideoFeedback,
    orderPointId,
  })
}
