import { UserRole } from '../../../src/lib/roles'
import { kindsOf, peopleOf, type User } from '../../who'
import { certificationsOf } from './certificates'
import { pictureOf } from './faces'
import { idCardShown } from './record'

/**
 * Converts a person to the forms that the endpoints need. All use the same record, so a correction on one page appears
 * on all others.
 */

const ON_ORDERS: string[] = [UserRole.SERVICE_ENGINEER, UserRole.WT_ARTISAN, UserRole.TEMPORARY_ENGINEER]
const worksOnOrders = (person: User) => kindsOf(person).some((kind) => ON_ORDERS.includes(kind))

/** The people whom a provider can send to an order: his engineers, including temporary ones. */
export const engineersOf = (supplierId: string): User[] => peopleOf(supplierId, worksOnOrders)

/** In the form for the leading engineer of a work order. */
export const asOperator = (person: User) => ({
  operatorId: person.id,
  operatiorName: person.name,
  operatiorPhone: person.phone,
  operatiorIdCard: idCardShown(person.id),
  avatar: pictureOf(person),
  ...skillsOf(person),
})

/** In the form for an assistant. */
export const asAssistant = (person: User) => ({
  attendId: person.id,
  attendName: person.name,
  attendPhone: person.phone,
  attendIdCard: idCardShown(person.id),
  isTemp: person.isTemporary === '1',
  ...skillsOf(person),
})

/** 3: no certificate is valid any more, so he can't be sent. 2: one has expired, and his provider is reminded. */
function isRecommend(papers: { checkRes: boolean }[]): 1 | 2 | 3 {
  const over = papers.filter((one) => !one.checkRes).length
  return !over ? 1 : over < papers.length ? 2 : 3
}

export function skillsOf(person: User) {
  const certificationAuthList = certificationsOf(person.id)
  return {
    certificationAuthList,
    isRecommend: isRecommend(certificationAuthList),
    experienceList: [] as { sceneName: string; schemeName: string; experienceNum: number }[],
  }
}
