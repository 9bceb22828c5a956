import { getzrPersonalInfo } from '@/api/people'
import type { Person } from '@/api/records/account'
import { storage } from '@/platform/storage'
import { isApplicant, session, setUser } from '@/session'

/**
 * Loads the user's profile and stores it for other features. With `asks` the user is asked before a change of his roles
 * logs him out.
 */
export async function loadPerson(asks = false): Promise<Person | undefined> {
  const { ok, data } = await getzrPersonalInfo({}, { quiet: true })
  if (!ok || !data) return
  keepPerson(data)
  // Applicants enter their name after the login.
  const { name, supplierId, supplierName } = data
  if (name && name !== session.user.name) setUser({ name, shortName: name })
  // The provider may have accepted or dismissed him since the login.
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

/** Identity card and certificates are shown only in the profile, so they aren't stored on the phone. */
export function keepPerson(person: Person): void {
  const { idCardInfo: _, certificateVOList: __, ...known } = person
  storage.set('userInfo', known)
}
