/*
 * Checks how a listed order is put into words and how its filters behave. Tables feed partial
 * records to the row functions and compare the finished texts; the last two tests run filter
 * definitions through the shared helpers for toggling and headings.
 */
import { expect, it } from 'vitest'
import type { WorkOrderItem } from '@/api/records/workOrder'
import { sayTime } from '@/lib/day'
import { chosenOf, headingOf, toggled, type Filter } from '@/ui/filters'
import { filtersOf, statesOf } from './filters'
import { isLocked, orderNameOf, siteLinesOf, priceOf, timeOf } from './rows'

/**
 * The cast lets a case give just the fields it is about; the others read as undefined.
 */
const row = (fields: object) => fields as WorkOrderItem
const may = new Date(2026, 4, 9, 8, 7).getTime()

// An empty string falls through to the next name like a missing one, so category 30 with an empty
// task name ends at W1 and ignores its project.
it.each([
  [{ businessCategory: 20, projectName: '园区', workDes: 'x', workOrderCode: 'W1' }, '园区'],
  [{ businessCategory: 20, projectName: '', workDes: '巡检', workOrderCode: 'W1' }, '巡检'],
  [{ businessCategory: 30, projectName: '园区', taskName: '', workOrderCode: 'W1' }, 'W1'],
  [{ taskType: '2700', networkName: '一号店', projectName: '园区' }, '一号店'],
])('names %o "%s"', (fields, name) => expect(orderNameOf(row(fields))).toBe(name))

// In state 2 the confirmed visit time counts, so the second row expects 暂无 although it has an
// actual one.
it.each([
  [{ disposeState: 2, confirmVisitTime: may }, '确认上门时间', sayTime(may)],
  [{ disposeState: 2, actualVisitTime: may }, '确认上门时间', '暂无'],
  [{ disposeState: 3, actualVisitTime: may }, '要求完成时间', sayTime(may)],
  [{ disposeState: 4, actualVisitTime: may }, '要求完成时间', sayTime(may)],
  [{ disposeState: 1, actualCompleteTime: may }, '实际完成时间', sayTime(may)],
])('shows of %o the %s', (fields, label, time) => expect(timeOf(row(fields))).toEqual({ label, time }))

it.each([
  [{ areaName: '江苏省苏州市吴中区', address: '翰林路' }, ['江苏省苏州市吴中区', '翰林路']],
  [{ areaName: null, address: '翰林路' }, ['翰林路']],
  [{ areaName: '江苏省苏州市吴中区', address: '' }, ['江苏省苏州市吴中区']],
  [{}, []],
])('says of %o where it is: %o', (fields, place) => expect(siteLinesOf(row(fields))).toEqual(place))

it('locks a site until payment, but no child project', () => {
  expect(isLocked(row({ payLockFlag: 1, chainParkFlag: '' }))).toBe(true)
  expect(isLocked(row({ payLockFlag: 1, chainParkFlag: '1' }))).toBe(false)
})

// Role kind 5 reads the individual total and appends its change, with the sign apart from the
// amount: -19.5 becomes "- 变更19.50元". A framework total of 0 means not measured yet, so no amount
// is shown.
it.each([
  ['0', { priceMode: '10', dispatchCost: 300 }, '预计金额：总价型 300元'],
  ['5', { priceMode: '10', dispatchCost: 300, individualTotalPrice: 240 }, '预计金额：总价型 240元'],
  [
    '5',
    { priceMode: '10', individualTotalPrice: 620, individualChangeAmount: -19.5 },
    '预计金额：总价型 620元 - 变更19.50元',
  ],
  ['0', { priceMode: '20', frameworkPriceStatus: 0, totalEstimatedPrice: 90 }, '预计金额：框架型 90元'],
  ['5', { priceMode: '20', frameworkPriceStatus: 0, totalEstimatedPrice: 0 }, '预计金额：框架型 据实结算'],
  [
    '5',
    { priceMode: '20', frameworkPriceStatus: 1, supplierPrice: 120, individualChangeAmount: 50 },
    '反馈金额：框架型 120元 + 变更50元',
  ],
  ['0', { priceMode: '20', frameworkPriceStatus: 2, dispatchCost: 80 }, '实际金额：框架型 80元'],
  ['2', { priceMode: '10', dispatchCost: 300 }, ''],
  ['0', { taskType: '2400', dispatchCost: 300 }, ''],
])('tells role kind "%s" of %o: "%s"', (kind, fields, price) =>
  expect(priceOf(row(fields), kind)).toBe(price),
)

it('marks several choices or one, and keeps the order of the options', () => {
  const options = [4, 2, 3].map((value) => ({ name: String(value), value }))
  const many: Filter = { key: 'state', all: '', options }
  // 3 is marked before 4, yet the result follows the options: 4, 3.
  expect(chosenOf(many, toggled(many, toggled(many, [], 3), 4))).toEqual([4, 3])
  expect(toggled(many, [4, 3], 4)).toEqual([3])
  expect(toggled({ ...many, single: true }, [4], 2)).toEqual([2])
})

it.each([
  [[], '所有状态', '所有状态'],
  [[2], '待执行', '待执行'],
  [[3, 2], '待执行', '待执行;...'],
])('heads the choice of %o with "%s", or "%s" in one line', (chosen, first, all) => {
  // Takes the second filter, the states, where 待执行 (2) precedes 执行中 (3); so the choice 3, 2 is
  // headed by 待执行.
  const [, filter] = filtersOf([], statesOf('page', '1', false))
  expect([headingOf(filter!, chosen), headingOf(filter!, chosen, true)]).toEqual([first, all])
})
