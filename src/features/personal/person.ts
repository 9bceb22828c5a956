import { getzrPersonalInfo } from '@/api/people'
import type { Person } from '@/api/records/account'
import { storage } from '@/platform/storage'
import { isApplicant, session, setUser } from '@/session'

/**
 * Fetches what the server knows about the person and keeps it for the features that read it. `asks`: his login doesn't
 * end unasked.
 */
export async function loadPerson(asks = false): Promise<Person | undefined> {
  const { ok, data } = await getzrPersonalInfo({}, { quiet: true })
  if (!ok || !data) return
  keepPerson(data)
  // Who applies hands in his name after he has logged in.
  const { name, supplierId, supplierName } = data
  if (name && name !== session.user.name) setUser({ name, shortName: name })
  // His provider may have taken him in, or dismissed him.
  if (supplierId !== undefined && supplierId !== session.user.supplierId)
    setUser({ supplierId, supplierName })
  const hasRole =
    !data.roleList?.length || data.roleList.some((one) => one.roleDistribute === session.roleKind)
  if (isApplicant(session.roleKind) || !hasRole) {
    const { checkRoles } = await import('@/features/joining')
    await checkRoles(asks)
  }
  return data
}

/** What only his profile shows isn't left lying on the phone. */
export function keepPerson(person: Person): void {
  const { idCardInfo: _, certificateVOList: __, ...known } = person
  storage.set('userInfo', known)
}
