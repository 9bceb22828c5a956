/*
 * Gathers what an order's detail page shows, whether it is opened as a service order or through a
 * work order. The order leads to its project and site, and the fields of all three are flattened
 * into one record. The asker matters for the training record, the two read marks and the
 * registered facts; the other fields are the same for everyone. Nothing is stored here, so each
 * call reflects the order as it stands.
 */
import { ORDER } from '../../../src/api/records/states'
import { getDownloadUrlCeph } from '../../../src/api/attachments'
import type { WorkOrderDetail } from '../../../src/api/records/workOrder'
import { date } from '../../../src/lib/date'
import { STAFF } from '../people'
import { trainingOf } from '../sop/training'
import { factsOf, type Asker } from './facts'
import { isAppointed, orders, projectOf, readBy, siteOf, type Order } from './model'

/** The states in which photos and forms can be changed. */
const EDITABLE: number[] = [ORDER.toVisit, ORDER.working, ORDER.toFeedback, ORDER.rectifying]

/** The fields that the details of work orders and service orders share. */
export function sharedDetail(order: Order, asker: Asker) {
  const project = projectOf(order)
  const site = siteOf(order)
  // May be missing; `briefing &&` below then passes the missing value on as `sopFile` instead of
  // building an object around it.
  const { briefing } = order
  // Takes the first time the order reached this state, whereas `since` in the lists takes the
  // last. An order that gets there twice keeps its first acceptance time, and one that never did
  // gets an empty text.
  const accepted = order.road.find(({ state }) => state === ORDER.toSettle)

  // The order of the spreads matters: `factsOf` comes last, so a field registered by a module
  // replaces one of the same name set here. The read marks are also true if there is nothing to
  // read: an order without parcels has `logistic` true even if the user never opened that part,
  // while one with parcels needs a 2 among the user's read marks. The training record is looked up
  // by the work order's code if there is one, otherwise by the order's own.
  return {
    orderCode: order.orderCode,
    taskType: order.taskType,
    orderTasks: [{ taskName: order.taskName }],
    taskSubcategory: order.taskSubcategory,
    parentOrderType: orders.get(order.parentOrderCode)?.taskType ?? '',
    parentOrderCode: order.parentOrderCode,
    payLockFlag: order.locked ? '1' : '0',
    sopFinish: !EDITABLE.includes(order.orderStatus),
    exitQualityInspectionFlag: order.exitCheck ? 1 : 0,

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

    ascentState: order.height ? 1 : 0,
    ascentHeightName: order.height,
    safeFactor: order.safeFactor,
    importantExplain: order.importantExplain ? JSON.stringify(order.importantExplain) : '',
    sopFile: briefing && {
      ...briefing,
      // Videos are played from their URL; other files are loaded by their code.
      attachCode: briefing.attachType === '0' ? getDownloadUrlCeph(briefing.attachCode) : briefing.attachCode,
      // Always an object, since the player lets the user skip ahead if there is no record.
      trainingRecordInfo: trainingOf(asker.work?.workOrderCode ?? order.orderCode, asker.user.id) ?? {
        playTime: 0,
        playFinish: '0',
      },
    },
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
    mainTechnicalManagerDomainName: project.technician.account,
    orderCreateUser: order.creator.name,
    orderCreateUserTel: order.creator.phone,
    orderCreateUserDomainName: order.creator.account,
    dutyAccount: STAFF.dutyDesk.domainAccount,

    needVisitTime: order.needVisitTime,
    confirmVisitTime: order.confirmVisitTime,
    needCompletionTime: order.needCompletionTime,
    appointment: isAppointed(order),
    payableState: order.dispatchCost > 0,
    orderDes: order.orderDes,
    acceptanceTime: accepted ? date(accepted.time) : '',
    materialItem: readBy(order, asker.user).includes(1) || !order.materials.length,
    logistic: readBy(order, asker.user).includes(2) || !order.parcels.length,
    priceMode: order.priceMode,

    ...factsOf(order, asker),
  } satisfies Partial<WorkOrderDetail>
}
