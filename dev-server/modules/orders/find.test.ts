/*
 * Calls the app's own API functions as different users and checks the lists, the search, the
 * workbench's counts and the pool against each other. Most expectations compare two answers of the
 * server rather than fixed numbers, so they hold if the sample data grows. The server is started
 * once, and the data is reset before each test.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { adminList, fuzzyList, orderPage, viewOrderTaskFn } from '../../../src/api/orders'
import { subTaskList } from '../../../src/api/workorders'
import type { ServiceOrderQuery } from '../../../src/api/records/serviceOrder'
import type { TodoCounts } from '../../../src/api/records/workbench'
import { queryTodo } from '../../../src/api/workbench'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { who } from '../../who'

beforeAll(() => playServer())
// The pool test marks an order as seen and has one grabbed; without the reset, later tests would
// start from that changed data.
beforeEach(() => reset())

/**
 * Nine fixed digits and two given ones make the eleven digits of a mobile number, by which the
 * users are found.
 */
const person = (digits: string) => `139000000${digits}`
/**
 * `query` is spread last, so a test can override the page or the business.
 */
const services = (digits: string, query: Partial<ServiceOrderQuery> = {}) =>
  as(person(digits))(adminList, { current: 1, pageSize: 500, firstBusCodeList: [20], ...query })

/**
 * Returns a function, so that the table can name an entry's list before the user is known. With
 * `orderLimitation` 1 only orders more than five days late count: one that is six days late does,
 * one that is three days late doesn't.
 */
const state = (code: number, orderLimitation?: number) => async (digits: string) =>
  (await services(digits, { orderQueryStateList: [code], orderLimitation })).total
/**
 * Counts work orders instead of service orders. One row per page is enough, since only the total
 * is read.
 */
const works = (code: number) => async (digits: string) => {
  const { id } = who(person(digits))!
  const asked = { disposeStateList: [code], firstBizIds: [20], operatorId: id, attendId: id }
  return (await as(person(digits))(subTaskList, { current: 1, pageSize: 1, ...asked })).total
}

type Opened = Partial<Record<keyof TodoCounts, (digits: string) => Promise<number>>>
const provider: Opened = {
  signCount: state(30),
  waitAppointment: state(120),
  dispatchCount: state(40),
  feedbackCount: state(60),
  alreadyTimeoutCount: state(10, 1),
}

// Entries that a row leaves out aren't checked for that user. The last row mixes both kinds of
// lists, as this user's entries open service orders as well as work orders.
it.each<[digits: string, entries: Opened]>([
  ['00', provider],
  ['02', provider],
  ['01', { waitAppointment: works(4), waitExecuteCount: works(2), executeCount: works(3) }],
  [
    '05',
    {
      signCount: state(30),
      waitAppointment: works(4),
      waitDropInCount: works(2),
      executeCount: state(50),
      waitToAcceptCount: state(90),
      finishedCount: state(100),
      alreadyTimeoutCount: state(110, 1),
    },
  ],
])("counts for %s what the workbench's entries open", async (digits, entries) => {
  const { mobileEjectVO } = await as(person(digits))(queryTodo, { roleCode: '', accountNo: '' })
  // The name is compared along with the number, so a failure shows which entry is wrong.
  for (const [name, total] of Object.entries(entries))
    expect([name, mobileEjectVO[name as keyof TodoCounts]]).toEqual([name, await total(digits)])
})

it('tells prices only to who may know them, and finds by project, site and contact', async () => {
  expect((await services('00')).list[0]).toMatchObject({ dispatchCost: 1680 })
  // The key itself must be absent, since `pricesOf` returns nothing but the price mode for a role
  // that may not see amounts.
  expect((await services('02')).list[0]).not.toHaveProperty('dispatchCost')
  const search = async (keyword: string) =>
    (await as(person('00'))(fuzzyList, { current: 1, pageSize: 500, keyword })).list.map((row) => row.dotName)
  // Several orders can belong to one site, so the names are reduced to a set before they are
  // compared.
  expect(new Set(await search('游泳馆'))).toEqual(new Set(['鹿城体育中心游泳馆']))
  expect((await search('13900000203')).length).toBeGreaterThan(0)
  expect(await search('没有这个')).toEqual([])
})

it('shows the pool to who works alone, and what is his alone ten minutes earlier', async () => {
  const pool = (digits: string, more: object = {}) =>
    as(person(digits))(orderPage, { pageNum: 1, pageSize: 50, sort: '0', areaIdList: [], ...more })
  await expect(pool('00')).rejects.toThrow('途匠')
  const { list, total } = await pool('05')
  expect(list[0]).toMatchObject({ isExclusive: '1', isNew: '1' })
  const { taskNo } = list[0]!
  // Opening the order is what turns `isNew` from "1" to "0" for the next request.
  await as(person('05'))(viewOrderTaskFn, { taskNo })
  expect((await pool('05')).list[0]).toMatchObject({ taskNo, isNew: '0' })
  expect(
    (await pool('05', { areaIdList: ['320505'] })).list.every((one) => one.address.includes('虎丘')),
  ).toBe(true)
  const prices = (await pool('05', { sort: '1' })).list.map((one) => one.individualPrice)
  // `toSorted` returns a copy; sorting in place would compare the list with itself.
  expect(prices).toEqual(prices.toSorted((a, b) => b - a))

  await expect(turn('step', { step: 'grabbed', record: taskNo })).resolves.toBeNull()
  // `total` was read before the order was grabbed, so exactly that one must be gone.
  expect((await pool('05')).total).toBe(total - 1)
})
