import { round, times } from './decimal'

/** Calculates quotations, for app and server. */

/** Validation of a typed price or quantity: "12" or "12.5", but not "12,5" or "-3". */
export const isAmount = (text: unknown): boolean => /^\d{1,9}(\.\d{1,6})?$/.test(String(text ?? ''))

export const amountOf = (row: { price?: unknown; quotaNum?: unknown }): number =>
  isAmount(row.price) && isAmount(row.quotaNum) ? times(Number(row.price), Number(row.quotaNum)) : 0

/** The sum of all rows. It is rounded after each row, so that two of 1.004 make 2. */
export const quotedSum = (rows: { quotaAmount?: unknown }[]): number =>
  rows.reduce((sum, { quotaAmount }) => round(sum + (Number(quotaAmount) || 0)), 0)

export const profitOf = (cost: number, rate: unknown): number => round((cost * (Number(rate) || 0)) / 100)

/** The tax that is contained in the cost. */
export function taxOf(cost: number, rate: unknown): number {
  const percent = Number(rate) || 0
  return round(((cost / (1 + percent / 100)) * percent) / 100)
}

/** The default remark of a new quotation. */
export const REMARK = [
  '1、以上报价包含项目差旅、住宿、餐食等服务相关费用；',
  '2、以上为项目含税价，提供一站式交付服务；',
  '3、该报价仅限当前沟通情况；',
  '4、网点登高费用与夜间施工补贴费用根据实际情况计算；',
].join('\n')
