import { inVw } from '@/lib/rpx'

/** Converts a size of the route table into CSS: numbers are px, "30rpx" is relative to a screen width of 750. */
export const size = (value?: number | string): string | undefined =>
  typeof value === 'number' ? `${value}px` : value && inVw(value)
