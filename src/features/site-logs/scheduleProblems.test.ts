/*
 * Checks which kinds of schedule problems an order's state allows, and the limits for the new
 * times. The present time is passed in as `now`, so the results don't depend on the clock.
 */
import { expect, test } from 'vitest'
import { earliestEnd, latestVisit, offered } from './scheduleProblems'

const order = { orderCode: 'FW1', projectCode: 'XM1', payableState: '1', appointment: '1', taskName: '安装' }

// Each case overrides only the fields it is about. The text "null" counts as no sign-in, so a new
// visit is still allowed.
test.each([
  ['overdue', { source: 'yyOverdue', orderStatus: '90' }, '改日上门'],
  ['appointed, nobody there yet', { orderStatus: '10', firstSignInTime: 'null' }, '改日上门'],
  ['begun', { orderStatus: '90', firstSignInTime: '1' }, '延期完成、用户取消'],
  ['begun, without a price', { orderStatus: '90', firstSignInTime: '1', payableState: '2' }, '延期完成'],
  ['all done', { orderStatus: '40', firstSignInTime: '1' }, '延期完成'],
  ['a rectification', { orderStatus: '90', taskName: '整改' }, '延期完成'],
  ['not yet signed for', { orderStatus: '30', appointment: '0' }, '用户取消'],
])('%s: %s', (_, more, kinds) => {
  const on = offered({ ...order, ...more }).filter((one) => one.on)
  expect(on.map(({ kind }) => kind).join('、')).toBe(kinds)
})

test('a new end comes after the required one, or from now on', () => {
  const now = Date.parse('2027-01-05T09:00:00')
  // The new end must differ from the required one, so it is a minute later: 18:00 gives 18:01.
  expect(earliestEnd('2027-01-06 18:00:00', now)).toBe('2027-01-06 18:01:00')
  expect(earliestEnd('2027-01-04 18:00:00', now)).toBe('2027-01-05 09:00:00')
  // A text that isn't a date parses to NaN, which fails the comparison and so gives `now`.
  expect(earliestEnd('暂无', now)).toBe('2027-01-05 09:00:00')
})

test('a maintenance visit moves up to the deadline, or freely once that is over', () => {
  const now = new Date(2027, 0, 5, 9).getTime()
  const latest = (timeYQYMD: string, taskName = '维护', source = '') =>
    latestVisit({ taskName, source, timeYQYMD } as never, now)
  expect(latest('2027-01-06 18:00:00')).toBe('2027-01-06 18:00:00')
  expect(latest('2027-01-04 18:00:00')).toBeUndefined()
  // The text "undefined" counts as a missing deadline, so there is no limit.
  expect(latest('undefined')).toBeUndefined()
  expect(latest('2027-01-06 18:00:00', '安装')).toBeUndefined()
  expect(latest('2027-01-06 18:00:00', '维护', 'yyOverdue')).toBeUndefined()
})
