/*
 * Calls the order endpoints as four users of the dev server and checks what a provider gets to see
 * and do. The first test takes one order from signing through dispatched work orders to feedback
 * and a returned acceptance; the others cover rights, hidden prices and taking an order from the
 * pool. Requests go through the callers made by `as`, `turn` plays steps and flags, and `orders`
 * gives the stored order where a test has to force a state. The steps within a test build on each
 * other.
 */
import { ORDER } from '../../../src/api/records/states'
import { beforeAll, beforeEach, expect, it } from 'vitest'
import {
  adminList,
  appointment,
  grabDetailFn,
  grabSubmitFn,
  orderPage,
  orderProjectDetail,
  reject,
  rejectQuery,
  signin,
  feedback,
  feedbackTimeout,
  subOrderDelete,
  subOrderDismiss,
} from '../../../src/api/orders'
import { getOrderTaskList } from '../../../src/api/sop'
import { checkItem } from '../../../src/api/workorders'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { who } from '../../who'
import { complete, dispatch } from '../workorders/life'
import { orders, type Order } from './model'
import { kind } from './work'

beforeAll(async () => {
  await playServer()
  // Photos aren't part of this test.
  for (const taskType of ['3', '4'] as const)
    kind(taskType, { card: () => undefined, required: () => [], done: () => true })
})
// The first two tests both pick an order in state 30 and move it on, so neither may start from
// what the other left.
beforeEach(() => reset())

const [admin, region, engineer, alone] = ['00', '02', '01', '05'].map((digits) => as(`139000000${digits}`))
/**
 * Asks for a page of one order and takes its code; without an order in that state the test fails
 * right here.
 */
const firstIn = async (ask: typeof admin, state: number) =>
  (await ask!(adminList, { current: 1, pageSize: 1, firstBusCodeList: [20], orderQueryStateList: [state] }))
    .list[0]!.orderCode

it('a provider signs for an order, takes a finished work order back and hands in the result', async () => {
  const orderCode = await firstIn(admin, 30)
  await admin!(signin, { orderCode })
  const visit = { orderCode, confirmVisitTime: Date.now(), description: '', roleCode: '' }
  await admin!(appointment, visit)
  // If a colleague has called the customer at the same time, the second one is told about the agreed visit.
  await expect(admin!(appointment, visit)).rejects.toThrow('已预约')
  // This is the stored object itself, so the changes made to it below count for the requests that
  // follow.
  const order = orders.get(orderCode)!
  const operatorId = who('13900000001')!.id
  const spare = dispatch(order, { operatorId })
  const work = dispatch(order, { operatorId })
  await expect(engineer!(subOrderDelete, { id: spare.id })).rejects.toThrow('权限')
  await admin!(subOrderDelete, { id: Number(spare.id) })
  order.orderStatus = ORDER.working
  complete(work)
  await admin!(subOrderDismiss, { id: work.id, reason: '铭牌没有拍清楚' })
  // A dismissed work order is back at 20 and can be completed a second time.
  expect((await admin!(orderProjectDetail, { orderCode })).workOrderList).toMatchObject([{ workStatus: 20 }])
  complete(work)

  const report = { orderCode, id: orderCode, operateDes: '', reasonId: '', timeOutExplain: '' }
  // The unpadded time is deliberate: the detail must later show it as 2027-03-05 09:07:00.
  const send = () => admin!(feedback, { ...report, completionTime: '2027-3-5 9:7:00' })
  await turn('flag', { order: orderCode, name: 'onComputer', value: true })
  await expect(send()).rejects.toThrow('电脑端')
  await turn('step', { step: 'uploadOutcome', record: orderCode })
  await turn('flag', { order: orderCode, name: 'products', value: true })
  // Unfinished products give `false` instead of an error, and the order stays open, so the same
  // request succeeds once the flag is off.
  expect(await send()).toBe(false)
  expect((await admin!(checkItem, { orderCode })).items[0]).toMatchObject({
    id: 'ITEM_SCAN',
    completed: false,
  })
  await turn('flag', { order: orderCode, name: 'products', value: false })
  expect(await send()).toBe(true)
  expect(await admin!(orderProjectDetail, { orderCode })).toMatchObject({
    orderStatusName: '待验收',
    actualCompletionTime: '2027-03-05 09:07:00',
    workOrderFinishedNum: 1,
  })

  await turn('step', { step: 'returnAcceptance', record: orderCode, reason: '照片不清晰' })
  expect(await admin!(rejectQuery, { orderCode })).toMatchObject({ operateDes: '照片不清晰' })
  // 26 hours late makes one whole day and two hours. `send` carries an empty explanation, so from
  // now on it is refused.
  order.needCompletionTime = Date.now() - 26 * 3_600_000
  expect(await admin!(feedbackTimeout, { orderCode })).toMatchObject({ isTimeOut: 1, timeOut: '1天2小时' })
  await expect(send()).rejects.toThrow('超期说明')
})

it('only who acts for a provider acts, and not everybody is told of money', async () => {
  const orderCode = await firstIn(admin, 30)
  await expect(engineer!(signin, { orderCode })).rejects.toThrow()
  expect(await admin!(orderProjectDetail, { orderCode })).toHaveProperty('dispatchCost')
  const told = await region!(orderProjectDetail, { orderCode })
  for (const field of ['dispatchCost', 'individualTotalPrice', 'totalEstimatedPrice'])
    expect(told).not.toHaveProperty(field)
  await region!(reject, { orderCode, description: '时间不合适' })
  await expect(admin!(orderProjectDetail, { orderCode })).rejects.toThrow('权限')
})

it('whoever could take an order sees it without its customer, until somebody has it', async () => {
  const { list } = await alone!(orderPage, { pageNum: 1, pageSize: 50, sort: '', areaIdList: [] })
  const orderCode = list.find((one) => one.priceMode === '20' && one.individualPrice)!.taskNo
  // Looks the order up at each call, so it also shows the state after the order has been taken.
  const order = (): Order => orders.get(orderCode)!
  expect(await alone!(orderProjectDetail, { orderCode })).toMatchObject({
    contact: expect.stringMatching(/^.\*+$/) as string,
    contactTel: expect.stringMatching(/^139\*{4}\d{4}$/) as string,
  })
  await alone!(getOrderTaskList, { orderCode, type: 0 })
  await expect(admin!(orderProjectDetail, { orderCode })).rejects.toThrow('权限')

  const offer = await alone!(grabDetailFn, [orderCode])
  await turn('pool', { paused: true, text: '系统维护' })
  // The cost of 1 sent here must not be what is stored: the check below expects more than the
  // individual price.
  const take = () => alone!(grabSubmitFn, { ...offer, dispatchCost: 1, facilitatorId: '', engineerId: '' })
  await expect(take()).rejects.toMatchObject({ code: '888', message: '系统维护' })
  await turn('pool', { paused: false })
  await take()
  expect(order().dispatchCost).toBeGreaterThan(order().individualPrice)
  expect((await alone!(orderProjectDetail, { orderCode })).contactTel).not.toContain('*')
  await expect(alone!(grabDetailFn, [orderCode])).rejects.toThrow('已被抢走')
})
