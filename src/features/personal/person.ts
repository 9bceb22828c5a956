import { getzrPersonalInfo } from '@/api/people'
import type { Person } from '@/api/records/account'
import { storage } from '@/platform/storage'
import { chooseRole, session, setUser, UserRole } from '@/session'

/** Fetches what the server knows about the person and keeps it for the features that read it. */
export async function loadPerson(): Promise<Person | undefined> {
  const { ok, data } = await getzrPersonalInfo({}, { quiet: true })
  if (!ok || !data) return
  keepPerson(data)
  if (session.roleKind === UserRole.PENDING_SERVICE_ENGINEER) adopt(data)
  return data
}

/** What only his profile shows isn't left lying on the phone. */
export function keepPerson(person: Person): void {
  const { idCardInfo: _, certificateVOList: __, ...known } = person
  storage.set('userInfo', known)
}

/** An applicant's roles change while he is logged in: the person record has them first. */
function adopt(person: Person): void {
  const { id, supplierId, domainAccount, roleList } = person
  if (!roleList?.length) return
  setUser({ userId: id, supplierId, userAccount: domainAccount, roleList })
  const role = roleList.find(({ roleDistribute: kind }) => kind && Number(kind) < 5)
  if (role) chooseRole(role)
}
