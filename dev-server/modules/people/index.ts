import { getzrPersonalInfo } from '../../../src/api/personalCenter'
import { checkEngineerStatus } from '../../../src/api/user'
import { on, refuse } from '../../on'
import { seed } from '../../scenarios'
import { collection } from '../../store'
import { hasNewRoles, users, who, type User } from '../../who'
import { PROVIDERS } from '../accounts/seed'

/** What the maker has checked about a person: one record serves registration and the provider's review. */
export interface PersonDetail {
  userId: string
  /** 10 returned, 20 approved, 30 not complete, 40 waits for review. */
  auditingStatus: 10 | 20 | 30 | 40
  /** Why an application was returned. */
  reason?: string
}

export const details = collection<PersonDetail>('personDetails', 'userId')

const STATUS = {
  30: ['1', '您还未完善工程师信息，完善并通过审核后即可接单'],
  10: ['2', '您的工程师申请被退回'],
  40: ['3', '您的工程师申请正在审核中，请耐心等待'],
  20: ['5', '您的工程师申请已通过'],
} as const

on(checkEngineerStatus, ({ data, user, session }) => {
  // Somebody else's application is nobody's business but his provider's.
  const asked = who(data.userAccount) ?? user
  const mine = asked.id === user.id || (!!asked.supplierId && asked.supplierId === user.supplierId)
  if (!mine) refuse('无权查看该人员')
  if (asked.id === user.id && hasNewRoles(user, session)) return { key: '4', text: '您的角色已变更' }
  const { auditingStatus, reason } = details.get(asked.id) ?? { auditingStatus: 30, reason: undefined }
  const [key, text] = STATUS[auditingStatus]
  return { key, text: reason ? `${text}：${reason}` : text }
})

on(getzrPersonalInfo, ({ user }) => {
  const { id, name, phone, domainAccount, supplierId, supplierName, roleList } = user
  return { id, name, phone, domainAccount, supplierId, supplierName, roleList }
})

/** The maker's people and others whom orders, chats and checks name. They don't log in here. */
export const STAFF = {
  projectManager: staff('900001', '韩江雪', '澜图技术服务中心'),
  assistant: staff('900002', '罗青禾', '澜图技术服务中心'),
  checkerByPhone: staff('900003', '卢巧云', '澜图质量管理部'),
  checkerByVideo: staff('900004', '岑溪', '澜图质量管理部'),
  dutyDesk: staff('900005', '维途值班台', '澜图技术服务中心'),
  robot: staff('900006', '晓问', '澜图技术服务中心'),
  departed: { ...staff('900007', '何已去', PROVIDERS.a.supplierName), ...PROVIDERS.a, closed: true },
}

function staff(id: string, name: string, supplierName: string): User {
  return {
    id,
    userAccount: `qx${id}`,
    domainAccount: `qx${id}`,
    name,
    shortName: name,
    phone: `137${id.padStart(8, '0')}`,
    supplierId: '',
    supplierName,
    isTemporary: '0',
    isThird: '0',
    roleList: [],
    imAccount: `im${id}`,
  }
}

seed('people', ['accounts'], () => {
  for (const person of Object.values(STAFF)) users.add(person)
  for (const user of users.all()) {
    const kind = user.roleList[0]?.roleDistribute
    if (kind === '4') details.add({ userId: user.id, auditingStatus: 40 })
    else if (kind && kind !== '6') details.add({ userId: user.id, auditingStatus: 20 })
  }
  details.add({ userId: '100006', auditingStatus: 10, reason: '身份证人像面照片反光，请重新拍摄' })
})
