/*
 * Checks the two times that a row can show: the next relevant date from `timeOf`, and the
 * countdown from `leftOf`.
 */
import { expect, it } from 'vitest'
import type { ServiceOrderItem } from '@/api/records/serviceOrder'
import { sayTime } from '@/lib/day'
import { leftOf, readTime } from './clock'
import { timeOf } from './rows'

/**
 * Months count from 0, so 4 is May.
 */
const at = (day: number) => new Date(2026, 4, day, 8, 7).getTime()
/**
 * Each field has its own day, so the day in the result tells which field was used.
 */
const times = {
  needVisitTime: at(1),
  confirmVisitTime: at(2),
  needCompletionTime: at(3),
  actualCompletionTime: at(4),
}

// The last number is the expected day; 0 means that the time is missing and 暂无 is shown.
it.each([
  [{ orderQueryState: 30, businessCategoryCode: 20 }, '要求上门时间', 1],
  [{ orderQueryState: 30, businessCategoryCode: 30 }, '要求上门时间', 3],
  [{ orderQueryState: 30, businessCategoryCode: 20, needVisitTime: null }, '要求上门时间', 3],
  [{ orderQueryState: 40 }, '确认上门时间', 2],
  [{ orderQueryState: 70, confirmVisitTime: null }, '确认上门时间', 0],
  [{ orderQueryState: 60 }, '要求完成时间', 3],
  [{ orderQueryState: 130 }, '实际完成时间', 4],
  [{ orderQueryState: 20, orderTaskNameList: ['支持'] }, '实际完成时间', 4],
])('shows of %o the %s', (fields, label, day) => {
  const row = { ...times, ...fields } as unknown as ServiceOrderItem
  expect(timeOf(row, true)).toEqual({ label, time: day ? sayTime(at(day)) : '暂无' })
})

it('tells the end of open support only where the workbench opened the list', () => {
  const row = { ...times, orderQueryState: 10, orderTaskNameList: ['支持'] } as unknown as ServiceOrderItem
  expect([timeOf(row), timeOf(row, true)?.label]).toEqual([undefined, '要求完成时间'])
})

// After 125.6 s, 474.4 s are left, which round to 474 and show as 07:54. At 600.9 s the rest is
// -0.9 s, still within the extra second, so it shows 00:00; at 601.1 s it is empty.
it.each([
  [0, '10:00'],
  [125.6, '07:54'],
  [599.8, '00:00'],
  [600.9, '00:00'],
  [601.1, ''],
])('%d s after its beginning, an exclusive order has %s left', (seconds, left) => {
  const createTime = '2026-05-09 08:00:00'
  expect(leftOf(createTime, readTime(createTime) + seconds * 1000)).toBe(left)
})
