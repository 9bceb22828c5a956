import { checkEngineerStatus, getzrPersonalInfo } from '@/api/people'
import { JOINING, type Person } from '@/api/records/account'
import { storage } from '@/platform/storage'
import { logOut, session, setUser, UserRole } from '@/session'

/** Who isn't an engineer yet can become one. */
const APPLICANTS: string[] = [UserRole.PENDING_SERVICE_ENGINEER, UserRole.NON_ORDER_ENGINEER]
export const isApplicant = (roleKind: string): boolean => APPLICANTS.includes(roleKind)

/** Fetches what the server knows about the person and keeps it for the features that read it. */
export async function loadPerson(): Promise<Person | undefined> {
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
  if (isApplicant(session.roleKind) || !hasRole) await checkRoles()
  return data
}

/** What only his profile shows isn't left lying on the phone. */
export function keepPerson(person: Person): void {
  const { idCardInfo: _, certificateVOList: __, ...known } = person
  storage.set('userInfo', known)
}

/**
 * An applicant becomes an engineer while he is logged in, and who is dismissed loses his role: other tabs and tools come
 * with a new login.
 */
async function checkRoles(): Promise<void> {
  const { userAccount } = session.user
  const { ok, data } = await checkEngineerStatus({ userAccount }, { quiet: true })
  if (ok && String(data?.key) === JOINING.newRole && session.user.userAccount === userAccount)
    logOut(`${data!.text}，请重新登录！`)
}
