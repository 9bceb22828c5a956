import { orderCodeWorkLogList, tOrderCodeWorkLogDetail } from '@/api/attendance'
import type { CallOptions } from '@/api/endpoint'
import { orCached } from '@/session/cache'

interface Codes {
  orderCode?: string
  workOrderCode?: string
}

/** Loads the daily logs of an order, the newest first. */
export const loadLogs = (codes: Codes, part = { pageNum: 1, pageSize: 10 }, options?: CallOptions) =>
  orderCodeWorkLogList({ ...part, ...codes, demandNo: '' }, options)
/** The cache key. */
export const logsSeen = ({ orderCode, workOrderCode = '' }: Codes): string =>
  `logs ${orderCode} ${workOrderCode}`

export const loadLog = (id: string, options?: CallOptions) => tOrderCodeWorkLogDetail({ id }, options)
export const logSeen = (id: string): string => `log ${id}`

/** Prefetches the list and its newest log, for sites without a signal. */
export async function fetchLogs(codes: Codes): Promise<void> {
  const quiet = { quiet: true }
  const none = () => false
  const { data } = await orCached(logsSeen(codes), () => loadLogs(codes, undefined, quiet), none)
  const newest = data?.list?.[0]
  if (newest) await orCached(logSeen(newest.id), () => loadLog(newest.id, quiet), none)
}
