import type { QualityItem } from '@/api/records/appraisal'
import { sum } from '@/lib/decimal'

/** The previous month, as "2027/02". */
export function lastMonth(now: number): string {
  const month = new Date(now)
  month.setDate(0)
  return `${month.getFullYear()}/${String(month.getMonth() + 1).padStart(2, '0')}`
}

export const unitOf = (type: string): string =>
  ['1', '2', '3', '4'].includes(type) ? '%' : type === '5' ? '分' : ''

/** The sum of the grades, with at most two decimals. */
export const totalOf = (items: QualityItem[]): number =>
  Number((sum(items.map(({ grade }) => grade)) ?? 0).toFixed(2))
