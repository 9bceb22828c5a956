/*
 * Finds the people whom a user may insure and describes each one with age, sign-in and present
 * cover. `insurable` collects and filters the users, and `insuredPerson` turns each into a record.
 * The purchase without a sign-in checks its people against the same list, so a change to who is in
 * it also changes who is accepted there.
 */
import { UserRole } from '../../../src/lib/roles'
import type { InsuredPerson } from '../../../src/api/records/attendance'
import { date } from '../../../src/lib/date'
import { kindsOf, users, who, type User } from '../../who'
import { membersOf, type WorkOrder } from '../workorders/model'
import { ageOf, details, idCardShown } from '../people/record'
import { visitsOf } from '../attendance/records'
import { covered, policiesOf } from './policies'

const ENGINEERS: string[] = [UserRole.SERVICE_ENGINEER, UserRole.WT_ARTISAN, UserRole.TEMPORARY_ENGINEER]

const seconds = (time: number) => date(time, 'yyyy-MM-dd hh:mm:ss')

/** A person in the form for the insurance pages. The user himself is marked. */
export function insuredPerson(person: User, asker: User, work?: WorkOrder): InsuredPerson {
  // The policy valid at this moment, if any. Without one, `policyStatus` is empty and the three
  // fields at the end are missing, though `policyTimeList` may still hold later policies.
  const running = covered(person.id)
  // The first match wins: 2 is the user himself, 3 the operator of the order, 1 a temporary
  // engineer, 0 anybody else. A temporary engineer who asks for himself therefore gets 2.
  const relation =
    person.id === asker.id ? 2 : person.id === work?.operatorId ? 3 : person.isTemporary === '1' ? 1 : 0
  return {
    id: person.id,
    name: person.name,
    idCard: idCardShown(person.id),
    phone: person.phone,
    age: ageOf(person.id),
    idCardCheckState: details.get(person.id)?.idCard ? 1 : 0,
    isTemporary: relation,
    isSign: work && visitsOf(work.workOrderCode, person.id).length ? 1 : 0,
    policyStatus: running ? '1' : '',
    policyTimeList: policiesOf(person.id).map(({ start, end }) => ({
      policyStartTime: seconds(start),
      policyEndTime: seconds(end),
    })),
    ...(running && {
      policyType: running.policyType,
      policyStartTime: seconds(running.start),
      policyEndTime: seconds(running.end),
    }),
  }
}

/**
 * The people whom a user can insure: first himself, then the leading engineer and the assistants of the order, then all
 * others of the provider.
 */
export function insurable(asker: User, keyword: string, work?: WorkOrder): InsuredPerson[] {
  const team = work ? membersOf(work) : []
  // Temporary engineers only see their own team.
  const colleagues = users.filter(
    (one) =>
      asker.isTemporary !== '1' &&
      !!one.supplierId &&
      one.supplierId === asker.supplierId &&
      !one.closed &&
      kindsOf(one).some((kind) => ENGINEERS.includes(kind)),
  )
  // Setting a key again keeps its first position in a Map, so a user who is also in the team or
  // among the colleagues stays at the top and appears once.
  const all = new Map<string, User>()
  for (const person of [asker, ...team.map((id) => who(id)), ...colleagues])
    if (person) all.set(person.id, person)
  const text = keyword.trim()
  return [...all.values()]
    .filter((one) => !text || one.name.includes(text) || one.phone.includes(text))
    .map((one) => insuredPerson(one, asker, work))
}
