/*
 * Tests buying, listing and saving insurance policies by calling the interfaces as several
 * accounts. `wish` describes the cover for one person, `buy` sends one or more of these as a
 * single purchase, and `listed` reads back what the caller may see. The state is reset before each
 * test, because a policy left by one test would block the same days for that person in the next.
 * Two tests also call `insure` or `issue` directly and check the effect on the stored policies.
 */
import { DAY } from '../../../src/lib/time'
import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  getDemandAddress,
  getPolicyEngineer,
  insuranceCreate,
  insurancePage,
  insuranceRecordSave,
} from '../../../src/api/insurance'
import { as } from '../../call'
import { now } from '../../clock'
import { reset } from '../../scenarios'
import { playServer } from '../../testing'
import { who } from '../../who'
import { PROVIDERS } from '../accounts/seed'
import { orders } from '../orders/model'
import { issue } from './documents'
import { insure, policies } from './policies'

const [provider, engineer, stranger] = ['13900000000', '13900000001', '13900000005'].map((one) => as(one))

beforeAll(() => playServer())
beforeEach(() => reset())

/**
 * A demand of the engineer's own provider, the only kind that the server accepts from him.
 */
const demand = () => orders.find((one) => one.supplierId === who('13900000001')!.supplierId)!.demandNo
const midnight = () => new Date(now()).setHours(0, 0, 0, 0)
/** `from`: the number of days from today. */
const wish = (account: string, from: number, days: number, policyType = 2) => ({
  engineerId: who(account)!.id,
  policyType,
  policyStartTime: midnight() + from * DAY,
  policyEndTime: midnight() + (from + days) * DAY - 1000,
})
/**
 * All people go into one request, which the tests of refusals depend on. The server takes them
 * from `engineers` and the demand number from `orderId`.
 */
const buy = (by: typeof engineer, ...engineers: ReturnType<typeof wish>[]) =>
  by!(insuranceCreate, {
    buyPolicy: true,
    orderId: demand(),
    workAddress: '',
    workContent: '',
    engineerIds: engineers.map(({ engineerId }) => engineerId),
    engineers,
  })
const listed = async (by: typeof engineer, more = {}) =>
  (await by!(insurancePage, { current: 1, pageSize: 50, roleCode: '', policyState: '', ...more })).list

test.each([
  ['too young', '200001', 0, 1, '17岁'],
  ['too old', '200002', 0, 1, '60岁'],
  ['without a number', '200003', 0, 1, '身份证'],
  ['covered on one of the days', '13900000012', 1, 5, '已有保单'],
  ['for days that are over', '13900000001', -1, 3, '早于今天'],
  ["of somebody else's", '13900000005', 0, 1, '本单位'],
])('whoever is %s is refused, and nobody else is insured either', async (_why, account, from, days, told) => {
  // The first person could be insured alone, so an unchanged size proves that the second one
  // stopped the whole purchase. Two of the cases in numbers: the seeded policy covers days 5 to 7
  // and the wish days 1 to 5, so they share day 5; a start at yesterday's midnight is 24 hours
  // back, beyond the 14 hours allowed for time zones.
  const before = policies.size
  await expect(buy(engineer, wish('200104', 0, 1), wish(account, from, days))).rejects.toThrow(told)
  expect(policies.size).toBe(before)
})

test('who works for another provider by now is insured by the one whose order he finishes', () => {
  const [order, buyer] = [orders.find(({ demandNo }) => demandNo === demand())!, who('13900000011')!]
  // Moves the buyer only after the order has been found. `insure` takes the order's provider
  // before the buyer's, so the policy stays with the former one. Day 40 lies behind his seeded
  // policy.
  buyer.supplierId = PROVIDERS.centre.supplierId
  const [policy] = insure(buyer, [wish('13900000011', 40, 1)], { orderCode: order.orderCode })
  expect(policy!.supplierId).toBe(PROVIDERS.a.supplierId)
})

test('a policy costs its days, and is seen by its buyer, its insured and his provider', async () => {
  await buy(engineer, wish('13900000001', 0, 7), wish('200104', 1, 1, 1))
  const [first, second] = await listed(engineer)
  // Seven days of type 2 cost 7 * 16 = 112, one day of type 1 costs 3. `sort` without a function
  // compares as text, which puts 112 before 3.
  expect([first!.policyMoney, second!.policyMoney].sort()).toEqual([112, 3])
  expect(first!.idCard).toMatch(/^\d{3}\*+\d{4}$/)
  // Both policies can have the same purchase time, so their place in the list doesn't tell them
  // apart; the start dates do, and as yyyy-MM-dd they sort correctly as text.
  const [, later] = [first, second].sort((a, b) => a!.policyStartTime.localeCompare(b!.policyStartTime))
  expect((await listed(engineer, { policyState: '2' })).map(({ id }) => id)).toEqual([later!.id])
  expect((await listed(provider)).some(({ id }) => id === first!.id)).toBe(true)
  expect((await listed(stranger)).every(({ name }) => name === who('13900000005')!.name)).toBe(true)
  expect((await listed(as('13900000011'))).every(({ name }) => name === who('13900000011')!.name)).toBe(true)
  expect(await provider!(getPolicyEngineer, { roleCode: '', engineerNameSearch: '钱' })).toMatchObject([
    { name: '钱立群' },
  ])
  // A policy for a part of a day costs as much as for the whole day.
  await buy(engineer, { ...wish('200105', 0, 1), policyEndTime: now() + 1000 })
  // From midnight to a second after now is, say, 14 hours: `Math.ceil(14 / 24)` makes one day at
  // 16 yuan.
  expect((await listed(engineer))[0]!.policyMoney).toBe(16)
})

test('a demand opens only to its provider', async () => {
  expect(await engineer!(getDemandAddress, { demandNo: demand() })).toMatchObject({ demandNo: demand() })
  await expect(stranger!(getDemandAddress, { demandNo: demand() })).rejects.toThrow('未查询到该需求编号')
})

test('a corrected document has to be saved anew', async () => {
  await buy(engineer, wish('13900000001', 0, 1))
  const policy = policies.get((await listed(engineer))[0]!.id)!
  issue(policy)
  // Kept separately, because the second `issue` replaces the code on the same policy object.
  const attachCode = policy.document
  await engineer!(insuranceRecordSave, { policyId: policy.id, attachCode })
  expect((await listed(engineer))[0]).toMatchObject({ attachCode, policyImgCode: attachCode })
  issue(policy)
  await expect(engineer!(insuranceRecordSave, { policyId: policy.id, attachCode })).rejects.toThrow('已更新')
  expect((await listed(engineer))[0]!.policyImgCode).not.toBe(attachCode)
})
