import type { CallOptions } from '@/api/endpoint'
import { getServivePoint, searchProductMaintenance } from '@/api/repairs'
import { DAY } from '@/lib/time'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { isFresh, orCached } from '@/session/cache'

/** Loads the repair requests of the user or of his provider, the newest first. */
export function loadRepairs(current = 1, pageSize = 10, options?: CallOptions) {
  const { supplierName: facilitatorName = '', name: createUser = '' } =
    storage.get('userInfo') ?? session.user
  const { domainAccount: userAccount } = session.user
  const roleId = session.roleKind
  return searchProductMaintenance(
    { current, pageSize, roleId, facilitatorName, userAccount, createUser },
    options,
  )
}
/** The cache keys of the list and of one request. */
export const repairsSeen = (): string => `repairs ${session.roleKind}`
export const repairSeen = (id: string): string => `repair ${id}`

/** Loads the service points to which devices can be sent. */
export async function loadPoints() {
  const reply = await getServivePoint({}, { quiet: true })
  return { ...reply, data: reply.data ?? [] }
}
export const pointsSeen = 'servicePoints'

/** Prefetches the list and what a new request needs, for sites without a signal. */
export async function fetchRepairs(): Promise<void> {
  const none = () => false
  await orCached(repairsSeen(), () => loadRepairs(1, 10, { quiet: true }), none)
  if (!isFresh(pointsSeen, 7 * DAY)) await orCached(pointsSeen, loadPoints, none)
}
