/*
 * Checks who gets which message when something happens to an order. Each row of TOLD pairs an act
 * with the expected titles and their readers, who are named by the last two digits of their
 * phones. The table's test prepares a new order with atWork, empties the messages, runs the act
 * and compares all that was sent. A separate test follows one order through visit times that have
 * passed or are still to come, and checks both the wording and the time that the order keeps.
 */
import { beforeAll, expect, test } from 'vitest'
import { appointment, appointmentFail } from '../../../src/api/orders'
import { supplieraddAttend } from '../../../src/api/workorders'
import { HOUR } from '../../../src/lib/time'
import { as } from '../../call'
import { transaction } from '../../store'
import { playServer, turn } from '../../testing'
import { who } from '../../who'
import { signIn } from '../attendance/sign'
import { decide, report } from '../changes/problems'
import { exitChecks, finish } from '../exitchecks/model'
import { messages } from '../notices/messages'
import { cancel, changeTask, complete, dismiss, dispatch } from '../workorders/life'
import type { WorkOrder } from '../workorders/model'
import { createOrder, orders, type Order } from './model'
import { move } from './moves'
import { kind } from './work'

// The work itself requires nothing here and counts as done, so the rows can complete it without
// filling in any forms.
beforeAll(async () => {
  await playServer()
  for (const taskType of ['3', '4', '6'] as const)
    kind(taskType, { card: () => undefined, required: () => [], done: () => true })
})

const person = (digits: string) => who(`139000000${digits}`)!
/**
 * Runs an act in somebody's name. The messages leave out the caller, so whoever acts through this
 * is missing from the readers expected for his own act.
 */
const by = (digits: string, run: () => unknown) => transaction(run, undefined, person(digits).id)

/** 01 leads the work and 11 assists; 00, 02 and 12 administer their provider. */
function atWork(): { order: Order; work: WorkOrder } {
  // Project, site and creator are borrowed from the first order there is, so the server's data
  // must be ready before this runs.
  const { projectCode, networkNo, creator } = orders.all()[0]!
  const about = { taskType: '2200', taskName: '安装', orderDes: '', projectCode, networkNo, creator } as const
  const order = createOrder({ ...about, supplierId: person('00').supplierId, fixedVisit: true })
  move(order, 'assign')
  move(order, 'signin')
  const work = dispatch(order, { operatorId: person('01').id, attendIds: [person('11').id] })
  return { order, work }
}

/**
 * Plays a step from outside the provider. Nobody in the team or the office is the caller then,
 * which is why these rows expect everybody.
 */
const step = (name: string, { orderCode }: Order, more = {}) =>
  turn('step', { step: name, record: orderCode, ...more })

type Act = (at: { order: Order; work: WorkOrder }) => unknown
const asked = (order: Order, problemType: string) =>
  report(order, person('01'), {
    orderCode: order.orderCode,
    problemType,
    problemDetails: '大雨',
    visitTime: '2099-01-05 09:00:00',
    fromReservation: '1',
  } as never)
/**
 * Adds a running exit check directly and ends it at once. The text about the cables is the reason
 * given with the result.
 */
const checked = (work: WorkOrder, passed: boolean) => {
  const { orderCode, workOrderCode } = work
  const times = { waiting: 1, started: 1, ended: null }
  const check = { orderCode, workOrderCode, checkerId: '', byVideo: true, passed: false, mending: '' }
  finish(exitChecks.add({ ...check, ...times, phoned: null }), passed, '线缆外露')
}

const ALL = ['00', '01', '02', '11', '12']
/**
 * The administrators alone. The rest of ALL, 01 and 11, are the team of the work order.
 */
const SENDERS = ['00', '02', '12']
/** The messages for each event, by reader. */
const TOLD: [what: string, act: Act, told: Record<string, string[]>][] = [
  [
    'the visit is agreed',
    ({ order: { orderCode } }) =>
      by('00', () => as('13900000000')(appointment, { orderCode, confirmVisitTime: Date.now() } as never)),
    { 已约定上门时间: ['01', '02', '11', '12'] },
  ],
  [
    'the customer cancels on the phone',
    ({ order: { orderCode } }) => {
      const given = { orderCode, problemType: '用户取消', problemDetails: '' }
      return by('01', () => as('13900000001')(appointmentFail, given as never))
    },
    { 用户取消: ['00', '02', '11', '12'] },
  ],
  ['the site isn’t ready', ({ order }) => step('lock', order), { 请暂勿进场: ALL }],
  [
    'another day is asked for, and refused',
    ({ order }) => decide(asked(order, '改日上门-天气原因'), false),
    { 项目问题反馈: SENDERS, 问题反馈被驳回: ALL },
  ],
  [
    'it was accepted online',
    ({ order }) => step('acceptOnline', Object.assign(order, { acceptOnline: true })),
    { 在线验收通过: ALL },
  ],
  [
    'somebody new leads it: who stays has no new order, and who goes no more work',
    ({ work }) =>
      by('00', () => changeTask(work, { operatorId: person('12').id, attendIds: [person('11').id] })),
    { 工单已改派: ['01'], 本单需在线验收: ['11'], 新的安装工单: ['12'] },
  ],
  [
    'a helper is added at the site',
    ({ work }) => {
      // 11 is helping already and is listed again, so only 12 may hear of a new work order.
      const attendList = ['11', '12'].map((digits) => ({ attendId: person(digits).id }))
      const given = { workOrder: work.id, attendList }
      return by('01', () => as('13900000001')(supplieraddAttend, given as never))
    },
    { 新的安装工单: ['12'] },
  ],
  [
    'its leader ends it while a helper is there',
    ({ work }) => {
      signIn(work, person('01'), {} as never)
      return by('01', () => complete(work))
    },
    { 服务单待反馈: SENDERS, 工单已完成: ['11'] },
  ],
  [
    'a finished one goes back',
    async ({ work }) => {
      // Signing in and completing only prepare this row. Completing sends messages of its own,
      // hence the second `clear`, which leaves just those of the dismissal.
      signIn(work, person('01'), {} as never)
      complete(work)
      messages.clear()
      await by('00', () => dismiss(work, '照片不清晰'))
    },
    { 工单被驳回: ['01', '11'] },
  ],
  [
    'it fails the exit check: somebody has to put it right, and nobody signs for that',
    ({ work }) => {
      signIn(work, person('01'), {} as never)
      checked(work, false)
    },
    // He was still signed in, and is asked for his log.
    { 新的整改服务单: SENDERS, 新的整改工单: ['01'], 离场质检未通过: ['01', '11'], 工单已完成: ['01'] },
  ],
  [
    'it is void',
    ({ order }) => by('00', () => cancel(order, '1', '重复下单')),
    { 服务单已作废: ['02', '12'], 工单已作废: ['01', '11'] },
  ],
]

test('nobody is sent to an appointment that has passed meanwhile', async () => {
  const { order } = atWork()
  order.fixedVisit = false
  const problem = asked(order, '改日上门-天气原因')
  // Sets the agreed visit, locks the site and runs the act. It returns the first message's text
  // after the full-width colon, without the site's name, together with the visit time that the
  // order has afterwards.
  const told = async (act: () => unknown, visit: number) => {
    Object.assign(order, { confirmVisitTime: visit, locked: true })
    messages.clear()
    await act()
    return [messages.all()[0]!.content.split('：')[1], order.confirmVisitTime]
  }
  // An hour ago: unlocking drops the agreed time, and the text asks for a new appointment.
  const late = Date.now() - HOUR
  expect(await told(() => step('unlock', order), late)).toEqual([
    '现场可以施工了，请与用户约定上门时间',
    null,
  ])
  // An hour ahead: the same step keeps the time and refers to it.
  const soon = Date.now() + HOUR
  expect(await told(() => step('unlock', order), soon)).toEqual(['现场可以施工了，请按预约时间上门', soon])
  // Now the day asked for has passed. Accepting the request clears the order's visit, although the
  // agreed one was still to come.
  problem.visitTime = late
  expect(await told(() => decide(problem, true), soon)).toEqual([
    expect.stringContaining('已过，请与用户重新约定上门时间'),
    null,
  ])
  // Who has begun needs no other appointment.
  move(order, 'arrive')
  // After the arrival, even a time that has passed stays, and no appointment is asked for.
  expect(await told(() => step('unlock', order), late)).toEqual(['现场可以施工了，请尽快安排上门', late])
})

test.each(TOLD)('%s: all whom it concerns read it, but who did it', async (_, act, told) => {
  const at = atWork()
  // Sending out the work order in atWork has told the team already, and that isn't part of the
  // row.
  messages.clear()
  await act(at)
  const heard: Record<string, string[]> = {}
  // Readers are collected by title without removing duplicates, so somebody told twice would show
  // up as two entries and fail the row. A title that the row doesn't list fails it too.
  for (const { userId, title } of messages.all()) (heard[title] ??= []).push(who(userId)!.phone.slice(-2))
  // The order of sending doesn't matter; the lists in TOLD are in ascending order.
  for (const people of Object.values(heard)) people.sort()
  expect(heard).toEqual(told)
})
