/*
 * Decides where a tap on a task card leads and what the work desk gets for that kind of task.
 * `pageOf` looks the kind up in `PAGES` and lays over it what features added through `taskPage`;
 * the row's `work` or `service` then takes the order and the card. Most of these functions read
 * `order.dataModel` without a check, so the record must be loaded before they run. Where both
 * sorts of order share a function, `order.of` tells them apart.
 */
import { KIND, type TaskCard } from '@/api/records/sop'
import { AcceptanceStep } from '@/features/acceptance'
import { ProductStep, QuantityStep } from '@/features/follow-up'
import { openClassicSteps } from '@/features/sop-steps'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session, UserRole } from '@/session'
import type { OpenOrder } from './order'
import { addedPages, type TaskPage } from './rows'
import type { ShownOrder } from './shown'

/** The pages of steps must know of the order before they load. */
const photoCheck = ({ aiQualityState, dataModel }: ShownOrder) => ({
  aiQualityState,
  workOrderState: dataModel?.workOrderState,
})

/**
 * `canEdit` follows the order unless the caller passes its own answer, as the row for
 * `KIND.process` does.
 */
export function openSteps(order: ShownOrder, pageType: string, canEdit = order.canEdit): void {
  const { orderCode, projectName, networkName, taskType, qualityInspection, sopVideoFeedback } =
    order.dataModel!
  open('pages/page/suborder/sop2.0/sopWorkingReady', {
    canEdit,
    orderType: 0,
    pageType,
    orderCode,
    fromPage: order.of,
    ...(order.of === 'work' && { projectName, networkName }),
    taskType,
    qualityInspection,
    sopVideoFeedback,
  }).channel.emit('sendDataFromOpenedPage', photoCheck(order))
}

const OVER = ['待结算', '已完成']

/**
 * Changes the order as well as opening a page: a work order in one of the `OVER` states is marked
 * as signed, and stays so after the page is left.
 */
export function openPoints(order: ShownOrder, { pointName }: Pick<TaskCard, 'pointName'>): void {
  const { orderCode, taskType, qualityInspection, sopVideoFeedback } = order.dataModel!
  const orderStatus = OVER.includes(order.stateName)
  // Must come before `open`, which reads `order.isSigned` for the page's parameters.
  if (orderStatus && order.of === 'work') order.isSigned = true
  open('pages/page/suborder/sop2.0/pointList', {
    taskNo: orderCode,
    pointName,
    canEdit: order.canEdit,
    fromPage: order.of,
    ...(order.of === 'work' && { id: order.id, operatorId: order.operatorId }),
    isSigned: order.isSigned,
    orderStatus,
    taskType,
    qualityInspection,
    sopVideoFeedback,
  }).channel.emit('acceptDataFromOpenerPage', photoCheck(order))
}

/** The steps that put right what was refused, of one point or of all. */
export function openRectification(order: OpenOrder, orderPointId?: string) {
  // Without `orderPointId` the page is opened for all points. What `open` returns is handed on to
  // the caller.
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
    sopVideoFeedback,
    orderPointId,
  })
}

/** From these states on a service order's quotation only stands to be read. */
const QUOTED = [60, 70, 76, 78, 80, 120]

function openQuotation(order: ShownOrder, card: TaskCard): void {
  const record = order.dataModel!
  // Compared as text: with anything but "1" the tap does nothing, without a message.
  if (record.mustSupplierQuote !== '1') return
  const { orderCode: taskNo, projectName, projectCode: projectNo, supplierQuoteNo: quoteNo } = record
  const quotation = { taskNo, projectName, projectNo, quoteNo }
  // A card without a version also lands here, on the page that gets only the four common values.
  if (card.mustSupplierQuoteVersion !== '2')
    return void open('pages/page/suborder/projectQuotation/projectQuotation', quotation)
  // `canOperate` is judged by different fields: a work order by its state name, a service order by
  // its number. A service order at 60 can only be read, one at 40 can still be worked on; `Number`
  // lets the status come as text too.
  open('pages/page/suborder/projectQuotation/projectQuotationNew', {
    ...quotation,
    projectQuotationMode: card.projectQuotationMode,
    projectQuoted: card.projectQuoted,
    supplierQuoteSolutions: card.supplierQuoteSolutions ?? [],
    canOperate:
      order.of === 'work' ? order.stateName !== '已完成' : !QUOTED.includes(Number(record.orderStatus)),
  })
}

/**
 * `more` is spread last, so a key in it would win over the common one. The work order adds
 * `btnShow` and `workOrderCode` this way, the service order nothing.
 */
const openProducts = (order: ShownOrder, source: 'order' | 'serviceOrder', more: object) => {
  const { networkNo, demandNo } = order.dataModel!
  const { businessCategoryCode, orderCode, canEdit } = order
  open('pages/page/suborder/serviceManagement/productList', {
    networkNo,
    source,
    businessCategoryCode,
    orderCode,
    canEdit,
    demandNo,
    ...more,
  })
}

const openDebugging = ({ orderCode }: ShownOrder) =>
  open('pages/page/suborder/debugToolsPage/debugToolsPage', { orderCode })

/**
 * The roles for which the work list opens from a service order; for others that tap has no effect.
 * Typed as plain strings so that `includes` takes whatever role the session holds.
 */
const COUNTS_WORK: string[] = [
  UserRole.SERVICE_PROVIDER_ADMIN,
  UserRole.SERVICE_PROVIDER_REGION_ADMIN,
  UserRole.WT_ARTISAN,
]

/**
 * One row for each kind of task: what work order, service order and work desk hand over to its page. Features that
 * own a page add to it with `taskPage`.
 */
const PAGES: Partial<Record<string, TaskPage>> = {
  [KIND.scan]: {
    work: (order) =>
      openProducts(order, 'order', { btnShow: order.btnShow, workOrderCode: order.workOrderCode }),
    service: (order) => openProducts(order, 'serviceOrder', {}),
    desk: {
      title: '扫码收货',
      screen: ProductStep,
      // The screen takes its values bundled under `extra`, so they are picked one by one from the
      // desk's query; a new value has to be named on both sides.
      given: ({ networkNo, orderCode, workOrderCode, btnShow, demandNo }) => ({
        extra: { networkNo, orderCode, workOrderCode, btnShow, demandNo },
      }),
    },
  },
  [KIND.workList]: {
    work: ({ orderCode, workOrderCode }) =>
      open('pages/page/suborder/list/serviceWorkfeedback1', { orderCode, workOrderCode }),
    service: ({ orderCode }) =>
      COUNTS_WORK.includes(session.roleKind) &&
      open('pages/page/suborder/serviceManagement/serviceWorkfeedback', { orderCode }),
    desk: {
      title: '工量反馈',
      screen: QuantityStep,
      given: ({ orderCode, workOrderCode }) => ({ fatherParams: { orderCode, workOrderCode } }),
    },
  },
  [KIND.price]: { work: openQuotation, service: openQuotation },
  [KIND.before]: {
    // Wrapped because a row's function gets the card as its second argument, where `openSteps`
    // expects the kind of page.
    work: (order) => openSteps(order, KIND.before),
    service: (order) => openSteps(order, KIND.before),
  },
  [KIND.template]: {
    work: openTemplate,
    service: openTemplate,
  },
  [KIND.accept]: {
    // Values come from two places: the record as it was loaded, and what the order works out from
    // its side records, such as `isSigned` and `hasSignList`.
    work(order) {
      const { orderCode, networkNo, projectCode, workStatus, taskType, qualityInspection } = order.dataModel!
      const { workOrderCode, businessCategoryCode, operatorId, id } = order
      const { ishowExitFlag, isSigned, hasSignList, isLeaveQualityTrigger } = order
      open('pages/page/suborder/list/acceptanceData', {
        orderCode,
        workOrderCode,
        networkNo,
        businessCategoryCode,
        projectCode,
        workStatus,
        operatorId,
        id,
        ishowExitFlag,
        isSigned,
        hasSignList,
        isLeaveQualityTrigger,
        taskType,
        qualityInspection,
      })
    },
    service: ({ orderCode, btnShow, canEdit, dataModel }) =>
      open('pages/page/suborder/serviceManagement/acceptance', {
        orderCode,
        btnShow,
        canEdit,
        taskType: dataModel!.taskType,
      }),
    desk: {
      title: '现场确认单',
      screen: AcceptanceStep,
      // Takes out the three underscored values and passes the rest on. `isSigned` stands after the
      // spread, so the screen always gets true. `qualityInspection` is text in the query and
      // becomes a boolean: "true" gives true, while "false" or a missing value gives false.
      given: ({ qualityInspection, btnShow: _shown, demandNo: _demand, st: _step, ...desk }) => ({
        extraParams: { ...desk, isSigned: true, qualityInspection: qualityInspection === 'true' },
      }),
    },
  },
  [KIND.rectify]: {
    // Wrapped so that the card isn't taken for `orderPointId`; from here the page is opened for
    // all points.
    work: (order) => openRectification(order),
    service: ({ orderCode, canEdit, dataModel }) =>
      open('pages/page/suborder/serviceManagement/rectification/recitifyDataNew', {
        fromPage: 'service',
        orderCode,
        canEdit,
        sopVideoFeedback: dataModel!.sopVideoFeedback,
      }),
    desk: {
      title: '整改项',
      // The desk's `st` goes on under the name `step`. The row names no screen, so the desk has
      // one only if a feature adds it.
      given: ({ orderCode, businessCategoryCode, workOrderCode, st, operatorId, id, networkNo }) => ({
        extra: {
          orderCode,
          businessCategoryCode,
          disabled: false,
          workOrderCode,
          step: st,
          operatorId,
          id,
          networkNo,
        },
      }),
    },
  },
  [KIND.debug]: {
    work: openDebugging,
    service: openDebugging,
    desk: { title: '设备调试', given: ({ orderCode }) => ({ extra: { orderCode } }) },
  },
  [KIND.process]: {
    // On a work order the tap only tells who hands these papers in; the steps open from the
    // service order.
    work: () => showOnlyText('过程资料由服务商在服务单中提交'),
    // Editing hangs on the order's status alone here: 40 allows it, any other number refuses it,
    // whatever `order.canEdit` says.
    service: (order) => openSteps(order, KIND.process, Number(order.dataModel!.orderStatus) === 40),
  },
  [KIND.draw]: {
    // There is no `service` beside it, so this kind only stands in a service order's list unless a
    // feature adds one.
    work: ({ dataModel, businessCategoryCode, workOrderCode }) =>
      open('pages/page/suborder/materialManage/useDetails', {
        dataId: dataModel!.collectionId,
        isWarehouse: false,
        businessCategoryCode,
        workOrderCode,
      }),
  },
}

/** The work itself: classic steps, points, or steps with their evidence. */
export function openTemplate(order: ShownOrder, card: TaskCard): void {
  // The order of the checks matters: a card with classic steps opens those even if its
  // `pointTaskType` is 1. Classic steps can be edited from a work order only, since a service
  // order passes false.
  const { classicSteps: steps } = card
  if (steps) openClassicSteps(order, steps, order.of === 'work' && order.canEdit)
  else if (card.pointTaskType === 1) openPoints(order, card)
  else openSteps(order, KIND.template)
}

/** What is done with a kind of task. */
export function pageOf(taskType: string): TaskPage {
  // Looked up at every call, so a page added later is found too. An unknown kind gives a row whose
  // `desk` is undefined.
  const [own, added] = [PAGES[taskType], addedPages.get(taskType)]
  // The desk is merged field by field: with 整改项 and its `given` from the table, a feature that
  // adds just a `screen` ends up with all three. The empty title stands in when neither side has
  // one.
  const desk = (own?.desk || added?.desk) && { title: '', ...own?.desk, ...added?.desk }
  // `desk` comes last, or the partial one inside `added` would replace the merged one. For `work`
  // and `service` the added function wins.
  return { ...own, ...added, desk }
}
