import { today } from '@/lib/day'
import { date } from '@/lib/date'
import { DAY } from '@/lib/time'
import type { InsuredPerson, NewPolicies, PolicyPeriod } from '@/api/records/attendance'

/**
 * The rules of accident insurance, which is bought per person and day. Days are texts like "2027-01-31", by the phone's
 * time zone.
 */
export interface ChosenPerson extends InsuredPerson {
  /** The duration that the user has chosen. */
  insuranceDays?: 1 | 7 | 30 | 'custom'
}

/** The people insured with a sign-in or a purchase. */
export interface Insured {
  /** People who get a new policy. */
  array1: ChosenPerson[]
  /** People whose policy is still valid. */
  policyArray: ChosenPerson[]
}

export const KINDS = [
  { policyType: '1', text: '3元(30万保额)' },
  { policyType: '2', text: '16元(100万保额)' },
] as const

export const PERIODS = [
  { days: 1, text: '保1天' },
  { days: 7, text: '保7天' },
  { days: 30, text: '保30天' },
  { days: 'custom', text: '自定义' },
] as const

export const overlapping = '当前所选时间已有保单，请重新选择'

/** The day in a text that may also contain a time; "" if there is none. */
export function dayOf(text: string | null | undefined): string {
  const [, year, month = '', day = ''] = /^(\d{4})[-/](\d{1,2})[-/](\d{1,2})/.exec(text ?? '') ?? []
  return year ? `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}` : ''
}

const midnight = (day: string) => new Date(`${day}T00:00:00`)

/** The last day of a period that begins on `first` and lasts this many days. */
export function lastDay(first: string, days: number): string {
  const last = midnight(first)
  last.setDate(last.getDate() + days - 1)
  return date(last.getTime(), 'yyyy-MM-dd')
}

/** The number of insured days, including the first and the last. */
export function daysOf({ policyStartTime, policyEndTime }: Partial<PolicyPeriod>): number {
  const [first, last] = [dayOf(policyStartTime), dayOf(policyEndTime)]
  if (!first || !last) return 0
  // Rounded, since a day can have 23 or 25 hours when the clocks change.
  return Math.round((midnight(last).getTime() - midnight(first).getTime()) / DAY) + 1
}

/** The price of all days in yuan. */
export const feeOf = (persons: ChosenPerson[]): number =>
  persons.reduce((sum, one) => sum + daysOf(one) * (Number(one.policyType) === 1 ? 3 : 16), 0)

/** Above this price, the user is asked to confirm. */
export const MUCH = 500

/** Whether the person already has a policy for one of these days. */
export function overlaps(
  { policyTimeList }: Pick<InsuredPerson, 'policyTimeList'>,
  first: string,
  last: string,
): boolean {
  return heldDays(policyTimeList).some(({ start, end }) => first <= end && start <= last)
}

/** The periods of a person's policies, without invalid ones. */
export const heldDays = (held: PolicyPeriod[] = []): { start: string; end: string }[] =>
  held
    .map(({ policyStartTime, policyEndTime }) => ({
      start: dayOf(policyStartTime),
      end: dayOf(policyEndTime),
    }))
    .filter(({ start, end }) => start && end)

/** Whether a policy covers today. Its last day may have ended since the server has said so. */
export const covered = ({
  policyStatus,
  policyEndTime,
}: Pick<InsuredPerson, 'policyStatus' | 'policyEndTime'>): boolean =>
  !!policyStatus && (!policyEndTime || dayOf(policyEndTime) >= today())

/** Insurers accept only people from 18 to 59 years with a valid identity number. */
export const insurable = ({ idCard, idCardCheckState, age }: InsuredPerson): boolean =>
  hasIdentity({ idCard, idCardCheckState }) && age >= 18 && age < 60

export const hasIdentity = ({
  idCard,
  idCardCheckState,
}: Pick<InsuredPerson, 'idCard' | 'idCardCheckState'>): boolean => !!idCard && Number(idCardCheckState) !== 0

/** Hides the middle of an identity number. */
export const masked = (idCard = ''): string =>
  idCard.length < 8 ? idCard : `${idCard.slice(0, 3)}${'*'.repeat(10)}${idCard.slice(-4)}`

export interface Purchase {
  /** The kind of insurance that the order prescribes. */
  forced?: string
  /** It is bought without an order. */
  buying?: boolean
}

/**
 * A chosen person as the server knows him now: a colleague may have insured him, or his policy has ended. What the user
 * has chosen for him stays.
 */
export function newestOf(chosen: ChosenPerson, all: InsuredPerson[], buying = false): ChosenPerson {
  const found = all.find(({ id }) => String(id) === String(chosen.id))
  if (!found) return chosen
  const newest = keepable(found)
  const { insuranceDays, policyType, policyStartTime, policyEndTime } = chosen
  if (!insuranceDays || (covered(found) && !buying)) return newest
  return { ...newest, insuranceDays, policyType, policyStartTime, policyEndTime }
}

/**
 * Splits the chosen people into those without a valid policy and those with one. New people get the prescribed
 * insurance, or the cheaper one, for today. People who were chosen before keep their settings, but no policy begins in
 * the past: its days move on to today. In a purchase without an order (`buying`), people with a policy get another one,
 * and the user chooses the days.
 */
export function insuredOf(chosen: ChosenPerson[], { forced = '', buying = false }: Purchase = {}): Insured {
  const fresh = (person: ChosenPerson): ChosenPerson => {
    const { insuranceDays, policyStartTime, policyEndTime = '' } = person
    const policyType = forced || (insuranceDays && person.policyType) || '1'
    const policyStatus = covered(person) ? person.policyStatus : ''
    const chosen = { ...person, policyStatus, policyType }
    if (insuranceDays && policyStartTime && policyEndTime && dayOf(policyStartTime) >= today()) return chosen
    if (buying) return { ...chosen, policyStartTime: '', policyEndTime: '' }
    if (insuranceDays === 'custom' && dayOf(policyEndTime) >= today())
      return { ...chosen, policyStartTime: today() }
    const days = Number(insuranceDays) || 1
    return {
      ...chosen,
      insuranceDays: days as 1 | 7 | 30,
      policyStartTime: today(),
      policyEndTime: lastDay(today(), days),
    }
  }
  const held = chosen.filter(covered)
  return {
    array1: chosen.filter((one) => !covered(one)).map(fresh),
    policyArray: buying ? held.map(fresh) : held,
  }
}

/** The insured people in the form that the server needs. It buys the missing policies. */
export function policyCreate(
  { array1, policyArray }: Insured,
  order: { workOrderCode: string; orderCode: string },
): NewPolicies {
  const persons = [...array1, ...policyArray]
  return {
    ...order,
    engineerIds: persons.map(({ id }) => id),
    engineers: persons.map((one) => ({
      engineerId: one.id,
      policyType: Number(one.policyType),
      policyStartTime: momentOf(one.policyStartTime, '00:00:00'),
      policyEndTime: momentOf(one.policyEndTime, '23:59:59'),
    })),
  }
}

/**
 * A policy starts at the beginning of its first day and ends at the end of its last. The times of an existing policy
 * aren't changed.
 */
function momentOf(text: string | undefined, time: string): number | null {
  if (!text) return null
  const whole = text.length > 11 ? text : `${text.trim()} ${time}`
  return new Date(whole.replaceAll('-', '/')).getTime()
}

/** Removes the full identity number, which must not be stored on the phone. */
export const keepable = (person: ChosenPerson): ChosenPerson => ({ ...person, idCard: masked(person.idCard) })
