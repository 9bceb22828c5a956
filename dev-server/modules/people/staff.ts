import { users, type User } from '../../who'
import { seed } from '../../scenarios'
import { PROVIDERS } from '../accounts/seed'

/** The maker's staff and others who appear in orders, chats and checks. They have no login. */
export const STAFF = {
  projectManager: staff('900001', '韩江雪', '澜图技术服务中心'),
  assistant: staff('900002', '罗青禾', '澜图技术服务中心'),
  checkerByPhone: staff('900003', '卢巧云', '澜图质量管理部'),
  checkerByVideo: staff('900004', '岑溪', '澜图质量管理部'),
  dutyDesk: staff('900005', '维途值班台', '澜图技术服务中心'),
  robot: staff('900006', '晓问', '澜图技术服务中心'),
  departed: { ...staff('900007', '何已去', PROVIDERS.a.supplierName), ...PROVIDERS.a, closed: true },
}

/** Other people of the maker, for chats. */
export const COLLEAGUES = [
  staff('900011', '孟晚秋', '澜图华东服务部'),
  staff('900012', '裴志远', '澜图华东服务部'),
  staff('900013', '邵云帆', '澜图培训中心'),
  staff('900014', '白芷宁', '澜图备件中心'),
  staff('900015', '古丽娜尔·艾合买提江', '澜图商务部'),
]

/** The staff of the chain-store brand. */
export const BRAND = [
  staff('902001', '舒晴', '晴川生活工程管理部'),
  staff('902002', '阮星河', '晴川生活工程管理部'),
  staff('902003', '东方既白', '晴川生活华东运营中心'),
  staff('902004', '单雨田', '晴川生活信息中心'),
]

/** A customer whose buildings have the maker's devices. */
export const CUSTOMERS = [staff('903001', '景行', '云栖里商业管理有限公司')]

export function staff(id: string, name: string, supplierName: string): User {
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
  for (const person of [...Object.values(STAFF), ...COLLEAGUES, ...BRAND, ...CUSTOMERS]) users.add(person)
})
