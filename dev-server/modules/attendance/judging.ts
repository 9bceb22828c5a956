/*
 * Plays the maker's check of the group photos taken at sign-in. A step offers the visits that wait
 * for a check; its choice either stores a judgement on the visit or only tells that the photo was
 * sent in. Both send a notice that carries the visit's id, and the function given to `about` uses
 * this id to collect the details that belong to the notice. The judgement lives on the visit
 * itself, so `judge` can also be called by seeds.
 */
import type { SignCheck } from '../../../src/api/records/attendance'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { makerSteps } from '../../scenarios'
import { who } from '../../who'
import { downloadAddress, thumbnailOf } from '../files'
import { policies } from '../insurance/policies'
import { about, tell } from '../notices/messages'
import { projectOf, siteOf } from '../orders/model'
import { administratorsOf } from '../people/record'
import { membersOf, orderOf, workOrders } from '../workorders/model'
import { visits, type Visit } from './records'

const step = makerSteps('签到')

/** The maker's people check the group photos. The result is sent to the engineer and his provider. */

const JUDGED = 40000
/** The kind of notice that has no result. */
const PLAIN = 40002

/**
 * Expects that the work order of a stored visit still exists; there is no fallback if it doesn't.
 */
const workOf = (visit: Visit) => workOrders.find((one) => one.workOrderCode === visit.workOrderCode)!

/**
 * `extCode` must be the visit's id, because the details of the notice are looked up by it.
 */
function inform(visit: Visit, scene: number, what: string): void {
  const order = orderOf(workOf(visit))
  tell([visit.userId, ...administratorsOf(order.supplierId).map(({ id }) => id)], {
    scene,
    extCode: visit.id,
    title: '签到安全检查',
    content: `${siteOf(order).networkName}的签到照片${what}`,
    push: { noticeType: 24 },
  })
}

/**
 * Stores before it informs. A reason given with a pass is dropped. A second call replaces the
 * first judgement and sends another notice.
 */
export function judge(visit: Visit, passed: boolean, reason: string): void {
  visit.judged = { time: now(), passed, reason: passed ? '' : reason }
  inform(visit, JUDGED, passed ? '检查合格' : `检查不合格：${reason}`)
}

about([JUDGED, PLAIN], ({ extCode }, origin): SignCheck | undefined => {
  const visit = visits.get(extCode)
  // A notice can outlive its visit, for example if its id is unknown after a reset; it then has no
  // details.
  if (!visit) return undefined
  const work = workOf(visit)
  const order = orderOf(work)
  const { networkName, area, address } = siteOf(order)
  // The codes are joined by commas and only the first is shown: 'a,b' gives 'a'. Without a photo
  // this is '', and the picture's field is left out below.
  const photo = visit.safetyPicture.split(',')[0]
  // Stays undefined until `judge` has run, and then the four result fields are absent rather than
  // empty.
  const { judged } = visit
  return {
    projectName: projectOf(order).projectName,
    networkName,
    address: area.join('') + address,
    workOrderCode: work.workOrderCode,
    workOrderId: work.id,
    orderCode: order.orderCode,
    businessCategory: order.businessCategoryCode,
    engineerNames: membersOf(work)
      .flatMap((id) => who(id)?.name ?? [])
      .join('、'),
    safeFactor: order.safeFactor,
    signInTime: date(visit.in.time),
    addressIn: visit.in.address,
    policyPerson: policies.filter((one) => one.workOrderCode === work.workOrderCode).length,
    ...(photo && {
      safetyPictureFile: { url: origin + downloadAddress(photo), thumbnailUrl: origin + thumbnailOf(photo) },
    }),
    ...(judged && {
      isQualified: judged.passed ? 1 : 0,
      isQualifiedName: judged.passed ? '合格' : '不合格',
      checkTime: date(judged.time),
      noPassReason: judged.reason,
    }),
  }
})

step('judgeSignIn', {
  title: '检查签到照片',
  // The last 20 visits with an unchecked photo, newest first: of 25 waiting, the 25th down to the
  // 6th. A judged visit drops out of the list.
  records: () =>
    visits
      .filter((visit) => !!visit.safetyPicture && !visit.judged)
      .slice(-20)
      .reverse()
      .map((visit) => ({
        id: visit.id,
        title: `${who(visit.userId)?.name} ${date(visit.in.time, 'MM-dd hh:mm')} ${siteOf(orderOf(workOf(visit))).networkName}`,
      })),
  ways: [
    { title: '合格', more: { passed: true } },
    { title: '不合格', more: { passed: false } },
    { title: '已送检', more: { passed: null } },
  ],
  run: (
    id,
    {
      passed = true,
      reason = '照片中一人未佩戴安全帽，登高作业须全员佩戴。',
    }: { passed?: boolean | null; reason?: string },
  ) => {
    // The id comes from the list above, so the visit is expected to exist.
    const visit = visits.get(id)!
    // The default of `passed` replaces only undefined, so null arrives here as it is. No judgement
    // is stored, and the visit stays in the list for a later one.
    if (passed === null) inform(visit, PLAIN, '已送检，请留意结果')
    else judge(visit, passed, reason)
  },
})
