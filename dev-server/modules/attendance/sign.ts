/** Signing in and out at a site. */
import { PHOTOGRAPHED, UNINSURED } from '../../../src/api/records/order'
import { WORK } from '../../../src/api/records/states'
import type { NewPolicies, SignIn, SignOut } from '../../../src/api/records/attendance'
import { distance } from '../../../src/lib/distance'
import { now } from '../../clock'
import { refuse } from '../../on'
import type { User } from '../../who'
import { bindingOf } from '../devices/model'
import { insurable } from '../insurance/persons'
import { covered, insure } from '../insurance/policies'
import { CANCELLED, isAppointed, LOCKED, siteOf, stateName, type Order } from '../orders/model'
import { canMove, move } from '../orders/moves'
import { isMember, orderOf, type WorkOrder } from '../workorders/model'
import { openVisit, visits, type Stamp, type Visit } from './records'

/**
 * `Number('')` and `Number(null)` are 0, which would pass for a real coordinate, so a missing
 * value is caught first. '31.2' gives 31.2, 'abc' gives null.
 */
const number = (value: unknown) => {
  const read = value === '' || value === null || value === undefined ? NaN : Number(value)
  return Number.isFinite(read) ? read : null
}

/** Starts a visit. If the user is signed in already, that visit continues. */
export function signIn(work: WorkOrder, user: User, given: SignIn): Visit {
  if (!isMember(work, user.id)) refuse('您不是该工单的执行人或协助人')
  const order = orderOf(work)
  // Comes before the search for an open visit, so even a user who is signed in is refused once the
  // order is locked or cancelled.
  checkOpen(work, order)
  const open = openVisit(work.workOrderCode, user.id)
  // Returned before the checks of place, photo and insurance. The first stamp stays, and no second
  // visit or policy arises from a repeated call.
  if (open) return open
  const stamp: Stamp = {
    time: now(),
    latitude: number(given.latitudeIn),
    longitude: number(given.longitudeIn),
    address: String(given.detailAddressIn ?? ''),
  }
  checkRange(order, stamp)
  // The unary plus accepts both 1 and '1'. A missing state becomes NaN and asks for no photo.
  if (+given.ascentState === 1 && PHOTOGRAPHED.includes(order.taskName) && !given.safetyPicture)
    refuse('请上传集体照！')
  if (order.mustBindDevice && !bindingOf(order.orderCode)) refuse('请先绑定观澄设备后再签到')
  // Stands after all the other checks, so that no policy is bought for a sign-in that they refuse.
  // Its own refusals still come before the order moves and the visit is stored.
  insureTeam(work, order, user, given.policyCreate)
  move(order, 'arrive', { work })
  return visits.add({
    workOrderCode: work.workOrderCode,
    orderCode: order.orderCode,
    userId: user.id,
    in: stamp,
    out: null,
    safetyPicture: given.safetyPicture ?? '',
    aiSafetyPicture: given.aiSafetyPicture ?? '',
    aiQualified: given.aiQualified ?? '',
    logId: '',
  } as Visit)
}

/**
 * The first rule that is broken gives the message. The last one makes sure that the `move` in
 * `signIn` is possible.
 */
function checkOpen(work: WorkOrder, order: Order) {
  if (work.workStatus !== WORK.open) refuse('工单已完成，无需签到')
  if (order.locked) refuse(LOCKED)
  if (order.customerCancelled) refuse(CANCELLED)
  if (!isAppointed(order)) refuse('请先预约上门时间')
  if (!canMove(order, 'arrive')) refuse(`订单${stateName(order)}，不能签到`)
}

/** If the site's position is known, the user must be near it. */
function checkRange(order: Order, { latitude, longitude }: Stamp) {
  const site = siteOf(order)
  // Without a range, or without a position of the site, the phone needs no position either.
  if (order.signInRange === null || site.gpsX === null || site.gpsY === null) return
  if (latitude === null || longitude === null) refuse('未获取到您的位置，请重新定位后再签到')
  // `gpsX` is the longitude and `gpsY` the latitude; swapping them gives a wrong distance.
  const metres = distance({ latitude, longitude }, { latitude: site.gpsY, longitude: site.gpsX })
  // The range is in kilometres and its edge still counts: with 2, a distance of 2,000 metres
  // passes and 2,001 is refused.
  if (metres > order.signInRange * 1000)
    refuse(`签到地址需在服务地址${order.signInRange}公里范围内，超出范围将无法签到`)
}

/** Buys the insurance that the chosen people don't have yet. */
function insureTeam(work: WorkOrder, order: Order, user: User, given?: NewPolicies) {
  const chosen = given?.engineers ?? []
  if (order.mustInsure && !UNINSURED.includes(order.taskName)) {
    if (!chosen.length) refuse('请选择被保人员')
    // Choosing only colleagues isn't enough: the one who signs in must be among the chosen.
    if (!chosen.some((one) => String(one.engineerId) === user.id)) refuse('您今日未投保，请选择投保日期')
  }
  // Nobody chosen means nobody to look up, and the test below holds for an empty list.
  const offered = new Set(chosen.length ? insurable(user, '', work).map(({ id }) => id) : [])
  if (!chosen.every((one) => offered.has(String(one.engineerId))))
    refuse('被保人员只能是本单位或该工单的工程师')
  // Who is covered already is left out, so he doesn't get a second policy. The list can end up
  // empty.
  const wanted = chosen.filter((one) => !covered(String(one.engineerId)))
  insure(user, wanted, { workOrderCode: work.workOrderCode, orderCode: work.orderCode })
}

/** Ends the visit. It isn't an error if the user isn't signed in. */
export function signOut(work: WorkOrder, user: User, given: SignOut): Visit | undefined {
  // Neither the order's state nor the distance is checked, so a visit can be ended after the work
  // is completed.
  const visit = openVisit(work.workOrderCode, user.id)
  if (!visit) return undefined
  // From here on `openVisit` no longer finds this visit: another sign-out does nothing, and
  // another sign-in starts a new visit.
  visit.out = {
    time: now(),
    latitude: number(given.latitudeOut),
    longitude: number(given.longitudeOut),
    address: String(given.detailAddressOut ?? ''),
  }
  // Without an id the visit still waits for its log, and `visitToTell` allows 14 days for it; with
  // one, a single day.
  visit.logId = String(given.logId ?? '')
  return visit
}
