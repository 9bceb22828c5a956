/*
 * Plays service orders and their work orders through whole lives and checks the state names, the
 * messages and what the API answers. A test builds its order with `newOrder` or `atProvider`, then
 * calls the actions of life.ts directly, takes other steps with `turn`, and asks the API as a
 * certain user with `as`. Direct calls and API calls work on the same records, so a change by one
 * shows in the other. The order of calls matters, since most actions refuse an order that isn't in
 * the right state.
 */
import { SCENE } from '../../../src/api/records/notice'
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { addCustomWorkLog } from '../../../src/api/attendance'
import { problemList, problemSubmit } from '../../../src/api/goods'
import { isShouldCheck, workorderReason } from '../../../src/api/orders'
import { getQRCode, subOrderDetail } from '../../../src/api/workorders'
import { HOUR } from '../../../src/lib/time'
import { as } from '../../call'
import { moveClock } from '../../clock'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { who } from '../../who'
import { appraisals, isRated, KEYS } from '../appraisals/model'
import { owesLog } from '../attendance/logs'
import { openVisit, visitsOf } from '../attendance/records'
import { signIn } from '../attendance/sign'
import { conduct } from '../money/conduct'
import { messages } from '../notices/messages'
import { fine } from '../orders/fines'
import { appoint, createOrder, isAppointed, orders, stateName, type Order } from '../orders/model'
import { whenMoved, type Move } from '../orders/moves'
import { grab, offerToPool } from '../orders/pool'
import { kind } from '../orders/work'
import {
  assign,
  cancel,
  changeTask,
  complete,
  dismiss,
  dispatch,
  feedBack,
  orderMaintenance,
  orderRectification,
  recall,
  reject,
  returnAcceptance,
  signFor,
} from './life'
import { membersOf, orderOf, workOrders, workOrdersOf, type WorkOrder } from './model'

// With nothing required and everything done, these kinds of task can't hold up `complete` or
// `feedBack`.
beforeAll(async () => {
  await playServer()
  // Photos aren't part of this test.
  for (const taskType of ['3', '4', '6'] as const)
    kind(taskType, { card: () => undefined, required: () => [], done: () => true })
})
// The tests change shared collections such as `orders` and `messages`, so the scenarios are set up
// anew for each one.
beforeEach(() => reset())

/**
 * The two digits complete a phone number: '01' gives 13900000001, the same user as in
 * `as('13900000001')`.
 */
const person = (digits: string) => who(`139000000${digits}`)!
const supplierId = () => person('00').supplierId

test('nobody is asked for the log of a day that the seeds have ended', () => {
  expect(workOrders.filter((work) => membersOf(work).some((id) => owesLog(work, id)))).toEqual([])
})

/**
 * Borrows project, site and creator from a seeded order, so that they refer to existing records.
 * The provider stays empty until `assign`, and `more` comes last to override any of this.
 */
function newOrder(more: Partial<Order> = {}): Order {
  const { projectCode, networkNo, creator } = orders.all()[0]!
  const about = {
    taskType: '2200',
    taskName: '安装',
    orderDes: '',
    supplierId: '',
    projectCode,
    networkNo,
    creator,
  }
  return createOrder({ ...about, ...more } as never)
}

/** An accepted order with an appointment. */
function atProvider(more: Partial<Order> = {}): Order {
  const order = newOrder(more)
  assign(order, supplierId())
  // The first role of 00 isn't that of an engineer who works alone, so signing creates no work
  // order and the tests must call `dispatch` themselves.
  signFor(order, person('00'), person('00').roleList[0]!)
  appoint(order, Date.now())
  return order
}

const arrive = (work: WorkOrder, digits = '01') => signIn(work, person(digits), {} as never)
const step = (name: string, order: Order) => turn('step', { step: name, record: order.orderCode })

test('who was sent hears that he needn’t go any more, and has left the site', () => {
  const order = atProvider()
  const told = (digits: string) =>
    messages.filter((one) => one.userId === person(digits).id && one.extCode.includes(order.orderCode))
  const work = dispatch(order, { operatorId: person('01').id })
  arrive(work)
  // The team changes from 01 to 11, so `changeTask` hands 01 to `takeOff`, which signs him out and
  // tells him.
  changeTask(work, { operatorId: person('11').id })
  expect(told('01').at(-1)).toMatchObject({ title: '工单已改派', scene: SCENE.dayLog })
  arrive(work, '11')
  recall(work)
  expect(told('11').at(-1)).toMatchObject({ title: '工单已作废' })
  // 11 never signed out himself; `recall` closes his visit through `leave`.
  expect(openVisit(work.workOrderCode, person('11').id)).toBeUndefined()
})

/** What was written at the site on a Friday reaches the server on Monday, since the phone had no network. */
test.each<[what: string, (work: WorkOrder) => unknown, told: string]>([
  ['ended by its leader', (work) => complete(work), '工单已完成'],
  ['given to a colleague', (work) => changeTask(work, { operatorId: person('12').id }), '工单已改派'],
  ['voided with its order', (work) => cancel(orderOf(work), '1', '用户取消'), '工单已作废'],
  ['ended and returned', (work) => (complete(work), dismiss(work, '线缆外露')), '工单已完成'],
])(
  'the log of Friday and what was broken there arrive on Monday, though the work was %s',
  async (_, happens, told) => {
    const order = atProvider()
    // 11 is only an assistant. When the work goes to 12, the new task names no assistants, so 11
    // leaves the team together with 01.
    const work = dispatch(order, { operatorId: person('01').id, attendIds: [person('11').id] })
    arrive(work)
    arrive(work, '11')
    happens(work)
    const helper = as('13900000011')
    const asked = messages.filter(({ userId, title }) => userId === person('11').id && title === told).at(-1)!
    expect(asked).toMatchObject({ scene: SCENE.dayLog, content: expect.stringContaining('工作日志') })

    // 63 hours are two days and 15 hours: Friday 18:00 becomes Monday 09:00.
    moveClock(63 * HOUR)
    const { orderCode } = order
    const { workOrderCode } = work
    const log = {
      workOrderCode,
      workLogStatus: '0' as const,
      isTriggerOnlineQuality: false,
      feedbackInfo: '[]',
    }
    // By now the helper may be off the team, or the work order void. His visit is still there,
    // because `leave` fills in its end and doesn't remove it.
    await helper(addCustomWorkLog, {
      ...log,
      feedbackInfoNew: '{}',
      detailAddress: '',
      simplifyAddress: '',
    } as const)
    expect(visitsOf(workOrderCode, person('11').id)[0]!.logId).not.toBe('')
    await helper(problemSubmit, {
      orderCode,
      workOrderCode,
      productType: 30,
      productName: '拼接屏',
      productModel: 'LT-55',
      itemSerial: '',
      itemSerialType: '2',
      reasonId: '1003',
      description: '开机花屏',
      pictureList: [],
    })
    expect(await helper(problemList, { workOrderCode })).toHaveLength(1)
  },
)

test('an order goes from the maker to the last payment, with returns on the way', async () => {
  const seen: Move[] = []
  // The listeners read `order`, which is declared further down, so none of these moves may happen
  // before it has its value. They compare the code because they hear the moves of other orders
  // too.
  for (const name of ['assign', 'dispatch', 'returnAcceptance', 'pay'] as const)
    whenMoved(name, ({ order: one }) => one.orderCode === order.orderCode && seen.push(name))
  const orderCode = await turn('step', { step: 'newOrder', record: 'WD0001', taskType: '2200' })
  const order = orders.get(orderCode as string)!
  await turn('step', { step: 'assign', record: order.orderCode, supplierId: supplierId() })
  // Rejecting clears the provider, so the order must be assigned a second time.
  reject(order, '人员不足')
  assign(order, supplierId())
  signFor(order, person('00'), person('00').roleList[0]!)
  expect(() => signFor(order, person('00'), person('00').roleList[0]!)).toThrow('待派工')
  appoint(order, Date.now())
  const task = { operatorId: person('01').id, attendIds: [person('11').id] }
  // `workOrdersOf` leaves out void work orders. Without the only one, `goOn` finds none and takes
  // the order back to waiting for dispatch.
  recall(dispatch(order, task))
  expect(stateName(order)).toBe('待派工')
  const [first, second] = [dispatch(order, task), dispatch(order, { operatorId: person('11').id })]
  changeTask(second, { operatorId: person('12').id, workDes: '二层' })
  // The new task names no assistants, which means an empty list and not the old one.
  expect(second).toMatchObject({ operatorId: person('12').id, workDes: '二层', attendList: [] })
  // Nobody has signed in yet, so the order isn't being worked on and `checkEnd` refuses with its
  // state.
  expect(() => complete(first)).toThrow('待上门')
  arrive(first)
  arrive(first, '11')
  expect(stateName(order)).toBe('执行中')

  complete(first)
  // The second work order is still open, so `goOn` leaves the order as it is, but the helper's
  // visit has ended with the first.
  expect([stateName(order), openVisit(first.workOrderCode, person('11').id)]).toEqual(['执行中', undefined])
  complete(second)
  expect(stateName(order)).toBe('待反馈')
  const told = messages.filter(({ extCode }) => extCode === order.orderCode)
  expect(told).toContainEqual(expect.objectContaining({ userId: person('00').id, title: '服务单待反馈' }))
  dismiss(first, '缺少照片')
  expect(await as('13900000001')(workorderReason, { workOrderCode: first.workOrderCode })).toMatchObject({
    workOrderRejectDes: '缺少照片',
  })
  // 20 is the open state: the same work order is reopened, and no new one is created.
  expect([stateName(order), first.workStatus]).toEqual(['执行中', 20])
  complete(first)

  // True means submitted; false would mean that products must be registered first.
  expect(feedBack(order)).toBe(true)
  await step('branchAccept', order)
  returnAcceptance(order, '照片不清晰')
  expect([stateName(order), order.returned?.reason]).toEqual(['待反馈', '照片不清晰'])
  for (const name of ['feedback', 'branchAccept', 'officeAccept']) await step(name, order)
  expect(stateName(order)).toBe('待结算')
  const settle = (to: string) => turn('settle', { order: order.orderCode, to })
  await turn('step', { step: 'refuseInvoice', record: await settle('发票审核') })
  expect(stateName(order)).toBe('待开票')
  await settle('付款完成')
  expect(stateName(order)).toBe('已完成')
  // The two assignments surround the rejection. Four dispatches come from the recalled work order,
  // the first, the second, and the new leader that `changeTask` gave the second.
  expect(seen).toEqual([
    'assign',
    'assign',
    'dispatch',
    'dispatch',
    'dispatch',
    'dispatch',
    'returnAcceptance',
    'pay',
  ])
  expect(() => cancel(order, '1', '不需要')).toThrow('已完成')
})

test('an order waits for the one that puts it right', () => {
  const order = atProvider()
  const work = dispatch(order, { operatorId: person('01').id })
  arrive(work)
  const mended = orderRectification(order, '线缆外露', person('01').id)
  // The rectification exists already, but the order's own work order is still open, and `goOn`
  // changes nothing until that ends.
  expect(stateName(order)).toBe('执行中')
  complete(work)
  expect(stateName(order)).toBe('整改中')
  arrive(mended.work!)
  complete(mended.work!)
  // When the rectification finishes, the `whenMoved` listener in life.ts calls `goOn` for the
  // first order, which then finishes too.
  expect([order, mended.order].map(stateName)).toEqual(['待反馈', '待反馈'])

  feedBack(order)
  // Without an engineer the rectification waits for the provider's signature. The first order has
  // no open work order, so it goes back to being rectified at once.
  const second = orderRectification(order, '标签缺失').order
  expect([order, second].map(stateName)).toEqual(['整改中', '待签收'])
  signFor(second, person('00'), person('00').roleList[0]!)
  dispatch(second, { operatorId: person('01').id })
  // Cancelling frees the first order just as finishing does.
  cancel(second, '1', '已在现场处理')
  expect(stateName(order)).toBe('待反馈')
})

test('a rating and a fine are for who was there, though a colleague has the order since', async () => {
  const order = atProvider()
  const work = dispatch(order, { operatorId: person('01').id })
  arrive(work)
  complete(work)
  // The link is made while 01 is the one who finished the work, and must stay his after the work
  // order has passed to 11.
  const link = await as('13900000001')(getQRCode, { code: work.workOrderCode })
  dismiss(work, '缺少照片')
  changeTask(work, { operatorId: person('11').id })
  const body = new FormData()
  for (const key of KEYS) body.set(key, '1')
  await fetch(link, { method: 'POST', body })
  expect(appraisals.all().at(-1)).toMatchObject({ engineerId: person('01').id })
  // 11 leads the work order now but hasn't been at the site, so the fine goes to 01.
  fine(order, 'order', 80, '未按约定时间上门')
  expect(conduct.all().at(-1)).toMatchObject({ person: person('01').name })

  arrive(work, '11')
  complete(work)
  // The rating of 01 doesn't count for 11, who gets a link of his own.
  expect(isRated(work)).toBe(false)
  expect(await as('13900000011')(getQRCode, { code: work.workOrderCode })).not.toBe(link)
})

test('who works alone takes an order from the pool and has his work order with it', async () => {
  const order = newOrder({ priceMode: '20', individualPrice: 100 })
  const alone = person('05')
  // An order that was never offered is refused with the same words as one that somebody else has
  // taken.
  expect(() => grab(order, alone)).toThrow('已被抢走')
  offerToPool(order)
  await turn('pool', { paused: true, text: '系统维护' })
  expect(() => grab(order, alone)).toThrow('系统维护')
  await turn('pool', { paused: false })
  grab(order, alone)
  expect(() => grab(order, alone)).toThrow('已被抢走')
  // For an engineer who works alone, `signFor` dispatches too, so the order skips the wait for
  // dispatch.
  signFor(order, alone, alone.roleList[0]!)
  expect([stateName(order), order.dispatchCost]).toEqual(['待上门', 112.39])
  const [work] = workOrdersOf(order.orderCode)
  expect(await as('13900000005')(subOrderDetail, { id: work!.id })).toMatchObject({ isTeamMember: 1 })
})

test('nobody is sent where he must not go', async () => {
  const order = atProvider()
  const operatorId = person('01').id
  const refused = (task: Parameters<typeof dispatch>[1]) => {
    const before = workOrders.size
    expect(() => dispatch(order, task)).toThrow()
    // `dispatch` must make its checks before it adds anything; a refusal leaves no work order
    // behind.
    expect(workOrders.size).toBe(before)
  }
  refused({ operatorId: person('05').id })
  refused({ operatorId, attendIds: [operatorId] })
  order.locked = true
  refused({ operatorId })
  // The same task succeeds once the lock is gone, so the lock alone was the reason.
  order.locked = false
  const work = dispatch(order, { operatorId })
  cancel(order, '1', '用户不再需要')
  // 30 is the void state: `cancel` withdraws the open work order along with its order.
  expect([stateName(order), work.workStatus]).toEqual(['已作废', 30])
  const repair = orderMaintenance({ ...order, supplierId: supplierId() }, { operatorId })
  expect([stateName(orderOf(repair)), orderOf(repair).taskType]).toEqual(['待上门', '2300'])
  // `newOrder` makes no appointment, so an order of this type counts as appointed without one.
  expect(isAppointed(newOrder({ taskType: '2500' }))).toBe(true)

  const { projectCode } = orders.find((one) => one.projectCode === 'XM250207') ?? { projectCode: 'XM250207' }
  const first = atProvider({ projectCode })
  const asked = () => as('13900000000')(isShouldCheck, { orderCode: first.orderCode })
  expect((await asked()).shouldCheck).toBe(true)
  dispatch(first, { operatorId })
  // 01 now has a work order in this project and is no newcomer any more. The answer holds because
  // `meet` runs before the work order is added and keeps its result in `acceptOnline`.
  expect((await asked()).shouldCheck).toBe(true)
  await step('acceptOnline', first)
  expect((await asked()).shouldCheck).toBe(false)
})
