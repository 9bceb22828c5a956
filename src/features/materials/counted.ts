import type { StockTakeProduct } from '@/api/records/material'

/**
 * What a count begins with: what should be there, or what was counted before, with all that has come and gone since.
 * `then` is what was expected at that time; where nobody knows it, at least nothing is there that the books don't have.
 */
export function untouchedCount(
  { remainingCount, expectedCount }: Pick<StockTakeProduct, 'remainingCount' | 'expectedCount'>,
  then?: number,
): number {
  if (remainingCount === null) return expectedCount
  if (then === undefined) return Math.min(remainingCount, expectedCount)
  return Math.max(0, remainingCount + expectedCount - then)
}
