import { UserRole } from '../../../src/lib/roles'
import { REVIEW, type ReviewState } from '../../../src/api/records/member'
import { kindsOf, leadsProvider, peopleOf, users, who, type User } from '../../who'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { concerned } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'

/** Who gives engineers their work. Whoever works alone is a provider of his own. */
export interface Provider {
  supplierId: string
  supplierName: string
  individual: boolean
  /** Opens the way to it for new engineers. */
  invitation: string
}

export const providers = collection<Provider>('providers', 'supplierId')

/**
 * What the maker keeps of a person beside his account: one record for his application, the provider's review, the
 * insurance and his own profile.
 */
export interface Detail {
  userId: string
  /** 10 returned, 20 approved, 30 nothing handed in, 40 waits for review. */
  auditingStatus: ReviewState
  /** Why an application was returned. */
  reason: string
  /** How he applied: "1" as 途匠, "2" as an engineer of a provider. */
  registerType: string
  /** The provider whose invitation he had. */
  appliedTo: string
  applyTime: number
  idCard: string
  /** "yyyy-MM-dd" */
  birthday: string
  /** The codes of both sides of his identity card, joined by ",". */
  cardPhoto: string
  /** The photo of his face, and whether it may be compared. */
  personPhoto: string
  photoApproved: boolean
  /** -1 not said, 0 no, 1 yes. */
  crimeStatus: number
  crimeRecord: string
  /** Where he takes work. */
  areaIds: string[]
  avatar: string
  nickName: string
  company: string
  personnelDescription: string
  sex: string
  /** His level of education by its name, and the code of the certificate's photo. */
  educationalBackground?: string
  educatBackPhoto?: string
  /** He had his name checked himself; who was approved as an engineer needn't. */
  checkedName?: boolean
  /** Which administrator decided on his application. */
  decided?: { by: string; time: number }
  /** Where he belongs and what he does there; the letter that lets him lead. */
  deptId?: string
  jobs?: string[]
  letter?: string
  /** What he can do, and the codes of his contract and his policy. */
  abilities?: string[]
  workContract?: string
  policy?: string
  /** He takes no orders for now. */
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

/** The record of a person: everybody has one from the first question on. */
export const detailOf = (userId: string): Detail =>
  details.get(userId) ?? details.add({ ...BLANK, areaIds: [], userId })

/** "yyyy-MM-dd" out of an identity number of 18 digits, or of 15 as they were before 2000. */
export function birthdayIn(idCard: string): string {
  const digits = idCard.length === 15 ? `19${idCard.slice(6, 12)}` : idCard.slice(6, 14)
  return digits.replace(/(....)(..)(..)/, '$1-$2-$3')
}

export function identify(userId: string, idCard: string): void {
  Object.assign(detailOf(userId), { idCard, birthday: birthdayIn(idCard) })
}

/** His name and identity number are known to belong together. */
export const isRealName = ({ idCard, auditingStatus, checkedName }: Detail): boolean =>
  !!idCard && (auditingStatus === REVIEW.approved || !!checkedName)

/** Nobody needs another's whole identity number. */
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

/** The provider that somebody belongs to, or wants to. */
export function providerOf({ id, supplierId, left }: User): string {
  const { appliedTo = '', auditingStatus } = details.get(id) ?? {}
  return supplierId || (left && auditingStatus === REVIEW.void ? '' : appliedTo)
}

/** Whoever leads a provider looks after its people, and after those who apply there. */
export const administers = (user: User, person: User) =>
  !!user.supplierId && providerOf(person) === user.supplierId && leadsProvider(user)

/** Whose work for the provider has ended: it keeps who he was, and none of his papers. */
export const remembers = (user: User, person: User) =>
  !!user.supplierId && person.left === user.supplierId && leadsProvider(user) && !administers(user, person)

/** What it keeps of him. Whatever he has handed in since is for others. */
export function formerly({ id }: User): Detail {
  const { auditingStatus, reason } = detailOf(id)
  return {
    ...BLANK,
    userId: id,
    idCard: idCardShown(id),
    reason: auditingStatus === REVIEW.void ? reason : '',
  }
}

/** Whoever works alone is a provider of his own; nobody where others work too. */
export const aloneAt = (supplierId: string) =>
  supplierId
    ? users.find((one) => one.supplierId === supplierId && kindsOf(one).includes(UserRole.WT_ARTISAN))
    : undefined

export const administratorsOf = (supplierId: string) => peopleOf(supplierId, leadsProvider)

/** Whoever leads a provider sees what another one has changed of its people. */
concerned.push((key) => {
  const person = users.get(key)
  return person ? administratorsOf(providerOf(person)).map(({ id }) => id) : []
})

/** Without him nobody would lead the provider. */
export const isLastAdministrator = (user: User): boolean =>
  leadsProvider(user) && administratorsOf(user.supplierId).every(({ id }) => id === user.id)

/** The person of any name, for himself and for the administrators of his provider; without a name, the asker. */
export function personFor(user: User, name: unknown): User {
  const person = name ? who(name) : user
  if (!person || (person.id !== user.id && !administers(user, person))) refuse('无权查看该人员')
  return person
}
