import { kindsOf, users, type User } from '../../who'
import { certificationsOf } from './certificates'
import { pictureOf } from './faces'
import { idCardShown } from './record'

/**
 * A person as the different endpoints write him. All read one record, so who is mended on one screen is so on all.
 */

const worksOnOrders = (person: User) => kindsOf(person).some((kind) => ['1', '5', '9'].includes(kind))

/** Who can be sent to an order of a provider: his engineers and temporary ones. */
export const engineersOf = (supplierId: string): User[] =>
  users.filter((one) => !!supplierId && one.supplierId === supplierId && !one.closed && worksOnOrders(one))

/** As who carries a work order. */
export const asOperator = (person: User) => ({
  operatorId: person.id,
  operatiorName: person.name,
  operatiorPhone: person.phone,
  operatiorIdCard: idCardShown(person.id),
  avatar: pictureOf(person),
  ...skillsOf(person),
})

/** As who helps. */
export const asAssistant = (person: User) => ({
  attendId: person.id,
  attendName: person.name,
  attendPhone: person.phone,
  attendIdCard: idCardShown(person.id),
  isTemp: person.isTemporary === '1',
  ...skillsOf(person),
})

export const skillsOf = (person: User) => ({
  certificationAuthList: certificationsOf(person.id),
  experienceList: [] as { sceneName: string; schemeName: string; experienceNum: number }[],
})
