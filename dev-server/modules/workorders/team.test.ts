/*
 * Checks how a provider sends, replaces and chooses engineers, by calling the app's own API
 * functions against the play server. `as` makes the calls in the name of an account, and the
 * outcome is read from the answers or directly from the server's models. The tests look for a
 * seeded order that waits for dispatch and change it in place, so they depend on the reset before
 * each one.
 */
import { ORDER } from '../../../src/api/records/states'
import { beforeAll, beforeEach, expect, it } from 'vitest'
import {
  getEngineerTeamPage,
  generateSupplierBacklog,
  subOrderAttend,
  subOrderCreate,
  subOrderModify,
  subOrderOperator,
} from '../../../src/api/workorders'
import { messagePage } from '../../../src/api/notices'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer } from '../../testing'
import { who } from '../../who'
import { openVisit, visitsOf } from '../attendance/records'
import { signIn } from '../attendance/sign'
import { orders, type Order } from '../orders/model'
import { workOrdersOf } from './model'

beforeAll(() => playServer())
beforeEach(() => reset())

const admin = as('13900000000')
const idOf = (digits: string) => who(`139000000${digits}`)!.id
/**
 * Looked up at each call, because the accounts needn't exist yet when the module is loaded.
 */
const supplierId = () => who('13900000000')!.supplierId
/**
 * The seeds also contain a locked order and one with a failed appointment, so the status alone
 * isn't enough.
 */
const waiting = (): Order =>
  orders.find(
    (one) =>
      one.orderStatus === ORDER.toDispatch &&
      !one.locked &&
      !one.customerCancelled &&
      one.taskType === '2300',
  )!
/**
 * The cast lets the same task go to both `subOrderCreate` and `subOrderModify`.
 */
const task = (order: Order, operatorId: string, attendIds: string[] = []) =>
  ({
    orderCode: order.orderCode,
    id: '1',
    workDes: '更换录像机',
    actualVisitTime: Date.now() + 86_400_000,
    operatorId,
    attendList: attendIds.map((attendId) => ({ attendId })),
  }) as never

it('sends an engineer once, whoever else wanted to', async () => {
  const order = waiting()
  // The refused calls come first: they must leave the order undispatched, or the valid one below
  // would fail.
  await expect(as('13900000001')(subOrderCreate, task(order, idOf('01')))).rejects.toThrow('没有查看')
  await expect(admin(subOrderCreate, task(order, '200104'))).rejects.toThrow('证书已失效')
  await expect(admin(subOrderCreate, task(order, idOf('01'), [idOf('01')]))).rejects.toThrow('同一个人')
  await admin(subOrderCreate, task(order, '200101', ['200102', '200001']))
  // The engineer differs from the one sent, so this shows that the order as a whole is taken.
  await expect(as('13900000002')(subOrderCreate, task(order, idOf('01')))).rejects.toThrow('已派工')
  const [work] = workOrdersOf(order.orderCode)
  expect(work).toMatchObject({ workDes: '更换录像机', operatorId: '200101' })
  const codes = { orderCode: order.orderCode, workOrderCode: work!.workOrderCode, searchOperator: '1' }
  // With `searchOperator` '1' the operator is put in front of the assistants, which gives three
  // rows instead of two.
  const { list } = await admin(getEngineerTeamPage, { pageNum: 1, pageSize: 5, ...codes })
  expect(list.map(({ attendId, isTemporary }) => [attendId, isTemporary])).toEqual([
    ['200101', 0],
    ['200102', 0],
    ['200001', 1],
  ])
})

it('signs out whoever is replaced, and leaves him what he did', async () => {
  const order = waiting()
  order.confirmVisitTime = Date.now()
  await admin(subOrderCreate, task(order, idOf('01')))
  const [work] = workOrdersOf(order.orderCode)
  signIn(work!, who('13900000001')!, {} as never)
  // The real id follows the spread and replaces the '1' from `task`, by which the work order
  // couldn't be found.
  await admin(subOrderModify, { ...(task(order, '200101') as object), id: work!.id } as never)
  // Replacing him closes the open visit, but its record remains.
  expect(openVisit(work!.workOrderCode, idOf('01'))).toBeUndefined()
  expect(visitsOf(work!.workOrderCode, idOf('01'))).toHaveLength(1)
})

it('offers who can be sent, and reminds of papers that are over', async () => {
  const { orderCode } = waiting()
  const operators = await admin(subOrderOperator, {
    orderCode,
    supplierId: supplierId(),
    firstBizId: '',
    secondBizId: '',
  })
  const helpers = await admin(subOrderAttend, { orderCode, supplierId: supplierId() })
  // A temporary engineer can assist but not lead, so he is missing from the first list and marked
  // in the second.
  expect(operators.some((one) => one.operatorId === '200001')).toBe(false)
  expect(helpers.find((one) => one.attendId === '200001')).toMatchObject({ isTemp: true })
  const ranks = new Map(operators.map((one) => [one.operatorId, one.isRecommend]))
  // Rank 3 is the one that dispatching refuses.
  expect([ranks.get('200101'), ranks.get('200105'), ranks.get('200104')]).toEqual([1, 2, 3])
  // This engineer can still be sent, yet has a certificate that fails its check; without one, no
  // message would be written.
  await admin(generateSupplierBacklog, { orderCode, engineerId: '200105' })
  const { data } = (await admin(messagePage, { current: 1, pageSize: 5 })) as { data: { list: object[] } }
  expect(data.list[0]).toMatchObject({ title: '工程师证书待更新' })
})
