/*
 * Checks which screen a deposit's state leads to, and which steps and vouchers a payment or refund
 * record gets, including states without an outcome.
 */
import { expect, test } from 'vitest'
import { screenOf, stepsOf } from './deposit'

test.each([
  [1, 'none'],
  [3, 'rejected'],
  [6, 'none'],
  [9, 'none'],
  [undefined, 'none'],
])('state %s shows the screen %s', (status, screen) => expect(screenOf(status)).toBe(screen))

test.each([
  ['1', '1', ['用户提交凭证', '待审核']],
  ['1', '3', ['用户提交凭证', '未通过']],
  ['1', '4', ['用户提交凭证']],
  ['2', '5', ['用户提交退回申请', '已退还至原账户']],
  ['2', '2', ['用户提交退回申请']],
])('a record of type %s in state %s has the steps %j', (recordType, recordStatus, titles) => {
  // The empty code between the commas is dropped, so 'a,,b' gives two vouchers: on a payment's
  // first step, or on a refund's last step in state 5.
  const rest = { amount: 1, submitTime: '', finishTime: '', voucherCode: 'a,,b', rejectReason: '' }
  const steps = stepsOf({ recordType, recordStatus, ...rest })
  expect(steps.map(({ title }) => title)).toEqual(titles)
  expect(steps.flatMap(({ vouchers }) => vouchers).length).toBe(
    recordType === '1' || recordStatus === '5' ? 2 : 0,
  )
})
