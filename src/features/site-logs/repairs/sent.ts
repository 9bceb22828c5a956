import type { CallOptions } from '@/api/endpoint'
import { searchProductMaintenance } from '@/api/repairs'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { orLastSeen } from '@/session/lastSeen'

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

/** Prefetches the list, for sites without a signal. */
export const fetchRepairs = () =>
  orLastSeen(
    repairsSeen(),
    () => loadRepairs(1, 10, { quiet: true }),
    () => false,
  )
