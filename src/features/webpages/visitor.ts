import { storage } from '@/platform/storage'
import { getToken, session } from '@/session'
import type { Visitor } from './address'

/** Who is logged in now: the token changes while pages are open. */
export const visitor = (): Visitor => ({
  ...session.user,
  token: getToken(),
  deptName: storage.get('userInfo')?.deptName ?? '',
})
