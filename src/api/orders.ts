import { endpoint } from './endpoint'
import { EVENT_URL, MOBILE_URL, ONSITE_URL, PHONE_URL } from './env'
import type { WatermarkConfig } from './records/camera'
import type {
  FailedAppointment,
  NewAppointment,
  OfOrder,
  OnlineAcceptance,
  OrderFile,
  OrderMenu,
  ParcelEvent,
  ProjectNotice,
  QuotaItem,
  ReturnReason,
  TaskTypeName,
} from './records/order'
import type { Rows } from './records/page'
import type {
  FeedbackTimeout,
  MaintainedProject,
  MaintenancePlan,
  NewMaintenance,
  OrderFeedback,
  PlannedTask,
  PoolItem,
  PoolOffer,
  PoolQuery,
  Reason,
  ServiceOrderDetail,
  ServiceOrderQuery,
  ServiceOrderRows,
} from './records/serviceOrder'

/** Before dispatch: whether the chosen executor takes a work order of this project for the first time (answer 1: the screen warns that an online acceptance will be needed) */
export const checkwork = endpoint<0 | 1, OfOrder & { operatorId: string }>(
  'GET',
  PHONE_URL + '/order/check-work',
  'status',
)
/** Whether the appointment and dispatch buttons show */
export const orderOperateFlag = endpoint<boolean | undefined, OfOrder>(
  'GET',
  MOBILE_URL + '/order/orderOperateFlag',
  'any',
)
/** Confirm the visit time */
export const confirmvisittime = endpoint<
  unknown,
  OfOrder & { confirmVisitTime: string; description: string }
>('POST', PHONE_URL + '/order/add/confirm-visit-time', 'status')
/** One-time notice flag of a `noticeType` (answer 1: the screen shows the notice) */
export const oneTimeNotice = endpoint<number, { noticeType: string }>(
  'GET',
  PHONE_URL + '/phone-app/search/oneTimeNotice',
  'status',
)
/** Return time and reason of a work order */
export const workorderReason = endpoint<ReturnReason, { workOrderCode: string }>(
  'GET',
  PHONE_URL + '/workorder/reason',
  'any',
)
/** Menu flags of a service order */
export const ordercheckordermenu = endpoint<OrderMenu, OfOrder>(
  'GET',
  PHONE_URL + '/phone-app/order-menu',
  'any',
)
/** Menu flags of an order's pages (project change, order attachments) */
export const ordercheckmenu = endpoint<OrderMenu, OfOrder>('GET', PHONE_URL + '/phone-app/menu', 'any')
/** Service-order detail, business category 10 */
export const orderProductDetail = endpoint<ServiceOrderDetail, OfOrder>(
  'GET',
  MOBILE_URL + '/order/product',
  'any',
)
/** Service-order detail, business category 20 */
export const orderProjectDetail = endpoint<ServiceOrderDetail, OfOrder>(
  'GET',
  MOBILE_URL + '/order/project',
  'status',
)
/** Service-order detail, business category 30 */
export const orderSellDetail = endpoint<ServiceOrderDetail, OfOrder>('GET', MOBILE_URL + '/order/sell', 'any')
/** Grab an order from the grab pool */
export const grabSubmitFn = endpoint<unknown, PoolOffer & { facilitatorId: string; engineerId: string }>(
  'POST',
  MOBILE_URL + '/version/grabSubmit',
  'code',
)
/** Detail of a grab-pool order; data: a list holding the order code */
export const grabDetailFn = endpoint<PoolOffer, string[]>('POST', MOBILE_URL + '/version/detail', 'any')
/** View an order task by `taskNo` (reply only logged) */
export const viewOrderTaskFn = endpoint<unknown, { taskNo: string }>(
  'GET',
  MOBILE_URL + '/version/viewOrderTask',
  'any',
  { quiet: true },
)
/** Support flag (`support`) of a category-30 order */
export const backSupport = endpoint('GET', MOBILE_URL + '/order/support/1', 'any')
/** Reason tree of a business scene */
export const reasonList = endpoint<Reason[] | null, { businessSceneCode: number }>(
  'GET',
  MOBILE_URL + '/basic-info/tree/',
  'status',
  {
    tail: (data) => String(data.businessSceneCode),
  },
)
/** Reason tree by code */
export const reasonList2 = endpoint<Reason[], { code: number }>(
  'GET',
  MOBILE_URL + '/basic-info/tree/',
  'status',
  {
    tail: (data) => String(data.code),
  },
)
/** Files of an order */
export const getfile = endpoint<OrderFile[], OfOrder>('GET', MOBILE_URL + '/order/getfile', 'status')
/** Sign for a service order */
export const signin = endpoint<unknown, OfOrder>('POST', MOBILE_URL + '/order/singin', 'status')
/** Reject an order */
export const reject = endpoint<unknown, OfOrder & { description: string }>(
  'POST',
  MOBILE_URL + '/order/singin-update',
  'status',
)
/** Time and reason of a returned acceptance */
export const rejectQuery = endpoint<{ creationTime: string; operateDes: string } | null, OfOrder>(
  'GET',
  MOBILE_URL + '/order/acceptance-return',
  'status',
)
/** Whether the order needs a check, with the project manager's or assistant's name and telephone */
export const isShouldCheck = endpoint<OnlineAcceptance, { workOrderCode?: string; orderCode?: string }>(
  'GET',
  MOBILE_URL + '/order/should-check',
  'any',
)
/** Service-order list of the provider, with totals */
export const adminList = endpoint<ServiceOrderRows, ServiceOrderQuery>(
  'POST',
  MOBILE_URL + '/version/admin-list',
  'status',
)
/** Page of the grab pool */
export const orderPage = endpoint<Rows<PoolItem>, PoolQuery>(
  'POST',
  MOBILE_URL + '/version/getGrabOrderPage',
  'code',
)
/** Task types (`taskType`, `taskTypeName`) for the list filters */
export const getTaskType = endpoint<TaskTypeName[], object>(
  'GET',
  MOBILE_URL + '/version/task-type',
  'status',
)
/** Search of service orders */
export const fuzzyList = endpoint<ServiceOrderRows, ServiceOrderQuery>(
  'POST',
  MOBILE_URL + '/version/fuzzy-list',
  'status',
)
/** Record a failed appointment */
export const appointmentFail = endpoint<unknown, FailedAppointment>(
  'POST',
  MOBILE_URL + '/order/appointmentFail',
  'status',
)
/** Make an appointment */
export const appointment = endpoint<unknown, NewAppointment>(
  'POST',
  MOBILE_URL + '/order/appointment',
  'status',
)
/** Appointment state of an order (the screens offer the appointment while `data` is false) */
export const appointmentStatus = endpoint<boolean, OfOrder>(
  'GET',
  MOBILE_URL + '/order/appointmentStatus',
  'any',
)
/** Watermark configuration of an order (`markTitle`, `itemList`) */
export const getWaterMarkConfig = endpoint<WatermarkConfig, OfOrder>(
  'GET',
  PHONE_URL + '/sop-feedback/waterMarkConfig',
  'any',
)
/** The provider's projects, by `facilitatorName` */
export const facilitatorOrder = endpoint<
  MaintainedProject[],
  { facilitatorName: string; projectName?: string; projectNo?: string; networkName?: string }
>('POST', ONSITE_URL + '/thirdpart/app/facilitator/order/project', 'code')
/** Record that the service information of an order was read (`showType`) */
export const serviceInfoIsRead = endpoint<unknown, OfOrder & { showType: number }>(
  'POST',
  MOBILE_URL + '/order/addReadRecord',
  'status',
)
/** Quota items (materials) of an order */
export const serviceInfoQuotaItem = endpoint<
  QuotaItem[],
  { projectNo: string; networkNo: string; taskNo: string }
>('GET', MOBILE_URL + '/order/quota-item-select', 'status')
/** Files of a child project by `networkNo` */
export const getfilePark = endpoint<OrderFile[], { networkNo: string }>(
  'GET',
  MOBILE_URL + '/order/getFilePark',
  'code',
)
/** Project notices of an order */
export const projectAppNoticeList = endpoint<ProjectNotice[], { projectNo: string }>(
  'POST',
  EVENT_URL + '/mobile/projectAppNotice/list',
  'status',
)
/** Parcel tracking by `trackingNum` (and `phone`) */
export const queryTackPackage = endpoint<{ data: ParcelEvent[] }, { trackingNum: string; phone?: string }>(
  'GET',
  MOBILE_URL + '/amShop/track/package',
  'code',
)
/** Completion feedback of a service order (`data` false: the screen shows the reply's message in a pop-up) */
export const feedback = endpoint<boolean, OrderFeedback>('POST', MOBILE_URL + '/orderfeedback/sub', 'status')
/** Whether the feedback is overdue (`isTimeOut`, `timeOut`, `needCompletionTime`) */
export const feedbackTimeout = endpoint<FeedbackTimeout, { orderCode: string }>(
  'GET',
  MOBILE_URL + '/orderfeedback/istimeout',
  'status',
)
/** Dismiss a work order with a reason (`id`, `reason`) */
export const subOrderDismiss = endpoint<unknown, { id: number | string; reason: string }>(
  'GET',
  MOBILE_URL + '/workorder/dismiss',
  'status',
)
/** Void a work order (an answer with `status` 1000 and `data` "sendMessageFail" counts as voided too) */
export const subOrderDelete = endpoint<unknown, { id: number | string }>(
  'DELETE',
  MOBILE_URL + '/workorder/cwork',
  'status',
  {
    tail: (data) => `?id=${encodeURIComponent(String(data.id))}`,
  },
)
/** Check before creating a maintenance order (`code` "013": `msg` holds a JSON text for a pop-up) */
export const getMaintenanceCheck = endpoint<
  MaintenancePlan,
  { projectNo: string; facilitatorName: string; facilitatorId: string }
>('GET', ONSITE_URL + '/thirdpart/app/facilitator/order/check', 'code')
/** Reasons for voiding an order */
export const getCancleScene = endpoint<Reason[], object>(
  'GET',
  ONSITE_URL + '/thirdpart/app/facilitator/order/scene/search',
  'code',
)
/** Create a maintenance order */
export const creatMaintenance = endpoint<unknown, NewMaintenance>(
  'POST',
  ONSITE_URL + '/thirdpart/app/facilitator/order/create',
  'code',
)
/** Business category and subclass of maintenance orders */
export const getBizCode = endpoint<{ businessCategoryId: string; businessSubclassId: string }, object>(
  'GET',
  ONSITE_URL + '/thirdpart/app/facilitator/order/getBizCode',
  'code',
)
/** Void an order with a reason */
export const orderCancleSubmit = endpoint<
  unknown,
  {
    taskNo: string
    cancelCode: string
    cancelReason: string
    facilitatorId: string
    facilitatorManager: string
  }
>('POST', ONSITE_URL + '/thirdpart/app/facilitator/order/cancle/submit', 'code')
/** SOP template of a maintenance order, by `id` */
export const sopPreview = endpoint<
  { mobilizationBeforeList: PlannedTask[] | null; templateTasks: PlannedTask[] | null },
  { id: string }
>('GET', ONSITE_URL + '/thirdpart/app/facilitator/order/selectTemplate', 'any')
/** Reasons for refusing an order (`data`: one text, reasons separated by commas) */
export const refusedOrderReason = endpoint<string, object>(
  'GET',
  MOBILE_URL + '/order/singin-update-reason',
  'status',
)
/** The user's business lines (filter drawers of order and project lists) */
export const queryUserBus = endpoint('GET', MOBILE_URL + '/version/query-user-bus', 'any')
