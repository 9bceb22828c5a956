/*
 * Puts together what one user sees of a work order. detailOf loads the order, this user's visits
 * and the valid policies, starts from the detail shared with the service order, and adds or
 * replaces fields. Later properties win, so the shared part has to stay first.
 */
import { UserRole } from '../../../src/lib/roles'
import { FEEDBACK } from '../../../src/api/records/sop'
import type { WorkOrderDetail } from '../../../src/api/records/workOrder'
import { newCode } from '../../store'
import { users, type User } from '../../who'
import { owesLog } from '../attendance/logs'
import { visitsOf } from '../attendance/records'
import { insuredPerson } from '../insurance/persons'
import { covered, policies } from '../insurance/policies'
import { sharedDetail } from '../orders/detail'
import { pricesOf } from '../orders/find'
import type { Order } from '../orders/model'
import { classicSteps, isHandedIn } from '../sop/classic/model'
import { isDone, stepsOf } from '../sop/model'
import { bringsPeople, DISPOSE_NAMES, disposeState, isMember, orderOf, type WorkOrder } from './model'

/** Engineers who work alone see the same prices as in their service order. */
function pricesForAlone(order: Order, user: User) {
  const role = user.roleList.find(({ roleDistribute }) => roleDistribute === UserRole.WT_ARTISAN)
  // An empty object adds nothing when spread, so users without this role or from another provider
  // get no price fields from here.
  return role && order.supplierId === user.supplierId ? pricesOf(order, role) : {}
}

/** The detail of a work order for this user. */
export function detailOf(work: WorkOrder, user: User, origin: string): WorkOrderDetail {
  const order = orderOf(work)
  // These are the user's own visits, not the team's. Without any, `every` would be true, which is
  // why isSignOut also checks the length.
  const visits = visitsOf(work.workOrderCode, user.id)
  // Keeps a policy only if it is the one that `covered` returns for its engineer.
  const insured = policies.filter(
    (one) => one.workOrderCode === work.workOrderCode && covered(one.engineerId)?.id === one.id,
  )
  const shared = sharedDetail(order, { user, work })

  // Building the reply can change the work order: a missing invite code is created and kept, so
  // the link stays the same until the code is cleared. A null signInRange turns the limit off,
  // while 0 leaves it on.
  return {
    ...shared,
    id: work.id,
    workOrderCode: work.workOrderCode,
    operatorId: work.operatorId,
    workStatus: work.workStatus,
    workOrderState: work.workStatus,
    workOrderStateName: DISPOSE_NAMES[disposeState(work, order)],
    wtpOrderState: order.orderStatus,
    isTeamMember: isMember(work, user.id) ? 1 : 0,
    isSign: visits.length ? 1 : 0,
    isSignOut: visits.length > 0 && visits.every((one) => one.out),
    logDue: owesLog(work, user.id),
    firstSignInTime: visits[0]?.in.time ?? null,
    qualityInspection: work.qualityInspection,
    templateTaskList: [
      ...classicSteps(order).map(isHandedIn),
      ...stepsOf(order.orderCode, FEEDBACK.implement).map(isDone),
    ].map((completeStatus) => ({ completeStatus })),
    signInConfigRes: {
      openState: order.signInRange === null ? '0' : '1',
      signInRange: order.signInRange ?? 0,
    },
    isMustPolicy: order.mustInsure,
    policyList: insured.flatMap(({ engineerId }) => {
      // A policy whose engineer has no account any more is left out.
      const person = users.get(engineerId)
      return person ? [insuredPerson(person, user, work)] : []
    }),
    inviteUrl: bringsPeople(order, user) ? `${origin}/wx/join?invite=${(work.invite ??= newCode())}` : '',
    actualVisitTime: work.dueTime,
    ...pricesForAlone(order, user),
    orderDes: work.workDes || shared.orderDes,
  }
}
