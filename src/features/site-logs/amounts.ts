/** Rules of asking for another amount for an order. */

export const REASONS = ['实施方案', '产品方案', '质量问题', '其它原因']

/** To the fen: nobody can invoice less. */
const AMOUNT = /^-?\d+(\.\d{1,2})?$/

/** Nothing while what was typed is no amount. */
export const amountOf = (typed: string): number | undefined =>
  AMOUNT.test(typed.trim()) ? Number(typed) : undefined

/** What keeps the application from being sent. */
export function lackOf({ reason, amount }: { reason: string; amount: string }): string {
  if (!reason) return '请选择变更原因'
  if (!amount.trim()) return '请输入变更金额'
  return amountOf(amount) === undefined ? '请正确填写变更金额，最多两位小数' : ''
}
