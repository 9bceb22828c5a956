import { storage } from '@/platform/storage'
import { getToken, session } from '@/session'
import type { Visitor } from './address'

/** The user's current data. The token may change while a page is open. */
export const visitor = (): Visitor => ({
  ...session.user,
  token: getToken(),
  deptName: storage.get('userInfo')?.deptName ?? '',
})
