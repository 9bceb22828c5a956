import { now } from '../../clock'
import { seed } from '../../scenarios'
import { users, who, type User } from '../../who'
import { ROLES } from '../accounts/roles'
import { identities, policies, type Policy } from './records'

const DAY = 86_400_000

/** A number that fits together but belongs to nobody: no district counts its people from 000. */
function idCardOf(birthday: string): string {
  const digits = '320500' + birthday.replaceAll('-', '') + '000'
  const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
  const sum = weights.reduce((all, weight, place) => all + weight * Number(digits[place]), 0)
  return digits + '10X98765432'[sum % 11]
}

/** People of provider A who don't log in here: too young, too old, or with papers missing. */
const OTHERS: [id: string, name: string, yearsOld: number | null][] = [
  ['200001', '周小雨', 17],
  ['200002', '郑守业', 60],
  ['200003', '高文涛', null],
  ['200004', '司徒建国', 46],
]

const TEAM: [account: string, yearsOld: number][] = [
  ['13900000001', 31],
  ['13900000011', 28],
  ['13900000012', 39],
  ['13900000009', 24],
  ['13900000005', 35],
]

const birthdayOf = (yearsOld: number) => `${new Date(now()).getFullYear() - yearsOld}-01-01`
const identify = (id: string, yearsOld: number) => {
  const birthday = birthdayOf(yearsOld)
  identities.add({ id, birthday, idCard: idCardOf(birthday) })
}

seed('insured', ['accounts'], () => {
  const provider = who('13900000001')!
  for (const [id, name, yearsOld] of OTHERS) {
    users.add({
      id,
      userAccount: `1390000${id.slice(0, 2)}${id.slice(-2)}`,
      domainAccount: '',
      name,
      shortName: name,
      phone: `1390000${id.slice(0, 2)}${id.slice(-2)}`,
      supplierId: provider.supplierId,
      supplierName: provider.supplierName,
      isTemporary: '1',
      isThird: '0',
      roleList: [ROLES.temporary],
    } satisfies User)
    if (yearsOld !== null) identify(id, yearsOld)
  }
  for (const [account, yearsOld] of TEAM) identify(who(account)!.id, yearsOld)

  const midnight = new Date(now()).setHours(0, 0, 0, 0)
  const insure = (account: string, policyType: 1 | 2, from: number, days: number) =>
    policies.add({
      engineerId: who(account)!.id,
      policyType,
      start: midnight + from * DAY,
      end: midnight + (from + days) * DAY - 1000,
      workOrderCode: '',
    } as Policy)
  insure('13900000011', 1, -1, 7)
  insure('13900000012', 2, 5, 3)
})
