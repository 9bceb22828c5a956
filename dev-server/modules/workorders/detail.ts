import { getDownloadUrlCeph } from '../../../src/api/attachments'
import { FEEDBACK } from '../../../src/api/records/sop'
import type { WorkOrderDetail } from '../../../src/api/records/workOrder'
import { date } from '../../../src/lib/date'
import { newCode } from '../../store'
import { users, type User } from '../../who'
import { insuredPerson } from '../attendance/persons'
import { policies, covered, visitsOf } from '../attendance/records'
import { factsOf } from '../orders/facts'
import { isAppointed, isOpen, orders, projectOf, siteOf, STATE } from '../orders/model'
import { STAFF } from '../people'
import { isDone, stepsOf } from '../sop/model'
import { trainingOf } from '../sop/training'
import { DISPOSE, disposeState, isMember, orderOf, type WorkOrder } from './model'

/** A work order with all that its pages show, as this user stands to it. */
export function detailOf(work: WorkOrder, user: User, origin: string): WorkOrderDetail {
  const order = orderOf(work)
  const project = projectOf(order)
  const site = siteOf(order)
  const visits = visitsOf(work.workOrderCode, user.id)
  const insured = policies.filter(
    (one) => one.workOrderCode === work.workOrderCode && covered(one.engineerId)?.id === one.id,
  )
  const handedIn = ![STATE.toVisit, STATE.working, STATE.toFeedback, STATE.rectifying].includes(
    order.orderStatus as never,
  )
  const { briefing } = order
  const accepted = order.road.find(({ state }) => state === STATE.toSettle)

  return {
    id: work.id,
    workOrderCode: work.workOrderCode,
    orderCode: order.orderCode,
    operatorId: work.operatorId,
    taskType: order.taskType,
    orderTasks: [{ taskName: order.taskName }],
    taskSubcategory: order.taskSubcategory,
    parentOrderType: orders.get(order.parentOrderCode)?.taskType ?? '',
    parentOrderCode: order.parentOrderCode,
    workStatus: work.workStatus,
    workOrderState: work.workStatus,
    workOrderStateName: DISPOSE[disposeState(work, order)],
    wtpOrderState: order.orderStatus,
    isTeamMember: isMember(work, user.id) ? 1 : 0,
    isSign: visits.length ? 1 : 0,
    isSignOut: visits.length > 0 && visits.every((one) => one.out),
    firstSignInTime: visits[0]?.in.time ?? null,
    sopFinish: handedIn,
    qualityInspection: work.qualityInspection,
    exitQualityInspectionFlag: order.exitCheck ? 1 : 0,
    templateTaskList: stepsOf(order.orderCode, FEEDBACK.implement).map((task) => ({
      completeStatus: isDone(task),
    })),

    networkNo: site.networkNo,
    networkName: site.networkName,
    demandNetworkNameJoint: site.networkName,
    demandNetworkNo: site.networkNo,
    demandNo: order.demandNo,
    customeName: project.customerName,
    projectCode: project.projectCode,
    projectName: project.projectName,
    secondBizName: project.secondBizName,
    businessSceneCode: project.businessSceneCode,

    contact: site.contact,
    contactTel: site.contactTel,
    address: site.address,
    area: site.area,
    gpsX: site.gpsX,
    gpsY: site.gpsY,
    gpsAddress: site.gpsX === null ? '' : site.area.join('') + site.address,
    signInConfigRes: {
      openState: order.signInRange === null ? '0' : '1',
      signInRange: order.signInRange ?? 0,
    },

    ascentState: order.height ? 1 : 0,
    ascentHeightName: order.height,
    safeFactor: order.safeFactor,
    importantExplain: order.importantExplain ? JSON.stringify(order.importantExplain) : '',
    sopFile: briefing && {
      ...briefing,
      // A video is played from its address, everything else is had by its code.
      attachCode: briefing.attachType === '0' ? getDownloadUrlCeph(briefing.attachCode) : briefing.attachCode,
      // Without a record nobody has seen the end: the player must not skip there.
      trainingRecordInfo: trainingOf(work.workOrderCode, user.id) ?? { playTime: 0, playFinish: '0' },
    },
    isMustPolicy: order.mustInsure,
    policyList: insured.flatMap(({ engineerId }) => {
      const person = users.get(engineerId)
      return person ? [insuredPerson(person, user, work)] : []
    }),
    tags: order.tags,

    projectManagerName: project.manager.name,
    projectManagerPhone: project.manager.phone,
    projectManagerDomainName: project.manager.account,
    projectManagerList: [project.manager, project.assistant].map(({ account, name }) => ({
      contact: account,
      contactName: name,
    })),
    mainTechnicalManagerName: project.technician.name,
    mainTechnicalManagerPhone: project.technician.phone,
    orderCreateUser: order.creator.name,
    orderCreateUserTel: order.creator.phone,
    orderCreateUserDomainName: order.creator.account,
    dutyAccount: STAFF.dutyDesk.domainAccount,
    inviteUrl: `${origin}/wx/join?invite=${(work.invite ??= newCode())}`,

    needVisitTime: order.needVisitTime,
    confirmVisitTime: order.confirmVisitTime,
    actualVisitTime: work.dueTime,
    needCompletionTime: order.needCompletionTime,
    appointment: isAppointed(order),
    payableState: !isOpen(order),
    orderDes: work.workDes || order.orderDes,
    acceptanceTime: accepted ? date(accepted.time) : '',
    materialItem: order.read.includes(1) || !order.materials.length,
    logistic: order.read.includes(2) || !order.parcels.length,
    priceMode: order.priceMode,
    dispatchCost: order.dispatchCost,
    individualTotalPrice: order.individualPrice || order.dispatchCost,

    ...factsOf(order, { user, work }),
  }
}
