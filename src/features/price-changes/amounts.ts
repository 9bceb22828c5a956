/** The rules for an application for another amount of an order. */

export const REASONS = ['实施方案', '产品方案', '质量问题', '其它原因']

/** At most two decimals, since amounts are invoiced in yuan and fen. */
const AMOUNT = /^-?\d+(\.\d{1,2})?$/

/** The amount as a number; undefined if the text isn't a valid one. */
export const amountOf = (typed: string): number | undefined =>
  AMOUNT.test(typed.trim()) ? Number(typed) : undefined

/** Why the application can't be sent yet, or an empty text. */
export function lackOf({ reason, amount }: { reason: string; amount: string }): string {
  if (!reason) return '请选择变更原因'
  if (!amount.trim()) return '请输入变更金额'
  return amountOf(amount) === undefined ? '请正确填写变更金额，最多两位小数' : ''
}
