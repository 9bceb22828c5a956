/*
 * Tests the points, weekly reports, grade and quality rating of a provider through the same API
 * calls that the app uses. One played server serves all tests, and a report published by one stays
 * for those after it. Expected values are therefore taken from other calls on the same data, or
 * from counts read just before, instead of being fixed numbers.
 */
import { beforeAll, expect, test } from 'vitest'
import {
  equityDetailList,
  equityList,
  getIntegralDetail,
  getIntegralList,
  getRankList,
  getReportList,
  supplierRadorData,
  getSupplierQualityGrade,
} from '../../../src/api/money'
import type { GradePointsKind } from '../../../src/api/records/money'
import { sum } from '../../../src/lib/decimal'
import { as } from '../../call'
import { playServer, turn } from '../../testing'

/**
 * The server takes the provider from this account, so the id below must be that of the account's
 * own provider for the requests to be truthful.
 */
const admin = as('13900000000')
const supplierId = '80010001'

beforeAll(() => playServer())

test('weekly reports, their details and the list of points add up the same records', async () => {
  const reports = await admin(getReportList, { supplierId })
  expect(reports.length).toBeGreaterThan(10)
  // The large page keeps all records of a week on one page; otherwise the sum below would miss
  // some.
  const list = (integralModificationStartTime: number, integralModificationEndTime: number) =>
    admin(getIntegralList, {
      supplierId,
      current: 1,
      pageSize: 500,
      integralModificationStartTime,
      integralModificationEndTime,
    })
  for (const { id, startTime, endTime, changePoint, accumulatePoint } of reports.slice(0, 4)) {
    const records = (await list(startTime, endTime)).supplierIntegralRecordMobileDTOS
    const detail = await admin(getIntegralDetail, { id })
    // The fallback covers a week without records, for which the report says 0.
    expect(sum(records.map((one) => one.changePoint)) ?? 0).toBe(changePoint)
    expect(detail).toMatchObject({ changePoint, integralPoint: accumulatePoint })
    // Added, not subtracted, because deductions are already negative.
    expect(detail.rewardIntegral + detail.deductionIntegral).toBe(changePoint)
    const { reward, deduction } = await admin(getRankList, { id })
    // Five is the length of the ranking, `TOP` in the points module.
    expect(Math.max(reward.length, deduction.length)).toBeLessThanOrEqual(5)
    expect(reward.length).toBeGreaterThan(0)
  }
  // Both accounts name the right provider and are still refused, since only its administrator may
  // look.
  await expect(as('13900000002')(getReportList, { supplierId })).rejects.toThrow('管理员')
  await expect(as('13900000001')(getReportList, { supplierId })).rejects.toThrow('管理员')
})

test('a published report rings, and stands in the list', async () => {
  const before = (await admin(getReportList, { supplierId })).length
  // Reports are numbered from 1 without gaps, so the next number is one more than their count.
  await turn('step', { step: 'publishReport', record: String(before + 1) })
  const [newest] = await admin(getReportList, { supplierId })
  const { waiting } = (await turn('push', { account: '13900000000' })) as {
    waiting: { notice: { extras: object } }[]
  }
  expect(JSON.stringify(waiting)).toContain(`"id":"${newest!.id}"`)
})

test("a provider's grade follows from its points, and a higher one gives more", async () => {
  const { supplier, equityItemList } = await admin(supplierRadorData)
  const listed = async (integralType: GradePointsKind) => {
    const asked = { supplierId, integralType, startTime: '', endTime: '', current: 1, pageSize: 500 }
    return sum((await admin(equityDetailList, asked)).list.map(({ integralScore }) => integralScore))
  }
  // Type 0 lists what was earned and type 1 also what was spent, so each sum has to match its own
  // total.
  expect([supplier!.integralTotal, supplier!.integralUse]).toEqual([await listed('0'), await listed('1')])
  expect(supplier!.levelId).toBeGreaterThan(1)
  const rights = async (levelId: number) =>
    (await admin(equityList, { equityType: '0', levelId })).filter(({ select }) => select).length
  expect(equityItemList!.filter(({ select }) => select).length).toBe(await rights(supplier!.levelId))
  expect(await rights(4)).toBeGreaterThan(await rights(1))
})

test('a month without work has no quality rating', async () => {
  // A well-formed month without work gives an empty list, while the year alone below is refused.
  expect(await admin(getSupplierQualityGrade, { supplierId, time: '1999/02' })).toEqual([])
  await expect(admin(getSupplierQualityGrade, { supplierId, time: '2027' })).rejects.toThrow('月份')
})
