import type { StockTakeProduct } from '@/api/records/material'

/**
 * The count that a row begins with. At first it is the expected number; later it is the last count, corrected by what
 * has come and gone since then. `then` is the expected number at the last count. If it isn't known, the smaller of the
 * two numbers is used.
 */
export function untouchedCount(
  { remainingCount, expectedCount }: Pick<StockTakeProduct, 'remainingCount' | 'expectedCount'>,
  then?: number,
): number {
  if (remainingCount === null) return expectedCount
  if (then === undefined) return Math.min(remainingCount, expectedCount)
  return Math.max(0, remainingCount + expectedCount - then)
}
