import { UserRole } from '../../../src/lib/roles'
import { kindsOf, peopleOf, type User } from '../../who'
import { certificationsOf } from './certificates'
import { pictureOf } from './faces'
import { idCardShown } from './record'

/**
 * A person as the different endpoints write him. All read one record, so who is mended on one screen is so on all.
 */

const ON_ORDERS: string[] = [UserRole.SERVICE_ENGINEER, UserRole.WT_ARTISAN, UserRole.TEMPORARY_ENGINEER]
const worksOnOrders = (person: User) => kindsOf(person).some((kind) => ON_ORDERS.includes(kind))

/** Who can be sent to an order of a provider: his engineers and temporary ones. */
export const engineersOf = (supplierId: string): User[] => peopleOf(supplierId, worksOnOrders)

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

/** 3: none of his papers holds any more, so he can't be sent. 2: one is over, of which his provider is reminded. */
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
