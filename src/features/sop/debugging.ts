import type { CallOptions } from '@/api/endpoint'
import { debugRecord } from '@/api/sop'
import { orCached } from '@/session/cache'

/** Loads the codes with which an order's devices are set up, and the record of earlier runs. */
export const loadDebugging = (orderCode: string, options?: CallOptions) => debugRecord({ orderCode }, options)
/** The cache key. */
export const debuggingSeen = (orderCode: string): string => `debugging ${orderCode}`

/** Prefetches them, for sites without a signal. */
export const fetchDebugging = (orderCode: string) =>
  orCached(
    debuggingSeen(orderCode),
    () => loadDebugging(orderCode, { quiet: true }),
    () => false,
  ).catch(() => {})
