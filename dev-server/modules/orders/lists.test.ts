/*
 * Checks which state an order shows in its row and in which lists it appears. The two can differ,
 * since an order has one row state but can belong to several lists.
 */
import { ORDER } from '../../../src/api/records/states'
import { expect, it } from 'vitest'
import { isListed, rowState } from './lists'
import { type Order } from './model'

/**
 * By default an ordinary order with an appointment and no deadline; each case changes only what it
 * is about.
 */
const order = (more: Partial<Order>) =>
  ({ taskType: '2200', fixedVisit: false, confirmVisitTime: 1, needCompletionTime: null, ...more }) as Order

const CODES = [10, 20, 30, 40, 50, 60, 70, 80, 90, 100, 110, 120, 130, 150]

// A deadline of 1 is long past, whereas 0 would count as none.
it.each<[says: string, order: Partial<Order>, row: number, lists: number[]]>([
  [
    'without an appointment',
    { orderStatus: ORDER.toDispatch, confirmVisitTime: null },
    40,
    [10, 40, 110, 120],
  ],
  [
    'that needs none',
    { orderStatus: ORDER.toVisit, confirmVisitTime: null, fixedVisit: true },
    70,
    [10, 70, 110],
  ],
  ['that is late', { orderStatus: ORDER.working, needCompletionTime: 1 }, 50, [10, 50, 110, 150]],
  ['handed in late', { orderStatus: ORDER.branchAccepts, needCompletionTime: 1 }, 90, [20, 90]],
  ['for support', { orderStatus: ORDER.working, taskType: '2500' }, 10, [10, 50, 110]],
  ['for support, done', { orderStatus: ORDER.done, taskType: '2500' }, 20, [20, 100]],
  ['waiting for an invoice', { orderStatus: ORDER.toInvoice }, 130, [20, 130]],
])('an order %s', (_says, given, row, lists) => {
  expect(rowState(order(given))).toBe(row)
  // `filter` keeps the order of `CODES`, so the expected lists must be ascending too.
  expect(CODES.filter((code) => isListed(order(given), code))).toEqual(lists)
})
