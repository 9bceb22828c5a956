import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { collection } from '../../store'

/** One visit of one person: signed in, and signed out again. */
export interface Visit {
  id: string
  workOrderCode: string
  orderCode: string
  userId: string
  in: Stamp
  out: Stamp | null
  /** Attachment codes of the group photo and of the helmet check's picture. */
  safetyPicture: string
  aiSafetyPicture: string
  aiQualified: string
  /** The log written with the sign-out. */
  logId: string
}

/** When and where; without coordinates where the phone had no fix. */
export interface Stamp {
  time: number
  latitude: number | null
  longitude: number | null
  address: string
}

/** Accident insurance of one person for some days. */
export interface Policy {
  id: string
  engineerId: string
  policyType: 1 | 2
  start: number
  end: number
  /** The work order with whose sign-in it was bought. */
  workOrderCode: string
}

/** What an insurer asks about a person. */
export interface Identity {
  /** The person's id. */
  id: string
  idCard: string
  /** "yyyy-MM-dd" */
  birthday: string
}

export const visits = collection<Visit>('visits')
export const policies = collection<Policy>('policies')
export const identities = collection<Identity>('identities')

export const visitsOf = (workOrderCode: string, userId?: string) =>
  visits.filter((one) => one.workOrderCode === workOrderCode && (!userId || one.userId === userId))

export const openVisit = (workOrderCode: string, userId: string) =>
  visits.find((one) => one.workOrderCode === workOrderCode && one.userId === userId && !one.out)

/** Policies that cover today or days to come, the earliest first. */
export const policiesOf = (engineerId: string) =>
  policies
    .filter((one) => one.engineerId === engineerId && one.end >= now())
    .sort((a, b) => a.start - b.start)

export const covered = (engineerId: string, time = now()) =>
  policiesOf(engineerId).find((one) => one.start <= time && time <= one.end)

/** Nobody needs another's whole identity number. */
export function idCardShown(userId: string): string {
  const { idCard = '' } = identities.get(userId) ?? {}
  return idCard && `${idCard.slice(0, 3)}**********${idCard.slice(-4)}`
}

export function ageOf(birthday: string): number {
  const today = date(now(), 'yyyy-MM-dd')
  return +today.slice(0, 4) - +birthday.slice(0, 4) - (today.slice(5) < birthday.slice(5) ? 1 : 0)
}
