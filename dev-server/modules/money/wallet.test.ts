/*
 * Tests the wallet from the tax formula to the bank's answer, mostly through the API as one
 * engineer sees it. The server starts once for the whole file, so the tests share its data and its
 * clock and must run in this order: the fine, for example, needs an order that an earlier test has
 * withdrawn. The steps that a bank or an administrator would take are run by `turn` or by direct
 * calls.
 */
import { beforeAll, expect, test } from 'vitest'
import { adminList } from '../../../src/api/orders'
import {
  amountRecordWithdrawDetail,
  bindBank,
  getAmount,
  getAmountRecord,
  withdraw,
} from '../../../src/api/money'
import { AMOUNT, WITHDRAWAL } from '../../../src/api/records/money'
import type { ServiceOrderQuery } from '../../../src/api/records/serviceOrder'
import { LISTED, ORDER } from '../../../src/api/records/states'
import { DAY } from '../../../src/lib/time'
import { as } from '../../call'
import { moveClock, now } from '../../clock'
import { playServer, turn } from '../../testing'
import { who } from '../../who'
import { changeCost } from '../orders/costs'
import { move } from '../orders/moves'
import { pastOrder } from '../workorders/past'
import { atShop } from '../workorders/seed'
import { amountsOf } from './amounts'
import { taxOn } from './withholding'

const tang = as('13900000005')
const amounts = () => tang(getAmount)
const available = async () => Number((await amounts()).availableAmount)
/**
 * The page size is large enough to get the whole history at once; `asked` comes last, so a test
 * can override the paging too.
 */
const records = async (asked: object = {}) =>
  (await tang(getAmountRecord, { pageNo: 1, pageSize: 500, ...asked })).list
const listed = async (state: number) =>
  (await tang(adminList, { orderQueryStateList: [state], pageSize: 200 } as unknown as ServiceOrderQuery))
    .list

beforeAll(() => playServer())

// Amounts are in fen. In the third case 45,000 yuan came before, of which 80 per cent is 36,000,
// exactly the first step. The next 1,000 yuan adds 800 taxable at 10 per cent, so 80 yuan or 8000
// fen. Without `kept`, taxOn takes the computed tax on the earlier payments.
test.each([
  ['nothing', 0, 0, 0],
  ['80 per cent count, at 3', 100_000, 0, 2400],
  ['what came before lifts the rate', 100_000, 4_500_000, 8000],
  ['across a step', 200_000, 4_400_000, 2400 + 8000],
  ['too much was kept before', 100_000, 100_000, 4800 - 3000, 3000],
])('tax: %s', (_name, cents, earlier, tax, kept?: number) => expect(taxOn(cents, earlier, kept)).toBe(tax))

test('the seeds hold what an engineer has after a year', async () => {
  const all = await records()
  expect(all.length).toBeGreaterThanOrEqual(60)
  expect(new Set(amountsOf(who('13900000005')!.id).map(({ kind }) => kind)).size).toBe(6)
  const withdrawals = all.filter((one) => one.withdrawState)
  const taxes = await Promise.all(
    withdrawals.map(({ recordId }) => tang(amountRecordWithdrawDetail, { recordId })),
  )
  // Comparing strings works because the time is written with the year first. The day is the one
  // since which tax is withheld.
  for (const one of taxes) expect(Number(one.tax) > 0).toBe(one.withdrawTime >= '2026-11-19')
  expect(await available()).toBeGreaterThan(0)
})

test('an accepted order is paid out once, with its tax, and given back when the bank refuses', async () => {
  // Takes whatever the seeds left available, so that the balance starts at zero.
  await tang(withdraw)
  const alone = who('13900000005')!
  const order = pastOrder(
    { ...atShop(alone, 1), priceMode: '20', individualPrice: 400 },
    alone,
    now() - 3 * DAY,
  )
  expect(await available()).toBe(0)
  move(order, 'branchAccept')
  move(order, 'officeAccept')
  changeCost(order, 100, '多装一台')
  const has = async (state: number) => (await listed(state)).some((one) => one.orderCode === order.orderCode)
  expect(await has(LISTED.earnedLocked)).toBe(true)
  expect((await listed(LISTED.earnedLocked))[0]).toMatchObject({
    individualTotalPrice: 400,
    individualChangeAmount: 100,
  })
  // Acceptance alone frees nothing: the 500 yuan is still locked, so the sum is zero and
  // withdrawAll refuses.
  await expect(tang(withdraw)).rejects.toThrow('暂无可提现金额')

  // The income is available seven days after the submission, not after the acceptance.
  moveClock(5.1 * DAY)
  // The order began 8.1 days ago now, but was accepted only 5.1 days ago. If the seven days ran
  // from the acceptance, it would still be locked.
  expect(await has(LISTED.earned)).toBe(true)
  const { availableAmount, tax, afterTaxAmount } = await amounts()
  // Not an exact sum, since seeded income may have become available in the meantime.
  expect(await available()).toBeGreaterThanOrEqual(500)
  expect(Number(afterTaxAmount)).toBeCloseTo(Number(availableAmount) - Number(tax))

  await turn('step', { step: 'signAgain', record: alone.id })
  await expect(tang(withdraw)).rejects.toMatchObject({
    code: 995,
    data: expect.stringContaining('/partner/sign'),
  })
  // Code 995 arrives as an error whose data is the signing address, so the catch turns it into a
  // value.
  const { data } = (await tang(withdraw).catch((error: { data: string }) => error)) as { data: string }
  await sign(data)
  await tang(withdraw)
  // Records come newest first, so the withdrawal just made is at the top.
  const [record] = await records()
  expect(record).toMatchObject({
    amountStr: `-${availableAmount}`,
    withdrawState: WITHDRAWAL.underway,
  })
  expect(await has(LISTED.withdrawn)).toBe(true)
  expect(await available()).toBe(0)

  // With `refused`, the step calls failToPay, which releases the amounts. The balance must then be
  // the same as before the withdrawal.
  await turn('step', { step: 'payOut', record: record!.recordId, refused: '户名不一致' })
  expect(await amounts()).toMatchObject({ availableAmount })
  expect(await has(LISTED.earned)).toBe(true)
  expect((await records())[0]).toMatchObject({ reason: '户名不一致' })

  await tang(withdraw)
  await turn('step', { step: 'payOut', record: (await records())[0]!.recordId })
  const paid = await tang(amountRecordWithdrawDetail, { recordId: (await records())[0]!.recordId })
  // The tax equals the first quote because a failed withdrawal doesn't count as an earlier
  // payment.
  expect(paid).toMatchObject({ withdrawState: WITHDRAWAL.paid, tax })
  expect(paid.details!.map((one) => one.amountStr)).toEqual(expect.arrayContaining(['+400.00', '+100.00']))
  expect(await has(LISTED.withdrawn)).toBe(true)
  await expect(as('13900000001')(getAmount)).rejects.toThrow('仅途匠')
})

test('an order whose price was set afterwards ends when that has reached the bank', async () => {
  const alone = who('13900000005')!
  const given = { ...atShop(alone, 1), priceMode: '20', individualPrice: 0, dispatchCost: 0 } as const
  // Twelve days back is beyond the seven days, so the clock needn't move here.
  const order = pastOrder(given, alone, now() - 12 * DAY)
  for (const name of ['branchAccept', 'officeAccept'] as const) move(order, name)
  changeCost(order, 500, '按实际工量结算')
  await tang(withdraw)
  expect((await listed(LISTED.withdrawn)).some((one) => one.orderCode === order.orderCode)).toBe(true)
  const { recordId } = (await records()).find((one) => one.withdrawState === WITHDRAWAL.underway)!
  await turn('step', { step: 'payOut', record: recordId })
  expect(order.orderStatus).toBe(ORDER.done)
})

test('a fine that comes after the withdrawal shows as a debt, which nobody can withdraw', async () => {
  const { orderCode } = (await listed(LISTED.withdrawn))[0]!
  await turn('step', {
    step: 'fine',
    record: orderCode,
    kind: 'order',
    amount: 80,
    reason: '未按约定时间上门',
  })
  // The previous test took all that was available, so the fine of 80 stands alone. On a negative
  // sum the tax is zero.
  expect(await amounts()).toMatchObject({ availableAmount: '-80.00', tax: '0.00' })
  await expect(tang(withdraw)).rejects.toThrow('暂无可提现金额')
})

/**
 * Signs as the page would: takes the request body out of its script and posts it. A page without
 * such a body makes this throw.
 */
async function sign(address: string) {
  const page = await (await fetch(address)).text()
  const [, body] = /body: "([^"]+)"/.exec(page)!
  await fetch('/partner/sign', { method: 'POST', body })
}

test('records are found by kind, by order and by days, of which the last counts whole', async () => {
  const all = await records()
  const wanted = all.find((one) => one.specificTypeName === '工单收入')!
  const day = wanted.createTime.slice(0, 10)
  const found = await records({
    searchTimeStart: day,
    searchTimeEnd: day,
    amountSearchType: `${AMOUNT.income}`,
  })
  expect(found).toContainEqual(wanted)
  expect(found.every((one) => one.createTime.startsWith(day) && one.specificTypeName === '工单收入')).toBe(
    true,
  )
  // The remark starts with the order code, followed by a blank if there is more text.
  const orderCode = wanted.remark.split(' ')[0]!
  expect((await records({ taskNo: orderCode })).every((one) => one.remark.startsWith(orderCode))).toBe(true)
})

test('a card number is checked, with its blanks left out', async () => {
  await expect(tang(bindBank, { bank: '中国银行', bankCardNo: '12' })).rejects.toThrow('银行卡号')
  // Without the blanks this has 19 digits, the longest number allowed.
  await tang(bindBank, { bank: '中国银行', bankCardNo: '6222 0211 0200 8351 007' })
})
