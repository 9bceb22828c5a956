/*
 * Checks which text the forms for leave and clock-ins give for the first thing missing, and which
 * rows count as given.
 */
import { expect, it } from 'vitest'
import { givenRows, lackOfException, lackOfLeave } from './applications'

const times = { start: '2027-06-04 08:30', end: '2027-06-04 09:10' }
const none = { start: '', end: '' }

// An empty row between full ones is reported by its place, counted from 1; empty rows after the
// last full one are cut off before the check.
it.each([
  [lackOfLeave({ type: 1, reason: '体检', ...none }), '请选择请假时间'],
  [lackOfLeave({ type: 1, reason: ' ', ...times }), ''],
  [lackOfException({ type: 1, reason: '忘了', rows: [times, none, times] }), '请完善第2条的补卡时间'],
  [lackOfException({ type: 1, reason: '忘了', rows: [none, none] }), '请完善第1条的补卡时间'],
  [lackOfException({ type: 0, reason: '忘了', rows: [times] }), '请选择条的原因'],
  [lackOfException({ type: 2, reason: '忘了', rows: [times, none, none] }), ''],
])('%s', (told, expected) => expect(told).toBe(expected))

it('rows left empty at the end are nobody’s concern', () =>
  expect([givenRows([times, none]), givenRows([none, none])]).toEqual([[times], [none]]))
