/*
 * Creates the people that the other scenarios and tests work with, covering each role that the
 * maker assigns. It depends on no other seed. Phone, account name and ids are derived from two
 * digits, so a person can be named by these digits alone.
 */
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { users, type Role, type User } from '../../who'
import { hashOf } from './password'
import { ROLES } from './roles'

/** The providers of the seeded people. */
export const PROVIDERS = {
  a: { supplierId: '80010001', supplierName: '苏州澄远机电工程技术服务有限公司' },
  artisan: { supplierId: '80010005', supplierName: '唐小满（个体）' },
  centre: { supplierId: '80010008', supplierName: '杭州市拱墅区云栖智慧能源设备销售与服务有限责任公司' },
}

/**
 * The account tests spell out this password, too, so both have to change together.
 */
const PASSWORD = 'Veitu_8351'

/**
 * Partial, so that an empty object can stand for a person without a provider.
 */
type Provider = Partial<(typeof PROVIDERS)['a']>

/** The phone number is 139000000 and the two digits; the first role is active after a login. */
const people: [digits: string, name: string, roles: Role[], provider: Provider, more?: Partial<User>][] = [
  ['00', '沈慕白', [ROLES.admin, ROLES.regionalFeedback], PROVIDERS.a],
  ['01', '陆远航', [ROLES.engineer], PROVIDERS.a],
  ['02', '顾清和', [ROLES.regional], PROVIDERS.a],
  ['03', '贺兰山', [ROLES.resident], PROVIDERS.a],
  ['04', '丁一', [ROLES.pending], {}],
  ['05', '唐小满', [ROLES.artisan], PROVIDERS.artisan],
  ['06', '江念慈', [ROLES.noOrders], {}],
  ['07', '阿依古丽·买买提江', [ROLES.centre], {}],
  ['08', '程砚秋', [ROLES.centreProvider], PROVIDERS.centre],
  ['09', '吴大勇', [ROLES.temporary], PROVIDERS.a, { isTemporary: '1' }],
  ['10', '欧阳若曦', [ROLES.centreClient], {}],
  ['11', '迪丽努尔·阿不都热合曼', [ROLES.engineer], PROVIDERS.a, { imAccount: '' }],
  ['12', '宋知行', [ROLES.engineer, ROLES.admin, ROLES.resident, ROLES.finance], PROVIDERS.a],
  ['16', '林见鹿', [ROLES.noOrders], {}, { isThird: '1', code: 'CY8351' }],
]

seed('accounts', [], () => {
  // Hashed once for everybody, since the hash is slow to compute by design.
  const password = hashOf(PASSWORD)
  // The spreads are ordered: a provider replaces the empty supplier fields, and the person's own
  // fields come last, so 09 ends up as temporary. The digits also set the age of the account: 05
  // was created 420 + 31 * 5 = 575 days ago.
  for (const [digits, name, roleList, provider, more] of people)
    users.add({
      id: `1000${digits}`,
      userAccount: `139000000${digits}`,
      domainAccount: `wt${digits}`,
      name,
      shortName: name.split('·')[0]!,
      phone: `139000000${digits}`,
      supplierId: '',
      supplierName: '',
      ...provider,
      isTemporary: '0',
      isThird: '0',
      roleList,
      password,
      imAccount: `im${digits}`,
      createTime: now() - (420 + 31 * Number(digits)) * DAY,
      ...more,
    })
})
