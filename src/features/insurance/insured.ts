import { DAY, date, now } from '@/lib/time'
import type { InsuredPerson, NewPolicies, PolicyPeriod } from '@/api/records/attendance'

/** Accident insurance is bought per person and day. Days are texts, "yyyy-MM-dd", by the phone's calendar. */
export interface ChosenPerson extends InsuredPerson {
  /** How the user chose the days. */
  insuranceDays?: 1 | 7 | 30 | 'custom'
}

/** Who is insured with a sign-in or a purchase. */
export interface Insured {
  /** Those who get new cover. */
  array1: ChosenPerson[]
  /** Those whose cover is running. */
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

/** The day in a text that may hold a time, too; nothing where it holds none. */
export function dayOf(text: string | null | undefined): string {
  const [, year, month = '', day = ''] = /^(\d{4})[-/](\d{1,2})[-/](\d{1,2})/.exec(text ?? '') ?? []
  return year ? `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}` : ''
}

export const today = (): string => date(now(), 'yyyy-MM-dd')

const midnight = (day: string) => new Date(`${day}T00:00:00`)

/** The last of so many days. */
export function lastDay(first: string, days: number): string {
  const last = midnight(first)
  last.setDate(last.getDate() + days - 1)
  return date(last.getTime(), 'yyyy-MM-dd')
}

/** How many days a person is covered, the first and the last included. */
export function daysOf({ policyStartTime, policyEndTime }: Partial<PolicyPeriod>): number {
  const [first, last] = [dayOf(policyStartTime), dayOf(policyEndTime)]
  if (!first || !last) return 0
  // Rounded, since a day may have 23 or 25 hours.
  return Math.round((midnight(last).getTime() - midnight(first).getTime()) / DAY) + 1
}

/** What the persons' days cost, in yuan. */
export const feeOf = (persons: ChosenPerson[]): number =>
  persons.reduce((sum, one) => sum + daysOf(one) * (Number(one.policyType) === 1 ? 3 : 16), 0)

/** Above it the user is asked whether he means it. */
export const MUCH = 500

/** Whether the person holds a policy for any of these days. */
export function overlaps(
  { policyTimeList }: Pick<InsuredPerson, 'policyTimeList'>,
  first: string,
  last: string,
): boolean {
  return heldDays(policyTimeList).some(({ start, end }) => first <= end && start <= last)
}

/** The days for which policies are held; what can't be read counts for nothing. */
export const heldDays = (held: PolicyPeriod[] = []): { start: string; end: string }[] =>
  held
    .map(({ policyStartTime, policyEndTime }) => ({
      start: dayOf(policyStartTime),
      end: dayOf(policyEndTime),
    }))
    .filter(({ start, end }) => start && end)

export const covered = ({ policyStatus }: Pick<InsuredPerson, 'policyStatus'>): boolean => !!policyStatus

/** Only whom an insurer takes: with a right identity number, and of working age. */
export const insurable = ({ idCard, idCardCheckState, age }: InsuredPerson): boolean =>
  hasIdentity({ idCard, idCardCheckState }) && age >= 18 && age < 60

export const hasIdentity = ({
  idCard,
  idCardCheckState,
}: Pick<InsuredPerson, 'idCard' | 'idCardCheckState'>): boolean => !!idCard && Number(idCardCheckState) !== 0

/** Enough of an identity number to recognise it, and no more. */
export const masked = (idCard = ''): string =>
  idCard.length < 8 ? idCard : `${idCard.slice(0, 3)}${'*'.repeat(10)}${idCard.slice(-4)}`

/**
 * Sorts the chosen by whether they are covered. Who is new gets the insurance that the order asks for, or the cheaper
 * one, for today; who was chosen before keeps what was chosen for him. Who buys without an order insures the covered
 * anew as well, and for days that he chooses himself.
 */
export function insuredOf(
  chosen: ChosenPerson[],
  { forced = '', buying = false }: { forced?: string; buying?: boolean } = {},
): Insured {
  const fresh = (person: ChosenPerson): ChosenPerson => {
    const { insuranceDays, policyType, policyStartTime, policyEndTime } = person
    if (insuranceDays && policyStartTime && policyEndTime)
      return { ...person, policyType: forced || policyType || '1' }
    const days = buying
      ? { policyStartTime: '', policyEndTime: '' }
      : { policyStartTime: today(), policyEndTime: today(), insuranceDays: 1 as const }
    return { ...person, policyType: forced || '1', ...days }
  }
  const held = chosen.filter(covered)
  return {
    array1: chosen.filter((one) => !covered(one)).map(fresh),
    policyArray: buying ? held.map(fresh) : held,
  }
}

/** What the server is to know of the insured; it buys what they don't hold yet. */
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

/** A day counts from its first to its last second; the times of a running policy stay as they are. */
function momentOf(text: string | undefined, time: string): number | null {
  if (!text) return null
  const whole = text.length > 11 ? text : `${text.trim()} ${time}`
  return new Date(whole.replaceAll('-', '/')).getTime()
}

/** Enough to tell people apart: whole identity numbers don't stay on the phone. */
export const keepable = (person: ChosenPerson): ChosenPerson => ({ ...person, idCard: masked(person.idCard) })
