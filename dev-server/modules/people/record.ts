import { UserRole } from '../../../src/lib/roles'
import { REVIEW, type ReviewState } from '../../../src/api/records/member'
import { kindsOf, leadsProvider, peopleOf, users, who, type User } from '../../who'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { concerned } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'

/** A provider, who gives engineers their orders. Engineers who work alone are providers of their own. */
export interface Provider {
  supplierId: string
  supplierName: string
  individual: boolean
  /** The invitation code for new engineers. */
  invitation: string
}

export const providers = collection<Provider>('providers', 'supplierId')

/**
 * The data of a person in addition to his account. The application, the provider's review, the insurance and the
 * profile all use this record.
 */
export interface Detail {
  userId: string
  /** 10 returned, 20 approved, 30 nothing submitted yet or void, 40 waiting for the review. */
  auditingStatus: ReviewState
  /** Why the application was returned. */
  reason: string
  /** "1" as 途匠, who works alone; "2" as an engineer of a provider. */
  registerType: string
  /** The provider to whom he has applied. */
  appliedTo: string
  applyTime: number
  idCard: string
  /** "yyyy-MM-dd" */
  birthday: string
  /** The file codes of both sides of his identity card, joined by ",". */
  cardPhoto: string
  /** The photo of his face, and whether it was accepted for comparisons. */
  personPhoto: string
  photoApproved: boolean
  /** -1 unknown, 0 no, 1 yes. */
  crimeStatus: number
  crimeRecord: string
  /** The districts of his service area. */
  areaIds: string[]
  avatar: string
  nickName: string
  company: string
  personnelDescription: string
  sex: string
  /** The name of his level of education, and the file code of its certificate. */
  educationalBackground?: string
  educatBackPhoto?: string
  /** He has confirmed his name himself. Approved engineers needn't do that. */
  checkedName?: boolean
  /** The administrator who has decided on his application. */
  decided?: { by: string; time: number }
  /** His department; his job and the authorisation letter follow. */
  deptId?: string
  jobs?: string[]
  letter?: string
  /** His skills; the file codes of his contract and his policy follow. */
  abilities?: string[]
  workContract?: string
  policy?: string
  /** He takes no orders at the moment. */
  pausesOrders?: boolean
}

export const details = collection<Detail>('persons', 'userId')

const BLANK: Omit<Detail, 'userId'> = {
  auditingStatus: REVIEW.void,
  reason: '',
  registerType: '',
  appliedTo: '',
  applyTime: 0,
  idCard: '',
  birthday: '',
  cardPhoto: '',
  personPhoto: '',
  photoApproved: false,
  crimeStatus: -1,
  crimeRecord: '',
  areaIds: [],
  avatar: '',
  nickName: '',
  company: '',
  personnelDescription: '',
  sex: '',
}

/** The record of a person, which is created when it is first needed. */
export const detailOf = (userId: string): Detail =>
  details.get(userId) ?? details.add({ ...BLANK, areaIds: [], userId })

/** The birthday in an id number, as "yyyy-MM-dd". Old numbers have 15 digits, newer ones 18. */
export function birthdayIn(idCard: string): string {
  const digits = idCard.length === 15 ? `19${idCard.slice(6, 12)}` : idCard.slice(6, 14)
  return digits.replace(/(....)(..)(..)/, '$1-$2-$3')
}

export function identify(userId: string, idCard: string): void {
  Object.assign(detailOf(userId), { idCard, birthday: birthdayIn(idCard) })
}

/** It is known that his name and id number belong together. */
export const isRealName = ({ idCard, auditingStatus, checkedName }: Detail): boolean =>
  !!idCard && (auditingStatus === REVIEW.approved || !!checkedName)

/** The id number with its middle hidden. */
export function idCardShown(userId: string): string {
  const { idCard = '' } = details.get(userId) ?? {}
  return idCard && `${idCard.slice(0, 3)}**********${idCard.slice(-4)}`
}

export function ageAt(birthday: string): number {
  const today = date(now(), 'yyyy-MM-dd')
  return +today.slice(0, 4) - +birthday.slice(0, 4) - (today.slice(5) < birthday.slice(5) ? 1 : 0)
}

export function ageOf(userId: string): number {
  const { birthday } = details.get(userId) ?? {}
  return birthday ? ageAt(birthday) : 0
}

/** The provider to whom somebody belongs or has applied. */
export function providerOf({ id, supplierId, left }: User): string {
  const { appliedTo = '', auditingStatus } = details.get(id) ?? {}
  return supplierId || (left && auditingStatus === REVIEW.void ? '' : appliedTo)
}

/** Administrators manage the people of their provider, and its applicants. */
export const administers = (user: User, person: User) =>
  !!user.supplierId && providerOf(person) === user.supplierId && leadsProvider(user)

/** Whether somebody has left the user's provider, whose administrators still see his name but not his documents. */
export const remembers = (user: User, person: User) =>
  !!user.supplierId && person.left === user.supplierId && leadsProvider(user) && !administers(user, person)

/** The data of a former member that his old provider may see. Data that he has submitted since aren't among them. */
export function formerly({ id }: User): Detail {
  const { auditingStatus, reason } = detailOf(id)
  return {
    ...BLANK,
    userId: id,
    idCard: idCardShown(id),
    reason: auditingStatus === REVIEW.void ? reason : '',
  }
}

/** The engineer of a provider that consists of one person; undefined for other providers. */
export const aloneAt = (supplierId: string) =>
  supplierId
    ? users.find((one) => one.supplierId === supplierId && kindsOf(one).includes(UserRole.WT_ARTISAN))
    : undefined

export const administratorsOf = (supplierId: string) => peopleOf(supplierId, leadsProvider)

/** Changes of a person refresh the pages of his provider's administrators. */
concerned.push((key) => {
  const person = users.get(key)
  return person ? administratorsOf(providerOf(person)).map(({ id }) => id) : []
})

/** The provider would have no administrator without this user. */
export const isLastAdministrator = (user: User): boolean =>
  leadsProvider(user) && administratorsOf(user.supplierId).every(({ id }) => id === user.id)

/**
 * Finds a person by any of his names, for himself and for the administrators of his provider; by default the user
 * himself.
 */
export function personFor(user: User, name: unknown): User {
  const person = name ? who(name) : user
  if (!person || (person.id !== user.id && !administers(user, person))) refuse('无权查看该人员')
  return person
}
