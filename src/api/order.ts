import { endpoint } from './endpoint'
import { EVENT_URL, MOBILE_URL, SERVER_URL } from './env'
import type { AmountChange, ChangeStep, NewAmountChange } from './records/change'
import type {
  AcceptanceBill,
  AcceptanceData,
  AcceptanceVersions,
  NewAcceptance,
  NewBill,
} from './records/acceptance'
import type { ExitInspection, ExitInspector, LeaveVideo, QualityResult } from './records/attendance'
import type { NewWatermarkPhoto, WatermarkConfig } from './records/camera'
import type { StepFeedback, TemplateStep } from './records/classicSop'
import type { FormOption } from './records/form'
import type {
  CallLog,
  CheckItem,
  ExamReminder,
  FailedAppointment,
  NewAppointment,
  NewProjectProblem,
  OnlineAcceptance,
  OrderFile,
  OrderMenu,
  ParcelEvent,
  ProjectNotice,
  ProjectProblem,
  QuotaItem,
  ReturnReason,
  TaskTypeName,
} from './records/order'
import type { Rows } from './records/page'
import type { KnownSerial, NewOrderSerial, OrderSerial } from './records/product'
import type {
  NewSopResult,
  NewTrainingRecord,
  NotApplicable,
  DeviceState,
  OverviewTask,
  PointFeedback,
  PointList,
  PointChoice,
  PointItem,
  Rectification,
  SopFile,
  SopQuery,
  SopTask,
  TaskList,
  TrainingRecord,
} from './records/sop'
import type {
  MaintainedProject,
  PoolItem,
  PoolOffer,
  PoolQuery,
  Reason,
  ServiceOrderDetail,
  ServiceOrderQuery,
  ServiceOrderRows,
} from './records/serviceOrder'
import type { TeamMember, WorkOrderQuery, WorkOrderRows } from './records/workOrder'
import type { ExamLabel, WeeklyExam } from './records/learning'
import * as implementKeys from './registry/implement'
import * as orderKeys from './registry/order'
import * as subOrderKeys from './registry/subOrder'

/** The service order that is meant. */
interface OfOrder {
  orderCode: string
}

/** Template and file versions of an order's acceptance feedback */
export const getFeedBackVersion = /* @__PURE__ */ endpoint<AcceptanceVersions, OfOrder>(
  'GET',
  orderKeys.getFeedBackVersion,
  'status',
)
/** Page of the provider's engineer team (executors, assistants) */
export const getEngineerTeamPage = /* @__PURE__ */ endpoint<
  Rows<TeamMember>,
  /** `searchOperator` "1": the executor too, first. */
  { pageNum: number; pageSize: number; orderCode: string; workOrderCode: string; searchOperator?: string }
>('POST', orderKeys.getEngineerTeamPage, 'code')
/** Before dispatch: whether the chosen executor takes a work order of this project for the first time (answer 1: the screen warns that an online acceptance will be needed) */
export const checkwork = /* @__PURE__ */ endpoint<0 | 1, OfOrder & { operatorId: string }>(
  'GET',
  orderKeys.checkwork,
  'status',
)
/** Whether the appointment and dispatch buttons show */
export const orderOperateFlag = /* @__PURE__ */ endpoint<boolean, OfOrder>(
  'GET',
  orderKeys.orderOperateFlag,
  'any',
)
/** Confirm the visit time */
export const confirmvisittime = /* @__PURE__ */ endpoint<
  unknown,
  OfOrder & { confirmVisitTime: string; description: string }
>('POST', orderKeys.confirmvisittime, 'status')
/** Record or list the product serial numbers of an order */
export const orderserialnumber = /* @__PURE__ */ endpoint<
  OrderSerial[] | Record<string, OrderSerial> | null,
  { orderCode: string } | NewOrderSerial
>('GET', orderKeys.orderserialnumber, 'status')
/** One-time notice flag of a `noticeType` (answer 1: the screen shows the notice) */
export const oneTimeNotice = /* @__PURE__ */ endpoint<number, { noticeType: string }>(
  'GET',
  orderKeys.oneTimeNotice,
  'status',
)
/** Last call record of the exit quality check */
export const searchphoneCallLog = /* @__PURE__ */ endpoint<{ telTime?: string } | null, OfOrder>(
  'GET',
  orderKeys.searchphoneCallLog,
  'status',
)
/** Start the exit quality inspection (answer `triggerLeave`) */
export const exitQualityInspection = /* @__PURE__ */ endpoint<
  ExitInspection,
  OfOrder & { triggerType?: number }
>('POST', orderKeys.exitQualityInspection, 'status')
/** State and handler of the exit quality inspection */
export const qualityResult = /* @__PURE__ */ endpoint<QualityResult, OfOrder>(
  'GET',
  orderKeys.qualityResult,
  'status',
)
/** Start the exit video call (answer: the call id) */
export const startCall = /* @__PURE__ */ endpoint(
  'POST',
  SERVER_URL + '/mobile-phone-app/mobile/phone-app/startCall',
  'code',
)
/** What has to be done before a service order's feedback */
export const checkItem = /* @__PURE__ */ endpoint<{ items: CheckItem[] }, OfOrder>(
  'GET',
  subOrderKeys.checkItem,
  'status',
)
/** Return time and reason of a work order */
export const workorderReason = /* @__PURE__ */ endpoint<ReturnReason, { workOrderCode: string }>(
  'GET',
  subOrderKeys.workorderReason,
  'any',
)
/** Menu flags of a service order */
export const ordercheckordermenu = /* @__PURE__ */ endpoint<OrderMenu, OfOrder>(
  'GET',
  orderKeys.ordercheckordermenu,
  'any',
)
/** Menu flags of an order's pages (project change, order attachments) */
export const ordercheckmenu = /* @__PURE__ */ endpoint<OrderMenu, OfOrder>(
  'GET',
  orderKeys.ordercheckmenu,
  'any',
)
/** Product (name, model) of a scanned serial number */
export const serialNumPro = /* @__PURE__ */ endpoint<KnownSerial, { serialNumber: string }>(
  'GET',
  orderKeys.serialNumPro,
  'status',
)
/** What has to be done before a work order's end */
export const workorder = /* @__PURE__ */ endpoint<{ items: CheckItem[] }, { workOrderCode: string }>(
  'GET',
  orderKeys.workorder,
  'status',
)
/** Complete a work order */
export const workordercomplete = /* @__PURE__ */ endpoint<
  unknown,
  OfOrder & { workOrderCode: string; updateFlag?: number }
>('POST', orderKeys.workordercomplete, 'status')
/** Record a call placed from an order; `feedbackFlag`: ask for another inspector */
export const phoneCallLog = /* @__PURE__ */ endpoint<ExitInspector | null, CallLog>(
  'POST',
  orderKeys.phoneCallLog,
  'status',
)
/** Page of work orders, with totals */
export const subTaskList = /* @__PURE__ */ endpoint<WorkOrderRows, WorkOrderQuery>(
  'POST',
  orderKeys.subTaskList,
  'status',
)
/** Service-order detail, business category 10 */
export const orderProductDetail = /* @__PURE__ */ endpoint<ServiceOrderDetail, OfOrder>(
  'GET',
  orderKeys.product,
  'any',
)
/** Service-order detail, business category 20 */
export const orderProjectDetail = /* @__PURE__ */ endpoint<ServiceOrderDetail, OfOrder>(
  'GET',
  orderKeys.project,
  'status',
)
/** Service-order detail, business category 30 */
export const orderSellDetail = /* @__PURE__ */ endpoint<ServiceOrderDetail, OfOrder>(
  'GET',
  orderKeys.sell,
  'any',
)
/** Grab an order from the grab pool */
export const grabSubmitFn = /* @__PURE__ */ endpoint<
  unknown,
  PoolOffer & { facilitatorId: string; engineerId: string }
>('POST', orderKeys.grabSubmit, 'code')
/** Detail of a grab-pool order; data: a list holding the order code */
export const grabDetailFn = /* @__PURE__ */ endpoint<PoolOffer, string[]>('POST', orderKeys.grabDetail, 'any')
/** View an order task by `taskNo` (reply only logged) */
export const viewOrderTaskFn = /* @__PURE__ */ endpoint<unknown, { taskNo: string }>(
  'GET',
  orderKeys.viewOrderTask,
  'any',
  { quiet: true },
)
/** Support flag (`support`) of a category-30 order */
export const backSupport = /* @__PURE__ */ endpoint('GET', orderKeys.supportCheck, 'any')
/** Reason tree of a business scene */
export const reasonList = /* @__PURE__ */ endpoint<Reason[] | null, { businessSceneCode: number }>(
  'GET',
  orderKeys.reasonList,
  'status',
  {
    tail: (data) => String(data.businessSceneCode),
  },
)
/** Reason tree by code */
export const reasonList2 = /* @__PURE__ */ endpoint<Reason[], { code: number }>(
  'GET',
  orderKeys.reasonList,
  'status',
  {
    tail: (data) => String(data.code),
  },
)
/** Acceptance feedback of a work order */
export const getUploadInfo = /* @__PURE__ */ endpoint<AcceptanceData, OfOrder & { workOrderCode?: string }>(
  'GET',
  orderKeys.uploadInfo,
  'status',
)
/** Sheet content and signatures before signing */
export const getSubmitBefore = /* @__PURE__ */ endpoint<AcceptanceBill, OfOrder>(
  'GET',
  orderKeys.getSubmitBefore,
  'status',
)
/** Sign the electronic acceptance sheet (answer: the sheet's file) */
export const updatePdf = /* @__PURE__ */ endpoint<string, NewBill>('POST', orderKeys.updatePdf, 'status')
/** Submit the electronic acceptance sheet */
export const submitOrderAccept = /* @__PURE__ */ endpoint<unknown, NewBill>(
  'POST',
  orderKeys.submitOrderAccept,
  'status',
)
/** Save the acceptance feedback in one batch */
export const uploadInfo = /* @__PURE__ */ endpoint<unknown, NewAcceptance>(
  'POST',
  orderKeys.uploadInfoUpdate,
  'status',
)
/** Files of an order */
export const getfile = /* @__PURE__ */ endpoint<OrderFile[], OfOrder>('GET', orderKeys.getfile, 'status')
/** Sign for a service order */
export const signin = /* @__PURE__ */ endpoint<unknown, OfOrder>('POST', orderKeys.signin, 'status')
/** Reject an order */
export const reject = /* @__PURE__ */ endpoint<unknown, OfOrder & { description: string }>(
  'POST',
  orderKeys.reject,
  'status',
)
/** Problem feedback of an order */
export const getFeedbackList = /* @__PURE__ */ endpoint<ProjectProblem[] | null, OfOrder>(
  'GET',
  orderKeys.feedbackList,
  'status',
)
/** Add a problem feedback */
export const projectOrderFeedback = /* @__PURE__ */ endpoint<unknown, NewProjectProblem>(
  'POST',
  orderKeys.projectOrderFeedback,
  'status',
)
/** Time and reason of a returned acceptance */
export const rejectQuery = /* @__PURE__ */ endpoint<
  { creationTime: string; operateDes: string } | null,
  OfOrder
>('GET', orderKeys.rejectQuery, 'status')
/** The classic steps of an order, as its template has them */
export const getOrderConfig = /* @__PURE__ */ endpoint<{ templateTasks: TemplateStep[] }, OfOrder>(
  'GET',
  implementKeys.getOrderConfig,
  'success',
)
/** Whether the order needs a check, with the project manager's or assistant's name and telephone */
export const isShouldCheck = /* @__PURE__ */ endpoint<
  OnlineAcceptance,
  { workOrderCode?: string; orderCode?: string }
>('GET', orderKeys.isShouldCheck, 'any')
/** Service-order list of the provider, with totals */
export const adminList = /* @__PURE__ */ endpoint<ServiceOrderRows, ServiceOrderQuery>(
  'POST',
  orderKeys.adminList,
  'status',
)
/** Page of the grab pool */
export const orderPage = /* @__PURE__ */ endpoint<Rows<PoolItem>, PoolQuery>(
  'POST',
  orderKeys.orderPage,
  'code',
)
/** Task types (`taskType`, `taskTypeName`) for the list filters */
export const getTaskType = /* @__PURE__ */ endpoint<TaskTypeName[], object>(
  'GET',
  orderKeys.getTaskType,
  'status',
)
/** Search of service orders */
export const fuzzyList = /* @__PURE__ */ endpoint<ServiceOrderRows, ServiceOrderQuery>(
  'POST',
  orderKeys.fuzzyList,
  'status',
)
/** Project-change list */
export const procjectChangeQuery = /* @__PURE__ */ endpoint('POST', orderKeys.procjectChangeQuery, 'status')
/** The provider's files for a project change */
export const procjectChangeUpload = /* @__PURE__ */ endpoint('POST', orderKeys.procjectChangeUpload, 'status')
/** Answer a project change */
export const procjectChangeCheck = /* @__PURE__ */ endpoint('POST', orderKeys.procjectChangeCheck, 'status')
/** Apply for a project change */
export const procjectChangeApply = /* @__PURE__ */ endpoint<unknown, NewAmountChange>(
  'POST',
  orderKeys.procjectChangeApply,
  'status',
)
/** Whether a change of the order is under audit */
export const onAudit = /* @__PURE__ */ endpoint('GET', orderKeys.onAudit, 'status')
/** Counts of project changes (`reading`, `pending`) */
export const procjectChangeNum = /* @__PURE__ */ endpoint('GET', orderKeys.procjectChangeNum, 'status')
/** Project-change detail */
export const procjectChangeDetail = /* @__PURE__ */ endpoint<AmountChange, { changeNo: string }>(
  'GET',
  orderKeys.procjectChangeDetail,
  'status',
)
/** Project-change history */
export const procjectChangeLog = /* @__PURE__ */ endpoint<ChangeStep[], { changeNo: string }>(
  'GET',
  orderKeys.procjectChangeLog,
  'status',
)
/** Check a scanned serial number (`isValid`, product name and model) */
export const newserialnum = /* @__PURE__ */ endpoint<
  { isValid: boolean; productName: string; productModel: string },
  { serialNumber: string; orderCode: string }
>('GET', orderKeys.newserialnum, 'status')
/** What was handed in for an order's classic steps */
export const getOrderFeedback = /* @__PURE__ */ endpoint<StepFeedback[], OfOrder>(
  'GET',
  orderKeys.getOrderFeedback,
  'status',
)
/** The same, for the page of what was put right */
export const getOrderFeedbackOgm = /* @__PURE__ */ endpoint<StepFeedback[], OfOrder>(
  'GET',
  orderKeys.getOrderFeedbackOgm,
  'status',
)
/** Whether the work order has been appraised */
export const workOrderAppraise = /* @__PURE__ */ endpoint<boolean, OfOrder & { workOrderCode: string }>(
  'GET',
  orderKeys.workOrderAppraise,
  'status',
)
/** Whether the order asks for an appraisal (answer 1) */
export const queryEvaluationByOrderCode = /* @__PURE__ */ endpoint<number, OfOrder>(
  'GET',
  orderKeys.queryEvaluationByOrderCode,
  'status',
)
/** The provider confirms a project change (its `data` is a JSON text) */
export const supplierConfirm = /* @__PURE__ */ endpoint('POST', orderKeys.supplierConfirm, 'status')
/** Configuration sub-lists (brands and others) */
export const getSublistByKey = /* @__PURE__ */ endpoint('POST', orderKeys.getSublistByKey, 'status')
/** Provinces and cities of a quotation */
export const getProvinceOrCity = /* @__PURE__ */ endpoint('GET', orderKeys.getProvinceOrCity, 'status')
/** Quotation detail, first version */
export const quotaOrderDetail = /* @__PURE__ */ endpoint('GET', orderKeys.quotaOrderDetail, 'status')
/** Create a quotation, first version */
export const createAuotaOrder = /* @__PURE__ */ endpoint('POST', orderKeys.createAuotaOrder, 'status')
/** Change a quotation, first version */
export const updateQuotaOrder = /* @__PURE__ */ endpoint('POST', orderKeys.updateQuotaOrder, 'status')
/** Quotation detail, second version */
export const quotaOrderDetailV2 = /* @__PURE__ */ endpoint('GET', orderKeys.quotaOrderDetailV2, 'status')
/** Create a quotation, second version */
export const createAuotaOrderV2 = /* @__PURE__ */ endpoint('POST', orderKeys.createAuotaOrderV2, 'status')
/** Change a quotation, second version */
export const updateQuotaOrderV2 = /* @__PURE__ */ endpoint('POST', orderKeys.updateQuotaOrderV2, 'status')
/** Record a failed appointment */
export const appointmentFail = /* @__PURE__ */ endpoint<unknown, FailedAppointment>(
  'POST',
  orderKeys.appointmentFail,
  'status',
)
/** Make an appointment */
export const appointment = /* @__PURE__ */ endpoint<unknown, NewAppointment>(
  'POST',
  orderKeys.appointment,
  'status',
)
/** Appointment state of an order (the screens offer the appointment while `data` is false) */
export const appointmentStatus = /* @__PURE__ */ endpoint<boolean, OfOrder>(
  'GET',
  orderKeys.appointmentStatus,
  'any',
)
/** The order's task list */
export const getOrderTaskList = /* @__PURE__ */ endpoint<
  TaskList,
  OfOrder & { type?: number; workOrderCode?: string }
>('GET', orderKeys.getTaskDetailed, 'status')
/** Watermark configuration of an order (`markTitle`, `itemList`) */
export const getWaterMarkConfig = /* @__PURE__ */ endpoint<WatermarkConfig, OfOrder>(
  'GET',
  orderKeys.getWaterMarkConfig,
  'any',
)
/** The provider's projects, by `facilitatorName` */
export const facilitatorOrder = /* @__PURE__ */ endpoint<
  MaintainedProject[],
  { facilitatorName: string; projectName?: string; projectNo?: string; networkName?: string }
>('POST', orderKeys.facilitatorOrder, 'code')
/** Record that the service information of an order was read (`showType`) */
export const serviceInfoIsRead = /* @__PURE__ */ endpoint<unknown, OfOrder & { showType: number }>(
  'POST',
  orderKeys.serviceInfoIsRead,
  'status',
)
/** Quota items (materials) of an order */
export const serviceInfoQuotaItem = /* @__PURE__ */ endpoint<
  QuotaItem[],
  { projectNo: string; networkNo: string; taskNo: string }
>('GET', orderKeys.serviceInfoQuotaItem, 'status')
/** Points of an SOP task (`taskNo`, `pointId`), with totals */
export const getPointList = /* @__PURE__ */ endpoint<PointList, { taskNo: string; pointId?: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-point/pointInfo',
  'status',
)
/** Save or submit a point's feedback */
export const toFeedback = /* @__PURE__ */ endpoint<unknown, PointFeedback>(
  'POST',
  SERVER_URL + '/order-work/sop-point/toFeedback',
  'status',
)
/** Device state by `carVin` */
export const getDstQualityState = /* @__PURE__ */ endpoint<DeviceState | null, { carVin: string }>(
  'GET',
  SERVER_URL + '/order-work/sop-point/getDstQualityState',
  'status',
)
/** Create a point */
export const pointCreate = /* @__PURE__ */ endpoint<unknown, { taskNo: string; pointNameList: string[] }>(
  'POST',
  SERVER_URL + '/order-work/sop-point/create',
  'status',
)
/** Change a point */
export const pointUpdate = /* @__PURE__ */ endpoint<unknown, { pointId: string; pointName: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-point/update',
  'status',
)
/** Delete a point */
export const pointDelete = /* @__PURE__ */ endpoint<unknown, { taskNo: string; pointId: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-point/del',
  'status',
)
/** SOP items of a task */
export const getSopList = /* @__PURE__ */ endpoint<SopTask[], SopQuery>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/getSop',
  'status',
)
/** Save one SOP item's result */
export const saveSopResult = /* @__PURE__ */ endpoint<SopFile, NewSopResult>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/save',
  'status',
)
/** Delete an SOP item's result */
export const deleteSopResult = /* @__PURE__ */ endpoint<unknown, { id: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/delete',
  'status',
)
/** Mark an SOP item not applicable */
export const notApplicableSopItem = /* @__PURE__ */ endpoint<unknown, NotApplicable>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/notApplicable',
  'status',
)
/** Page of the order's points (the camera's point switcher) */
export const getAllPointList = /* @__PURE__ */ endpoint<
  Rows<PointChoice>,
  { taskNo: string; pointName?: string; current: number; pageSize: number }
>('POST', SERVER_URL + '/order-work/sop-feedback/orderPoint', 'status')
/** Task overview of an order */
export const getOverview = /* @__PURE__ */ endpoint<
  OverviewTask[],
  { orderCode: string; workOrderCode?: string; type: 0 | 1 }
>('GET', SERVER_URL + '/order-work/sop-feedback/overview', 'status')
/** Task items of a point */
export const getItemOfPoint = /* @__PURE__ */ endpoint<PointItem[], { pointId: string }>(
  'GET',
  SERVER_URL + '/order-work/sop-feedback/pointItem',
  'status',
)
/** Clear the acceptance signatures */
export const clearAcceptSign = /* @__PURE__ */ endpoint<unknown, OfOrder>(
  'GET',
  SERVER_URL + '/mobile-phone-app/mobile/workorderfeedback/clearAcceptSign',
  'success',
)
/** Quotation lists of the scene solutions */
export const sceneSolutionQuote = /* @__PURE__ */ endpoint(
  'POST',
  SERVER_URL + '/order-check/quote/main/sceneSolutionQuote',
  'code',
)
/** Search the provider's quota pool */
export const searchSupplierQuoteQuotaPool = /* @__PURE__ */ endpoint(
  'POST',
  SERVER_URL + '/order-check/quote/main/searchSupplierQuoteQuotaPool',
  'code',
)
/** Detail of a child project by `networkNo` */
export const childProjectDetail = /* @__PURE__ */ endpoint('GET', orderKeys.childProjectDetail, 'code')
/** Sign for a child project's task order */
export const childProjectSignFor = /* @__PURE__ */ endpoint('POST', orderKeys.childProjectSignFor, 'status')
/** Appoint the project manager (`taskNo`, `engineerId`) */
export const childProjectFpmOffer = /* @__PURE__ */ endpoint('POST', orderKeys.childProjectFpmOffer, 'code')
/** Refuse a child project's task order */
export const childProjectReject = /* @__PURE__ */ endpoint('POST', orderKeys.childProjectReject, 'code')
/** List and search of child projects */
export const childProjectList = /* @__PURE__ */ endpoint('POST', orderKeys.childProjectList, 'code')
/** Files of a child project by `networkNo` */
export const getfilePark = /* @__PURE__ */ endpoint<OrderFile[], { networkNo: string }>(
  'GET',
  orderKeys.getfilePark,
  'code',
)
/** List of the weekly exams */
export const getexamList = /* @__PURE__ */ endpoint<Rows<WeeklyExam>, { pageNum: number; pageSize: number }>(
  'POST',
  orderKeys.getexamList,
  'code',
)
/** The user's exam label */
export const getexamLabel = /* @__PURE__ */ endpoint<ExamLabel, object>('GET', orderKeys.getexamLabel, 'code')
/** The user's exam records */
export const getdetailList = /* @__PURE__ */ endpoint<
  Rows<WeeklyExam>,
  { pageNum: number; pageSize: number }
>('POST', orderKeys.getdetailList, 'code')
/** Whether to remind the user of an exam (`isRemind`, `remindCode`, `releaseId`) */
export const recordCheck = /* @__PURE__ */ endpoint<ExamReminder, { userAccount: string }>(
  'POST',
  orderKeys.recordCheck,
  'code',
)
/** Rectification instructions of an item */
export const rectifyExplain = /* @__PURE__ */ endpoint<Rectification, { itemId: string }>(
  'GET',
  orderKeys.rectifyExplain,
  'status',
)
/** Whether an exit video call is needed (`data` with `success` true), with the callee (`userId`, `userName`, `token`, `phone`) */
export const leaveVideoCheck = /* @__PURE__ */ endpoint<LeaveVideo, { taskNo: string; projectNo: string }>(
  'POST',
  EVENT_URL + '/mobile-quzel/leave/video/check',
  'code',
)
/** Project notices of an order */
export const projectAppNoticeList = /* @__PURE__ */ endpoint<ProjectNotice[], { projectNo: string }>(
  'POST',
  EVENT_URL + '/mobile/projectAppNotice/list',
  'status',
)
/** The engineer's playing record of the order's briefing file (`playTime`, `playFinish`) */
export const trainingRecordInfo = /* @__PURE__ */ endpoint<
  TrainingRecord | null,
  { taskNo: string; engineerId: string }
>('GET', SERVER_URL + '/mobile-phone-app/trainingRecord/info', 'status')
/** Save that playing record (reply ignored) */
export const trainingRecordSave = /* @__PURE__ */ endpoint<unknown, NewTrainingRecord>(
  'POST',
  SERVER_URL + '/mobile-phone-app/trainingRecord/save',
  'any',
)
/** Mark an SOP task read (reply only logged) */
export const readSopTask = /* @__PURE__ */ endpoint<unknown, { taskNo: string; feedbackType: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/readSopTask',
  'any',
)
/** Options of a selection item of a task form */
export const commomUrl = /* @__PURE__ */ endpoint<FormOption[], { keyword: string; orderCode: string }>(
  'GET',
  SERVER_URL + '/mobile-phone-app/',
  'status',
  {
    tail: (_data, path = '') => path,
    sendsData: true,
  },
)
/** Mark tips read by `idList` (reply ignored) */
export const readInitial = /* @__PURE__ */ endpoint<unknown, { idList: string[] }>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/readInitial',
  'any',
)
/** Save a watermark photo taken without an order */
export const waterMarkPhotoSave = /* @__PURE__ */ endpoint<string | null, NewWatermarkPhoto>(
  'POST',
  SERVER_URL + '/mobile-phone-app/mobile/waterMarkPhoto/save',
  'status',
)
/** The user's last watermark photo */
export const getWaterMarkLastPhoto = /* @__PURE__ */ endpoint<string | null, object>(
  'GET',
  SERVER_URL + '/mobile-phone-app/mobile/waterMarkPhoto/getLastPhoto',
  'status',
)
/** Parcel tracking by `trackingNum` (and `phone`) */
export const queryTackPackage = /* @__PURE__ */ endpoint<
  { data: ParcelEvent[] },
  { trackingNum: string; phone?: string }
>('GET', MOBILE_URL + '/amShop/track/package', 'code')
