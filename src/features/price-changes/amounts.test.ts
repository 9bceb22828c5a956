/*
 * Checks which typed amounts pass, giving an empty text, and which message the others get; the
 * reason is filled in throughout, so the amount alone decides.
 */
import { expect, it } from 'vitest'
import { lackOf } from './amounts'

it.each([
  ['', '请输入变更金额'],
  ['0', ''],
  ['-200.5', ''],
  ['+200', '请正确填写变更金额，最多两位小数'],
  ['.5', '请正确填写变更金额，最多两位小数'],
  ['5.', '请正确填写变更金额，最多两位小数'],
  ['33.335', '请正确填写变更金额，最多两位小数'],
  ['1,000', '请正确填写变更金额，最多两位小数'],
])('an amount of "%s": %s', (amount, told) => {
  expect(lackOf({ reason: '实施方案', amount })).toBe(told)
})
