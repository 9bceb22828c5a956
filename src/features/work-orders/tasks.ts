/*
 * Decides which page a task of a work order opens on, and hands that page the order data it needs.
 * Tapped cards, a finished sign-in and choices made on other pages come in through the exported
 * functions, and each path stops before opening anything if the order has no dataModel. The
 * private helpers rely on that and read dataModel without a check of their own. Some pages get a
 * second message through the channel of the opened page, besides their parameters. The order
 * object is shared and changed here: isSigned is set before the pages that receive it are opened.
 */
import { readSopTask } from '@/api/order'
import { TASK } from '@/api/records/order'
import { FEEDBACK, KIND, type TaskCard } from '@/api/records/sop'
import { open } from '@/platform/pages'
import type { ChosenPoint, ChosenTask } from './declarations'
import { canEdit, type OpenOrder } from './order'

/** The kinds whose first look is told to the server. */
const READ: Partial<Record<string, string>> = {
  [KIND.before]: FEEDBACK.before,
  [KIND.template]: FEEDBACK.implement,
  [KIND.rectify]: FEEDBACK.rectify,
  [KIND.process]: FEEDBACK.process,
}

/** Opens the page on which a task of the order is worked. */
export function taskDetailedClickEvent(order: OpenOrder, card: TaskCard): void {
  const record = order.dataModel
  if (!record) return
  const { orderCode, workOrderCode } = record
  // Kinds without an entry in READ, such as scan or price, give undefined here, so no request is
  // sent for them.
  const feedbackType = READ[card.taskType]
  // Finished cards send nothing. The request isn't awaited and its failure is swallowed, so a bad
  // connection neither delays nor prevents the opening of the page below.
  if (feedbackType && !card.isFinishFlag)
    void readSopTask({ taskNo: order.orderCode, feedbackType }, { quiet: true }).catch(() => {})

  const codes = { orderCode: order.orderCode, workOrderCode }
  switch (card.taskType) {
    case KIND.scan:
      open('pages/page/suborder/serviceManagement/productList', {
        networkNo: record.networkNo,
        source: 'order',
        businessCategoryCode: order.businessCategoryCode,
        orderCode: order.orderCode,
        btnShow: order.btnShow,
        canEdit: canEdit(order),
        demandNo: record.demandNo,
        workOrderCode,
      })
      break
    case KIND.workList:
      open('pages/page/suborder/list/serviceWorkfeedback1', codes)
      break
    case KIND.price:
      openQuotation(order, card)
      break
    case KIND.before:
      openSteps(order, KIND.before)
      break
    case KIND.template:
      // Only the value 1 leads to the list of points; any other value, or a missing one, opens the
      // steps.
      if (card.pointTaskType === 1) openPoints(order, card)
      else openSteps(order, KIND.template)
      break
    case KIND.accept:
      open('pages/page/suborder/list/acceptanceData', {
        orderCode,
        workOrderCode,
        networkNo: record.networkNo,
        businessCategoryCode: order.businessCategoryCode,
        projectCode: record.projectCode,
        workStatus: record.workStatus,
        operatorId: order.operatorId,
        id: order.id,
        ishowExitFlag: order.ishowExitFlag,
        isSigned: order.isSigned,
        hasSignList: order.hasSignList,
        isLeaveQualityTrigger: order.isLeaveQualityTrigger,
        taskType: record.taskType,
        qualityInspection: record.qualityInspection,
      })
      break
    case KIND.rectify:
      openRectification(order)
      break
    case KIND.debug:
      open('pages/page/suborder/debugToolsPage/debugToolsPage', { orderCode: order.orderCode })
      break
    case KIND.draw:
      open('pages/page/suborder/materialManage/useDetails', {
        dataId: record.collectionId,
        isWarehouse: false,
        businessCategoryCode: order.businessCategoryCode,
        workOrderCode,
      })
      break
  }
}

/**
 * Goes through the channel rather than the page parameters; both pages that receive it get the
 * same two fields.
 */
const photoCheck = (order: OpenOrder) => ({
  aiQualityState: order.aiQualityState,
  workOrderState: order.dataModel?.workOrderState,
})

/**
 * Needs a loaded dataModel. The pageType tells the one shared page whether it shows the before
 * steps or the template steps.
 */
function openSteps(order: OpenOrder, pageType: typeof KIND.before | typeof KIND.template): void {
  const record = order.dataModel!
  open('pages/page/suborder/sop2.0/sopWorkingReady', {
    canEdit: canEdit(order),
    orderType: 0,
    pageType,
    orderCode: record.orderCode,
    fromPage: 'work',
    projectName: record.projectName,
    networkName: record.networkName,
    taskType: record.taskType,
    qualityInspection: record.qualityInspection,
    sopVideoFeedback: record.sopVideoFeedback,
  }).channel.emit('sendDataFromOpenedPage', photoCheck(order))
}

function openPoints(order: OpenOrder, { pointName }: Pick<TaskCard, 'pointName'>): void {
  const record = order.dataModel!
  // The completed state is recognised by its display name, so this comparison depends on the exact
  // text.
  const orderStatus = record.workOrderStateName === '已完成'
  // A completed order counts as signed. This must come before the call below, which reads
  // order.isSigned into the parameters, and the change stays on the order afterwards.
  if (orderStatus) order.isSigned = true
  open('pages/page/suborder/sop2.0/pointList', {
    taskNo: record.orderCode,
    pointName,
    canEdit: canEdit(order),
    fromPage: 'work',
    id: order.id,
    operatorId: order.operatorId,
    isSigned: order.isSigned,
    orderStatus,
    taskType: record.taskType,
    qualityInspection: record.qualityInspection,
    sopVideoFeedback: record.sopVideoFeedback,
  }).channel.emit('acceptDataFromOpenerPage', photoCheck(order))
}

/**
 * Returns the opened page because jumpToWorkDesk sends a message through its channel; the other
 * callers ignore the result.
 */
function openRectification(order: OpenOrder) {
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
    canEdit: canEdit(order),
    sopVideoFeedback,
  })
}

function openQuotation(order: OpenOrder, card: TaskCard): void {
  const record = order.dataModel!
  // The flag is the string '1', not a number. With any other value a tap on the card opens
  // nothing.
  if (record.mustSupplierQuote !== '1') return
  const quotation = {
    taskNo: record.orderCode,
    projectName: record.projectName,
    projectNo: record.projectCode,
    quoteNo: record.supplierQuoteNo,
  }
  // Version '2' has its own page, which takes the shared quotation fields plus those of the card.
  // Missing solutions become an empty list, and canOperate turns false once the order is
  // completed.
  if (card.mustSupplierQuoteVersion === '2')
    open('pages/page/suborder/projectQuotation/projectQuotationNew', {
      ...quotation,
      projectQuotationMode: card.projectQuotationMode,
      projectQuoted: card.projectQuoted,
      supplierQuoteSolutions: card.supplierQuoteSolutions ?? [],
      canOperate: record.workOrderStateName !== '已完成',
    })
  else open('pages/page/suborder/projectQuotation/projectQuotation', quotation)
}

/** Goes on where the work is, after a sign-in or by "继续任务". */
export function onSignSuccess(order: OpenOrder): void {
  const record = order.dataModel
  if (!record) return
  // Set before any page is chosen, since the points page is given this value.
  order.isSigned = true
  const cards = order.taskDetailedArray
  const byPoints = cards.some(({ pointTaskType }) => pointTaskType === 1)
  // One card with pointTaskType 1 is enough for the points page, unless this is an install order
  // with a quality inspection. Points are checked before rectify, so a rectify order with such a
  // card opens the points too. The name passed on is the last non-empty one: cards named A, B and
  // nothing give B.
  if (byPoints && !(record.taskType === TASK.install && record.qualityInspection))
    openPoints(order, { pointName: cards.findLast(({ pointName }) => pointName)?.pointName })
  else if (record.taskType === TASK.rectify) openRectification(order)
  else openSteps(order, KIND.template)
}

/** A task chosen on another page. */
export function jumpTask(order: OpenOrder, chosen: ChosenTask): void {
  // The other page may send an object with a taskType or just the kind itself.
  const kind = typeof chosen === 'object' ? chosen.taskType : chosen
  // The first card of that kind wins, and without a match nothing happens. A match takes the same
  // path as a tap, including the report to the server.
  const card = order.taskDetailedArray.find(({ taskType }) => taskType === kind)
  if (card) taskDetailedClickEvent(order, card)
}

/** A point chosen on the list of points. */
export function jumpToWorkDesk(order: OpenOrder, chosen: ChosenPoint): void {
  const record = order.dataModel
  if (!record) return
  // Without a point there is nothing to show on the desk, so the work goes on as after a sign-in,
  // which also marks the order as signed.
  if (!chosen.pointId) return onSignSuccess(order)
  // Both branches yield an opened page, so the message below reaches whichever one was chosen.
  const { channel } =
    record.taskType === TASK.rectify
      ? openRectification(order)
      : open('pages/page/suborder/sop2.0/workDesk', {
          orderCode: order.orderCode,
          workOrderCode: record.workOrderCode,
          networkNo: record.networkNo,
          projectCode: record.projectCode,
          workStatus: record.workStatus,
          operatorId: order.operatorId,
          id: order.id,
          ishowExitFlag: order.ishowExitFlag,
          source: 'order',
          btnShow: order.btnShow,
          businessCategoryCode: order.businessCategoryCode,
          st: order.step,
          isRecitifyOrder: order.firstTaskName === '整改',
          demandNo: record.demandNo,
          taskType: record.taskType,
          qualityInspection: record.qualityInspection,
        })
  // The receiving page gets all cards of the order as data and the chosen point as extra.
  channel.emit('acceptDataFromServiceDetailPage', { data: order.taskDetailedArray, extra: chosen })
}
