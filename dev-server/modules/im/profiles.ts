import type { Profile, ProfileMarks } from '../../../src/api/records/im'
import { users, type User } from '../../who'
import { COLLEAGUES, STAFF } from '../people'

const staffIds = new Set([...Object.values(STAFF), ...COLLEAGUES].map(({ id }) => id))

/** What kind of person somebody is to others, in the words that chats show. */
export function userTypeOf(user: User): string {
  if (user.id === STAFF.robot.id) return '机器人'
  if (user.id === STAFF.dutyDesk.id) return '值班台'
  if (staffIds.has(user.id) && !user.supplierId) return '澜图'
  return user.supplierId ? '服务商' : '个人'
}

/** Nothing for an account that nobody has. */
export function profileOf(accountId: string): Profile | undefined {
  const user = accountId ? users.find((one) => one.imAccount === accountId) : undefined
  if (!user) return undefined
  const marks: ProfileMarks = { userType: userTypeOf(user), nickName: user.shortName }
  return {
    accountId,
    name: user.name,
    avatar: '',
    gender: 0,
    serverExtension: JSON.stringify(marks),
  }
}
