import type { Profile, ProfileMarks } from '../../../src/api/records/im'
import { users, type User } from '../../who'
import { thumbnailOf } from '../files'
import { BRAND, CUSTOMERS, pictureOf, STAFF } from '../people'

const brand = new Set(BRAND.map(({ id }) => id))
const customers = new Set(CUSTOMERS.map(({ id }) => id))
/** The maker's own people are recognised by their ids. */
const isStaff = ({ id, password }: User) => !password && /^9[01]\d{4}$/.test(id)

/** The kind of person, as chats show it. */
export function userTypeOf(user: User): string {
  if (user.id === STAFF.robot.id) return '机器人'
  if (user.id === STAFF.dutyDesk.id) return '值班台'
  if (brand.has(user.id)) return '晴川'
  if (customers.has(user.id)) return '客户'
  if (isStaff(user) && !user.supplierId) return '澜图'
  return user.supplierId ? '服务商' : '个人'
}

/** The person of a chat account. Most accounts contain the person's id, which is faster than searching. */
export const personOf = (accountId: string): User | undefined => {
  if (!accountId) return undefined
  const named = users.get(accountId.replace(/^im/, ''))
  return named?.imAccount === accountId ? named : users.find((one) => one.imAccount === accountId)
}

/** Undefined for an unknown account. */
export function profileOf(accountId: string): Profile | undefined {
  const user = personOf(accountId)
  if (!user) return undefined
  const marks: ProfileMarks = { userType: userTypeOf(user), nickName: user.shortName }
  const picture = pictureOf(user)
  return {
    accountId,
    name: user.name,
    avatar: picture && thumbnailOf(picture),
    gender: 0,
    serverExtension: JSON.stringify(marks),
  }
}
