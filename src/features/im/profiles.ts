import { nim } from '@/api/nim'
import type { Profile } from '@/api/records/im'
import { storage } from '@/platform/storage'
import { imInfo, updateLocalUser } from './store'

/** The requests that are running, by account, since several pages may need the same people at once. */
const asked = new Map<string, Promise<void>>()

/**
 * The profiles of these accounts in the same order, from the phone's cache if possible. With `refresh` all are
 * requested again.
 */
export async function getLocalAccountInfo(
  accountIds: string[],
  refresh = false,
): Promise<(Profile | undefined)[]> {
  const missing = accountIds.filter((one) => one && (refresh || !imInfo.localUsers[one]))
  const fresh = missing.filter((one) => refresh || !asked.has(one))
  if (fresh.length) {
    const fetching = fetchProfiles(fresh)
    for (const one of fresh) asked.set(one, fetching)
    fetching
      .finally(() => fresh.forEach((one) => asked.get(one) === fetching && asked.delete(one)))
      .catch(() => {})
  }
  await Promise.all(new Set(missing.map((one) => asked.get(one))))
  return accountIds.map((one) => imInfo.localUsers[one])
}

async function fetchProfiles(accountIds: string[]): Promise<void> {
  const found = await nim.getUserList({ accountIds: [...new Set(accountIds)] })
  updateLocalUser({ ...imInfo.localUsers, ...Object.fromEntries(found.map((one) => [one.accountId, one])) })
  storage.set('IM_LOCAL_USER_DATA', { ...imInfo.localUsers })
}

export function clearLocalAccountInfo(): void {
  updateLocalUser({})
  storage.set('IM_LOCAL_USER_DATA', {})
}
