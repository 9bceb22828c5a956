/** The endpoints for an order's points. */
import {
  getAllPointList,
  getDstQualityState,
  getItemOfPoint,
  getPointList,
  pointCreate,
  pointDelete,
  pointUpdate,
  toFeedback,
} from '../../../src/api/sop'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse, type Call } from '../../on'
import { makerSteps } from '../../scenarios'
import { tellOrder } from '../orders/announced'
import { orders, siteOf } from '../orders/model'
import { maySee, orderFor, wasThere, workOrdersOf } from '../workorders/model'
import { stepsOf } from './model'
import {
  addPoints,
  fillForm,
  frameNumber,
  pointOf,
  pointRow,
  points,
  pointsOf,
  removePoint,
  renamePoint,
  type Point,
} from './points'

const step = makerSteps('SOP')

// Without a pointId the answer covers all points of the order. With one, the list and the three
// totals cover that point alone.
on(getPointList, ({ data, user, role }) => {
  const { orderCode } = orderFor(user, data.taskNo, role)
  // Points that aren't finished come first.
  const list = pointsOf(orderCode, data.pointId)
    .map(pointRow)
    .sort((a, b) => Number(a.finish) - Number(b.finish))
  const finishPoint = list.filter(({ finish }) => finish).length
  return { totalPoint: list.length, finishPoint, notFinishPoint: list.length - finishPoint, list }
})

/** Finds a point for the team of its order, or the administrators of its provider. */
function pointFor({ user, role }: Pick<Call, 'user' | 'role'>, id: unknown): Point {
  // An unknown or deleted id is refused here, before there is an order to check.
  const point = pointOf(id)
  // The result is dropped on purpose: the call is made for its refusal when the user has no right
  // to the order.
  orderFor(user, point.orderCode, role)
  return point
}

// Blank names are dropped by addPoints, which refuses the request if none remain.
on(pointCreate, ({ data, user, role }) =>
  addPoints(orderFor(user, data.taskNo, role).orderCode, data.pointNameList),
)
on(pointUpdate, (call) => renamePoint(pointFor(call, call.data.pointId), call.data.pointName))
on(pointDelete, (call) => removePoint(pointFor(call, call.data.pointId)))

on(
  toFeedback,
  (call) => {
    const { pointId, templateInfo, saveFlag } = call.data
    // Where wasThere holds for the user, the check through orderFor is skipped, and fillForm
    // likewise skips its check that the order can still be changed.
    const there = wasThere(pointOf(pointId).orderCode, call.user.id)
    const point = there ? pointOf(pointId) : pointFor(call, pointId)
    // A saveFlag of 1 hands the form in, which accepts it or returns it with a complaint. Other
    // values just store the answers.
    fillForm(point, templateInfo, saveFlag === 1, call.user.id)
  },
  {
    stores: { feedbackInfo: 'jsonRecord', templateInfo: 'jsonList' },
  },
)

on(getDstQualityState, ({ data, user, role }) => {
  const frame = String(data.carVin ?? '')
    .trim()
    .toUpperCase()
  // Must come before the search: frameNumber gives an empty text for a point without one, so an
  // empty input would match such points.
  if (!frame) refuse('请先填写车架号')
  // Lets in users of the supplier that holds the order, and those who may see at least one of its
  // work orders. The double negation keeps a user without a supplierId from matching an order that
  // has none either.
  const mayKnow = ({ orderCode }: Point) =>
    (!!user.supplierId && orders.get(orderCode)?.supplierId === user.supplierId) ||
    workOrdersOf(orderCode).some((work) => maySee(work, user, role))
  // The answer is null both when no point matches and when the matching device hasn't reported
  // yet.
  return points.find((one) => frameNumber(one).toUpperCase() === frame && mayKnow(one))?.device ?? null
})

// ---- Requests of the camera ----

on(getAllPointList, ({ data, user, role }) => {
  const order = orderFor(user, data.taskNo, role)
  // An empty name lists all points of the order, because every text includes the empty text.
  const name = (data.pointName ?? '').trim()
  const found = points.filter((one) => one.orderCode === order.orderCode && one.pointName.includes(name))
  return page(
    found.map(({ id, pointName }) => ({ id, pointName })),
    data,
  )
})

on(getItemOfPoint, (call) => {
  const point = pointFor(call, call.data.pointId)
  return stepsOf(point.orderCode, undefined, point.id).flatMap((task) =>
    task.items.map((item) => ({
      taskId: task.id,
      taskName: task.name,
      itemId: item.id,
      itemName: item.name,
      photos: item.results.length,
    })),
  )
})

// ---- Devices of vehicles ----

step('deviceReports', {
  title: '车载设备上报状态',
  // Points that aren't vehicles can also have an accepted form, without any check of a frame
  // number, so both conditions are needed.
  records: () =>
    points
      .filter((one) => one.formState === '1' && !!frameNumber(one))
      .map((one) => ({
        id: one.id,
        title: `${one.pointName} ${frameNumber(one)} ${siteOf(orders.get(one.orderCode)!).networkName}`,
      })),
  ways: [
    { title: '正常', more: { sound: true } },
    { title: '异常', more: { sound: false } },
  ],
  run: (id, { sound }: { sound: boolean }) => {
    const point = points.get(id)!
    report(point, sound)
    // The message goes out under the first work order. If there is none, the report is still
    // stored but nobody is told.
    const [work] = workOrdersOf(point.orderCode)
    const what = `${point.pointName}的车载设备状态${sound ? '正常' : '异常'}`
    if (work) tellOrder(orders.get(point.orderCode)!, { title: '车载设备已上报', what, work, to: 'team' })
  },
})

/**
 * Replaces the whole device state, so a sound report after a faulty one resets the flags. Only
 * fistLoginTime is carried over: after two reports it still holds the time of the first, while
 * lastReportTime has moved on and reports is 2. Mind that gnssWorkState runs the other way round
 * from its neighbours: 0 when sound, 1 when not.
 */
export function report(point: Point, sound: boolean): void {
  const time = date(now())
  point.reports += 1
  point.device = {
    autoQualityState: sound ? 1 : 2,
    fistLoginTime: point.device?.fistLoginTime ?? time,
    lastReportTime: time,
    sdCardInitState: 1,
    sdCardReadAndWriteState: sound ? 1 : 0,
    adasVideotapeState: 1,
    dmsVideotapeState: 1,
    rvcVideotapeState: sound ? 1 : 0,
    gpsState: 1,
    gnssWorkState: sound ? 0 : 1,
  }
}
