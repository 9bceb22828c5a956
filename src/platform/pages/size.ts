import { inVw } from '@/lib/rpx'

/** A size from the route table: a number is px, "30rpx" a share of the screen's 750. */
export const size = (value?: number | string): string | undefined =>
  typeof value === 'number' ? `${value}px` : value && inVw(value)
