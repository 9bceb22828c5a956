/** The statistics of an order's visits. */
import { HOUR, isAnotherWorkday } from '../../../src/lib/time'
import type { SignLog, SignRecord } from '../../../src/api/records/attendance'
import { getPersonStatistics, newsignLog } from '../../../src/api/attendance'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on } from '../../on'
import { who } from '../../who'
import { downloadAddress, thumbnailOf } from '../files'
import { membersOf, orderFor, workOrdersOf } from '../workorders/model'
import { visits, type Visit } from './records'

/**
 * The day of the sign-in counts, so a visit that runs past midnight belongs wholly to the day it
 * began.
 */
const dayOf = (visit: Visit) => date(visit.in.time, 'yyyy-MM-dd')
/**
 * Covers all work orders of the order, whoever made the visits.
 */
const visitsTo = (orderCode: string) => visits.filter((one) => one.orderCode === orderCode)

on(getPersonStatistics, ({ data, user, role }) => {
  const order = orderFor(user, data.orderCode, role)
  const there = visitsTo(order.orderCode)
  const signed = new Set(there.map((one) => one.userId))
  // The present members of all its work orders; the `Set` below lists a person once even if he is
  // in two teams. Somebody who has left is missing there, but his days still appear in
  // `signDateList`.
  const team = workOrdersOf(order.orderCode).flatMap(membersOf)
  return {
    teamVOList: [...new Set(team)].map((id) => ({
      id,
      attendName: who(id)?.name ?? '',
      isSign: signed.has(id) ? 1 : 0,
    })),
    signDateList: [...new Set(there.map(dayOf))],
  }
})

on(newsignLog, ({ data, user, role, origin }): SignLog => {
  const order = orderFor(user, data.orderCode, role)
  // The ids may arrive as numbers, while `userId` is a string.
  const people = (data.engineerId ?? []).map(String)
  // A single day wins over a period and serves as both of its ends.
  const [from, to] = data.signDate ? [data.signDate, data.signDate] : [data.startTime, data.endTime]
  const there = visitsTo(order.orderCode)
  // Taken from all visits, before the filters below. Choosing a day or a person therefore doesn't
  // make anybody appear as not signed in.
  const signed = new Set(there.map((one) => one.userId))
  /** The visits by day, and then by work order. */
  const days = new Map<string, Map<string, Visit[]>>()
  for (const visit of there) {
    const day = dayOf(visit)
    if (people.length && !people.includes(visit.userId)) continue
    // Days written as yyyy-MM-dd sort as text in the order of time. Both ends are included, and a
    // missing end leaves that side open: from '2024-05-02' without an end keeps '2024-05-10'.
    if ((from && day < from) || (to && day > to)) continue
    if (!days.has(day)) days.set(day, new Map())
    const works = days.get(day)!
    works.set(visit.workOrderCode, [...(works.get(visit.workOrderCode) ?? []), visit])
  }
  // Only the operators of work orders are listed as not signed in, not their helpers. An operator
  // who has signed in on any work order of this order counts as signed in.
  return {
    unSignUserList: workOrdersOf(order.orderCode)
      .filter(({ operatorId }) => !signed.has(operatorId))
      .map(({ operatorId, workOrderCode }) => ({
        id: operatorId,
        workOrderCode,
        userName: who(operatorId)?.name ?? '',
      })),
    orderSignInList: [...days]
      .sort(([a], [b]) => b.localeCompare(a))
      .map(([signDate, works]) => ({
        id: signDate,
        signDate,
        workOrderSignInList: [...works].map(([workOrderCode, mine]) => ({
          id: `${workOrderCode} ${signDate}`,
          workOrderCode,
          workHour: hoursOf(mine),
          signInVOList: mine.flatMap((visit) => stampsOf(visit, origin)),
        })),
      })),
  }
})

/**
 * Whether the length of a visit is known. If somebody forgot to sign out, it is known only on the same day, since he
 * may still be there.
 */
const isKnown = (visit: Visit) => !!visit.out || !isAnotherWorkday(visit.in.time, now())
/**
 * A visit still open counts up to now, and one of unknown length adds nothing. At 15:30, a stay
 * from 8:00 to 12:00 and an open one since 13:00 make 6.5 hours.
 */
export const hoursAt = (stays: Visit[]): number =>
  stays.filter(isKnown).reduce((all, one) => all + ((one.out?.time ?? now()) - one.in.time), 0) / HOUR
/**
 * Empty if no length is known, so that a forgotten sign-out isn't shown as '0.0小时'. One known
 * visit is enough for a number, which then leaves out the others.
 */
const hoursOf = (stays: Visit[]) => (stays.some(isKnown) ? `${hoursAt(stays).toFixed(1)}小时` : '')

/**
 * Gives one record for an open visit and two for an ended one, the arrival first.
 */
function stampsOf(visit: Visit, origin: string): SignRecord[] {
  const userName = who(visit.userId)?.name ?? ''
  const photo = visit.safetyPicture.split(',')[0]
  const came: SignRecord = {
    signStatus: 1,
    userName,
    signInTime: visit.in.time,
    detailAddressIn: visit.in.address,
    ...(photo && {
      safetyPicture: { url: origin + downloadAddress(photo), thumbnailUrl: origin + thumbnailOf(photo) },
    }),
  }
  if (!visit.out) return [came]
  // The sign-out reuses the field names of the sign-in for its own time and address; only
  // `signStatus` 2 tells them apart.
  const { time: signInTime, address: detailAddressIn } = visit.out
  return [came, { signStatus: 2, userName, signInTime, detailAddressIn, logId: visit.logId }]
}
