/*
 * Pins the deadline texts and colours, the names of order states and the cost of pool orders to
 * fixed values. `grabPrice` is tested alone first, then through `pricedOffer`, which works out the
 * price and mode to hand to it.
 */
import { DAY, HOUR, MINUTE } from '../time'
import { expect, it, vi } from 'vitest'
import { overTimeColor, overTimeFlag, overTimeTrans } from './deadline'
import { grabPrice, pricedOffer } from './grabPrice'
import { isOrderStatusProcessed, orderDetailStatusTrans, orderStatusTrans } from './status'

it.each([
  [30 * MINUTE, '剩余1小时', '#F59A23'],
  [5 * HOUR, '剩余5小时', '#F59A23'],
  [0, '剩余1小时', '#F59A23'],
  [2 * DAY - 1, '剩余1天', '#F59A23'],
  [2 * DAY, '剩余2天', '#00C036'],
  [2 * DAY + 5 * HOUR, '剩余2天', '#00C036'],
  [2 * DAY + 25 * HOUR, '剩余3天', '#00C036'],
  [-1, '逾期1小时', '#D9001B'],
  [-3 * HOUR, '逾期3小时', '#D9001B'],
  [-26 * HOUR, '逾期1天', '#D9001B'],
  [-2 * DAY, '逾期2天', '#D9001B'],
  [-2 * DAY - 1, '逾期2天', '#A30014'],
])('a deadline %i ms from now reads %s', (left, words, color) => {
  // Local midnight lines calendar days up with 24-hour spans: 73 hours ahead reads three days, and
  // one millisecond short of 48 hours reads one.
  vi.useFakeTimers({ now: new Date(2026, 4, 9) })
  const deadline = Date.now() + left
  expect([overTimeTrans(deadline), overTimeColor(deadline), overTimeFlag(deadline)]).toEqual([
    words,
    color,
    left >= 0,
  ])
  vi.useRealTimers()
})

it('a status has a short and a long name, an unknown one none', () => {
  const read = (code: unknown) => [
    orderStatusTrans(code),
    orderDetailStatusTrans(code),
    isOrderStatusProcessed(code),
  ]
  expect(read(70)).toEqual(['待验收', '待总部验收', false])
  expect(read(95)).toEqual([undefined, undefined, true])
  expect(read('70')).toEqual([undefined, undefined, true])
})

// For 安装, 100 * 1.02 = 102, the tax is 102 / 0.9892 * 0.09 = 9.28, and 102 + 9.28 * 1.12 = 112.39.
it.each([
  [100, '安装', '20', 112.39],
  [100, '维护', '20', 108.9],
  [100, '安装', '10', 0],
  [0, '安装', '20', 0],
])('%i yuan for %s in mode %s cost %d', (price, taskName, mode, cost) => {
  expect(grabPrice(price, taskName, mode)).toBe(cost)
})

it.each([
  ['安装', {}, '20', '112.39'],
  ['维护', {}, '20', '108.90'],
  ['安装', { serviceProjectQuotaType: '1' }, '10', 0],
  ['安装', { businessType: '08' }, '10', 0],
  // Groups count only where there is a copy of them; a line without its total is worked out first.
  ['安装', { copyDispatchWtpListGroups: [{ dispatchWtpListDTOS: [] }] }, '20', '224.79'],
  // Rectifications have no list of services: what the maker says holds.
  ['整改', { individualPrice: '50.00' }, '20', '54.45'],
])('an order of the pool for %s with %o is taken by mode %s at %s', (taskTypeName, more, mode, cost) => {
  // `more` comes last, so a row can override these defaults. The plain line gives 25 * 4 = 100;
  // with a copy of the groups, 100 * 2 = 200 counts instead.
  const priced = pricedOffer({
    taskTypeName,
    mustServiceProjectQuota: '1',
    serviceProjectQuotaType: '2',
    dispatchWtpListDTOS: [{ price: 25, expectNum: 4, expectTotal: null }],
    dispatchWtpListGroups: [{ dispatchWtpListDTOS: [{ price: 100, expectNum: 2 }] }],
    ...more,
  })
  // Without a cost the result is the number 0, not the text '0.00'.
  expect([priced.priceMode, priced.dispatchCost]).toEqual([mode, cost])
})
