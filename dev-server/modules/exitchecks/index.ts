/** The checks before an engineer leaves the site: by an inspector, or by a video call. */
import {
  exitQualityInspection,
  leaveVideoCheck,
  phoneCallLog,
  qualityResult,
  searchphoneCallLog,
} from '../../../src/api/exitchecks'
import { WORK } from '../../../src/api/records/states'
import { meetType } from '../../../src/lib/calls'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { callAddress, isBusy, rooms } from '../im/rooms'
import { facts } from '../orders/facts'
import { siteOf, type Order, orders } from '../orders/model'
import { STAFF } from '../people'
import { isMember, orderFor, wasThere, workOrdersOf } from '../workorders/model'
import {
  changeChecker,
  checkFor,
  contactOf,
  exempt,
  exitChecks,
  finish,
  isWaiting,
  resultOf,
  start,
  type ExitCheck,
} from './model'
import './seed'

const step = makerSteps('离场质检')

on(exitQualityInspection, ({ data, user }) => {
  const check = checkFor(orderFor(user, data.orderCode), user)
  return check ? { triggerLeave: 1, ...contactOf(check) } : { triggerLeave: 0 }
})

on(qualityResult, ({ data, user, role }) => {
  const { orderCode } = orderFor(user, data.orderCode, role)
  return resultOf(exitChecks.get(orderCode) ?? refuse('该订单没有离场质检'))
})

on(searchphoneCallLog, ({ data, user }) => {
  const check = exitChecks.get(orderFor(user, data.orderCode).orderCode)
  return { telTime: check?.phoned ? date(check.phoned) : '' }
})

on(phoneCallLog, ({ data, user }) => {
  const check = exitChecks.get(orderFor(user, data.orderCode).orderCode)
  if (!check) return null
  if (data.telFlag) check.phoned = now()
  if (data.feedbackFlag) changeChecker(check)
  return contactOf(check)
})

facts('exitchecks', ({ orderCode }, { work }) => {
  const check = exitChecks.get(orderCode)
  return {
    engineerIsNoCheck: !!work && !!exempt.get(work.operatorId),
    ...(check && {
      exitQualityInspectionState: resultOf(check).leaveQualityState,
      leaveQualityTriggerOrder: check.past ? '' : check.workOrderCode,
    }),
  }
})

// ---- Actions of the inspector ----

const line = (check: ExitCheck) => {
  const { orderQualityHandler } = resultOf(check)
  const way = check.byVideo ? '视频' : '电话'
  return {
    id: check.orderCode,
    title: `${way} · ${orderQualityHandler} · ${siteOf(orders.get(check.orderCode)!).networkName}`,
  }
}

step('startCheck', {
  title: '开始离场质检',
  records: () => exitChecks.filter((check) => isWaiting(check)).map(line),
  run: (id) => start(exitChecks.get(id)!),
})

step('endCheck', {
  title: '结束离场质检',
  records: () => exitChecks.filter((check) => !!check.started && !check.ended).map(line),
  ways: [
    { title: '通过', more: { passed: true } },
    { title: '不通过', more: { passed: false } },
  ],
  run: (
    id,
    { passed, reason = '接线盒未固定，线缆外露，请整改后重新拍照。' }: { passed: boolean; reason?: string },
  ) => finish(exitChecks.get(id)!, passed, reason),
})

// ---- Video call before leaving, for orders without a check ----

const HANDLERS = [STAFF.assistant, STAFF.projectManager]
/** How often a contact was requested for an order: each request names the next person. */
const asked = collection<{ id: string; times: number }>('leaveVideos')

/** Whether somebody has answered the video call for the order. */
const hasTalked = ({ orderCode }: Order) =>
  !!rooms.find(
    ({ meetingType, title, owner, members }) =>
      meetingType === meetType.qualityTest &&
      title === orderCode &&
      members.some(({ userId, entered }) => userId !== owner && !!entered),
  )

on(leaveVideoCheck, ({ data, user }) => {
  // An engineer who was taken off the order, or whose work there has ended, can leave without a call.
  const works = workOrdersOf(data.taskNo).filter(
    (work) => work.workStatus === WORK.open && isMember(work, user.id),
  )
  if (!works.length && wasThere(data.taskNo, user.id)) return { success: false }
  const order = orderFor(user, data.taskNo)
  if (!order.leaveVideo || hasTalked(order)) return { success: false }
  const turn = asked.get(order.orderCode) ?? asked.add({ id: order.orderCode, times: 0 })
  const handler = HANDLERS[turn.times % HANDLERS.length]!
  turn.times += 1
  return {
    success: true,
    userId: handler.userAccount,
    userName: handler.name,
    // The address for the video call, which is no secret. It is empty if the person is busy and can only be phoned.
    token: isBusy(handler.id) ? '' : callAddress(handler),
    phone: handler.phone,
  }
})
