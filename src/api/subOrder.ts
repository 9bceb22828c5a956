import { endpoint } from './endpoint'
import type { AcceptanceExplanation } from './records/acceptance'
import type { InsuredPerson, NetworkSignIn, NetworkSignOut, PlaceReport, SignOut } from './records/attendance'
import type { LogDetail, LogItem, LogTemplate, NewLog, NewParkLog } from './records/log'
import type { Rows } from './records/page'
import type { TemporaryEngineer } from './records/person'
import type {
  DeliveryNote,
  InventoryProduct,
  KnownSerial,
  ManualProduct,
  MaterialDetail,
  NewOrderSerial,
  NewProductProblem,
  PhotoOfProduct,
  ProductProblem,
  RegisteredProduct,
  ScannedProduct,
  SiteSerial,
} from './records/product'
import type { NewQuantity, QuantityList, QuotedSolution } from './records/quantity'
import type {
  NewRepair,
  PartsUsed,
  Repair,
  RepairQuery,
  ReturnEvent,
  ServicePoint,
  SoldProduct,
} from './records/repair'
import type {
  MaintenancePlan,
  NewMaintenance,
  PlannedTask,
  FeedbackTimeout,
  OrderFeedback,
  Reason,
} from './records/serviceOrder'
import type { Debugging } from './records/sop'
import type {
  Assistant,
  AssistantChoice,
  Dispatch,
  Operator,
  OtherWorkOrder,
  WorkOrderDetail,
} from './records/workOrder'
import * as signKeys from './registry/sign'
import * as subOrderKeys from './registry/subOrder'

type SiteQuery = { networkNo: string; keyword: string; demandNo: string }

/** Product of a serial number, for a repair request */
export const searchNum = /* @__PURE__ */ endpoint<SoldProduct, { serialNum: string }>(
  'GET',
  subOrderKeys.searchnum,
  'code',
)
/** Create a repair request */
export const createRepair = /* @__PURE__ */ endpoint<unknown, NewRepair>(
  'POST',
  subOrderKeys.createRepair,
  'code',
)
/** Service points that take repairs */
export const getServivePoint = /* @__PURE__ */ endpoint<ServicePoint[] | null>(
  'GET',
  subOrderKeys.getServivePoint,
  'any',
)
/** Add a scanned serial number */
export const serialNumberAdd = /* @__PURE__ */ endpoint<unknown, NewOrderSerial>(
  'POST',
  subOrderKeys.serialNumber,
  'status',
)
/** Check a product serial number (`valided`, product name and model) */
export const verifyProductSapRepeat = /* @__PURE__ */ endpoint<KnownSerial, { serialNumber: string }>(
  'GET',
  subOrderKeys.productSerialNumberCheck,
  'status',
)
/** Whether the order is an event order (`data` true: the screen opens the work-order tab) */
export const getIsEvent = /* @__PURE__ */ endpoint<boolean, { orderCode: string }>(
  'GET',
  signKeys.getIsEvent,
  'any',
)
/** Work-order detail */
export const subOrderDetail = /* @__PURE__ */ endpoint<
  WorkOrderDetail,
  { id: string; orderCode?: string; operatorId?: string }
>('GET', subOrderKeys.subOrderDetail, 'status')
/** Debugging records and authorisation codes of a work order (`authCodeList`, `recordLst`) */
export const debugRecord = /* @__PURE__ */ endpoint<Debugging, { orderCode: string }>(
  'GET',
  subOrderKeys.debugRecord,
  'status',
)
/** Executors to choose from */
export const subOrderOperator = /* @__PURE__ */ endpoint<
  Operator[],
  { orderCode: string; firstBizId: string; secondBizId: string; supplierId: string }
>('POST', subOrderKeys.subOrderOperator, 'status')
/** Add a temporary engineer account */
export const addTempAttend = /* @__PURE__ */ endpoint<
  string,
  TemporaryEngineer & { orderCode: string; workOrderCode?: string; addType?: string }
>('POST', subOrderKeys.addTempAttend, 'code')
/** Save the assisting engineers of a work order */
export const supplieraddAttend = /* @__PURE__ */ endpoint<
  unknown,
  { workOrder: string; attendList: { attendId: string; attendName: string }[]; chainParkFlag?: string }
>('POST', subOrderKeys.supplieraddAttend, 'status')
/** Send a verification code to a temporary engineer's phone */
export const addTempAttendverification = /* @__PURE__ */ endpoint(
  'GET',
  subOrderKeys.addTempAttendverification,
  'status',
)
/** Change a temporary engineer account */
export const updateTemp = /* @__PURE__ */ endpoint<
  unknown,
  TemporaryEngineer & { id: string; engineerId: string }
>('POST', subOrderKeys.updateTemp, 'code')
/** Remove an engineer from the work */
export const deleteTemp = /* @__PURE__ */ endpoint<
  unknown,
  { engineerId: string; delType: number; workOrderCode?: string; orderCode?: string }
>('POST', subOrderKeys.deleteTemp, 'code')
/** Assisting engineers to choose from */
export const subOrderAttend = /* @__PURE__ */ endpoint<
  Assistant[],
  { orderCode: string; supplierId: string }
>('GET', subOrderKeys.subOrderAttend, 'status')
/** The provider's engineers, to choose assistants */
export const supplierTempList = /* @__PURE__ */ endpoint<
  AssistantChoice[],
  { keyword: string; workOrderCode: string }
>('POST', subOrderKeys.supplierTempList, 'status')
/** The same for chain-store projects */
export const supplierTempListPark = /* @__PURE__ */ endpoint<
  AssistantChoice[],
  { keyword: string; orderCode: string; workOrderCode: string }
>('POST', subOrderKeys.supplierTempListPark, 'status')
/** Dispatch: create the work orders of a service order */
export const subOrderCreate = /* @__PURE__ */ endpoint<unknown, Dispatch>(
  'POST',
  subOrderKeys.subOrderCreate,
  'status',
)
/** Dispatch: change them */
export const subOrderModify = /* @__PURE__ */ endpoint<unknown, Dispatch>(
  'POST',
  subOrderKeys.subOrderModify,
  'status',
)
/** Insured persons to choose from */
export const policySelect = /* @__PURE__ */ endpoint<
  InsuredPerson[],
  { workOrderCode: string; keyword: string }
>('GET', subOrderKeys.policySelect, 'status')
/** Completion feedback of a service order (`data` false: the screen shows the reply's message in a pop-up) */
export const feedback = /* @__PURE__ */ endpoint<boolean, OrderFeedback>(
  'POST',
  subOrderKeys.feedback,
  'status',
)
/** Whether the feedback is overdue (`isTimeOut`, `timeOut`, `needCompletionTime`) */
export const feedbackTimeout = /* @__PURE__ */ endpoint<FeedbackTimeout, { orderCode: string }>(
  'GET',
  subOrderKeys.feedbackTimeout,
  'status',
)
/** Problem feedback of an order */
export const problemList = /* @__PURE__ */ endpoint<
  ProductProblem[] | null,
  { orderCode: string } | { workOrderCode: string }
>('GET', subOrderKeys.problemList, 'status')
/** Dismiss a work order with a reason (`id`, `reason`) */
export const subOrderDismiss = /* @__PURE__ */ endpoint<unknown, { id: number | string; reason: string }>(
  'GET',
  subOrderKeys.subOrderDismiss,
  'status',
)
/** Void a work order (an answer with `status` 1000 and `data` "sendMessageFail" counts as voided too) */
export const subOrderDelete = /* @__PURE__ */ endpoint<unknown, { id: number | string }>(
  'DELETE',
  subOrderKeys.subOrderDelete,
  'status',
  {
    tail: (data) => `?id=${encodeURIComponent(String(data.id))}`,
  },
)
/** Submit a product problem feedback */
export const problemSubmit = /* @__PURE__ */ endpoint<unknown, NewProductProblem>(
  'POST',
  subOrderKeys.problemSubmit,
  'status',
)
/** Product inventory of a project network (`networkNo`) */
export const getInventory = /* @__PURE__ */ endpoint<{ list?: InventoryProduct[] }, { networkNo: string }>(
  'POST',
  subOrderKeys.getInventory,
  'status',
)
/** Whether every product of a network is written off (`data` "未全部核销" when not) */
export const verScanWriteOff = /* @__PURE__ */ endpoint<string, { networkNo: string }>(
  'POST',
  subOrderKeys.verScanWriteOff,
  'status',
)
/** Logistics of a product with its history */
export const getLogisticInfo = /* @__PURE__ */ endpoint<DeliveryNote, { searchId: string }>(
  'GET',
  subOrderKeys.getLogisticInfo,
  'status',
)
/** Service tasks and work quantities of an order */
export const getServiceTaskList = /* @__PURE__ */ endpoint<QuantityList, { orderCode: string }>(
  'GET',
  subOrderKeys.getServiceTaskList,
  'status',
)
/** Save the work quantities */
export const serviceTaskEdit = /* @__PURE__ */ endpoint<unknown, NewQuantity[]>(
  'POST',
  subOrderKeys.serviceTaskEdit,
  'status',
)
/** Sign out of a work order */
export const signOut = /* @__PURE__ */ endpoint<unknown, SignOut>('POST', subOrderKeys.signOut, 'status')
/** List of repair requests */
export const searchProductMaintenance = /* @__PURE__ */ endpoint<Rows<Repair>, RepairQuery>(
  'POST',
  subOrderKeys.searchProductMaintenance,
  'code',
)
/** Repair-request detail */
export const getProductMaintenanceDetail = /* @__PURE__ */ endpoint<Repair, { id: string }>(
  'POST',
  subOrderKeys.getProductMaintenanceDetail,
  'code',
)
/** Logistics of a repair (`logisticNo`) */
export const getLogisticInfosb = /* @__PURE__ */ endpoint<
  ReturnEvent[] | null,
  { logisticNo: string; rpentInfo: 2 }
>('POST', subOrderKeys.getLogisticInfosb, 'code')
/** Appraisal QR code of a work order (`data`: the address to encode) */
export const getQRCode = /* @__PURE__ */ endpoint<string, { code: string }>(
  'GET',
  subOrderKeys.getQRCode,
  'status',
)
/** Check before creating a maintenance order (`code` "013": `msg` holds a JSON text for a pop-up) */
export const getMaintenanceCheck = /* @__PURE__ */ endpoint<
  MaintenancePlan,
  { projectNo: string; facilitatorName: string; facilitatorId: string }
>('GET', subOrderKeys.getMaintenanceCheck, 'code')
/** Reasons for voiding an order */
export const getCancleScene = /* @__PURE__ */ endpoint<Reason[], object>(
  'GET',
  subOrderKeys.getCancleScene,
  'code',
)
/** Create a maintenance order */
export const creatMaintenance = /* @__PURE__ */ endpoint<unknown, NewMaintenance>(
  'POST',
  subOrderKeys.creatMaintenance,
  'code',
)
/** Business category and subclass of maintenance orders */
export const getBizCode = /* @__PURE__ */ endpoint<
  { businessCategoryId: string; businessSubclassId: string },
  object
>('GET', subOrderKeys.getBizCode, 'code')
/** Void an order with a reason */
export const orderCancleSubmit = /* @__PURE__ */ endpoint<
  unknown,
  {
    taskNo: string
    cancelCode: string
    cancelReason: string
    facilitatorId: string
    facilitatorManager: string
  }
>('POST', subOrderKeys.orderCancleSubmit, 'code')
/** SOP template of a maintenance order, by `id` */
export const sopPreview = /* @__PURE__ */ endpoint<
  { mobilizationBeforeList: PlannedTask[] | null; templateTasks: PlannedTask[] | null },
  { id: string }
>('GET', subOrderKeys.sopPreview, 'any')
/** Page of an order's construction logs */
export const orderCodeWorkLogList = /* @__PURE__ */ endpoint<
  Rows<LogItem>,
  { pageNum: number; pageSize: number; orderCode?: string; workOrderCode?: string; demandNo: string }
>('POST', subOrderKeys.orderCodeWorkLogList, 'code')
/** Page of the engineers' logs */
export const engineerWorkLogQueryPage = /* @__PURE__ */ endpoint(
  'POST',
  subOrderKeys.engineerWorkLogQueryPage,
  'status',
)
/** Counts of logs, photos, projects and areas */
export const engineerWorkLogGetLogCount = /* @__PURE__ */ endpoint(
  'POST',
  subOrderKeys.engineerWorkLogGetLogCount,
  'status',
)
/** Engineers who wrote logs (drop-down search) */
export const engineerWorkLogEnginee = /* @__PURE__ */ endpoint(
  'POST',
  subOrderKeys.engineerWorkLogEnginee,
  'status',
)
/** Product list of an order */
export const getInventoryNew = /* @__PURE__ */ endpoint<InventoryProduct[] | null, SiteQuery>(
  'GET',
  subOrderKeys.getInventoryNew,
  'status',
)
/** Add or change a product by hand */
export const manualCreate = /* @__PURE__ */ endpoint<unknown, ManualProduct>(
  'POST',
  subOrderKeys.manualCreate,
  'status',
)
/** Check scanned serial numbers */
export const checkSerialNum = /* @__PURE__ */ endpoint<ScannedProduct | null, SiteSerial>(
  'POST',
  subOrderKeys.checkSerialNum,
  'status',
)
/** Bind product photos to the scanned products */
export const bindPhotos = /* @__PURE__ */ endpoint<unknown, PhotoOfProduct>(
  'GET',
  subOrderKeys.bindPhotos,
  'status',
)
/** Products entered by hand */
export const getManualList = /* @__PURE__ */ endpoint<RegisteredProduct[] | null, SiteQuery>(
  'GET',
  subOrderKeys.getManualList,
  'status',
)
/** Product detail */
export const getProductDetail = /* @__PURE__ */ endpoint<
  MaterialDetail,
  { productName: string; productModel: string; networkNo: string; materialCode: string }
>('POST', subOrderKeys.getProductDetail, 'status')
/** Daily-log template by type */
export const getTemplateByType = /* @__PURE__ */ endpoint<
  LogTemplate,
  { projectNo: string; taskType: string; chainParkFlag: number }
>('GET', subOrderKeys.getTemplateByType, 'code')
/** Add a daily log */
export const addCustomWorkLog = /* @__PURE__ */ endpoint<string, NewLog>(
  'POST',
  subOrderKeys.addCustomWorkLog,
  'code',
)
/** Daily-log detail */
export const tOrderCodeWorkLogDetail = /* @__PURE__ */ endpoint<LogDetail, { id: string }>(
  'GET',
  subOrderKeys.tOrderCodeWorkLogDetail,
  'code',
)
/** One log of the statistics, with the previous and next (`preId`, `nextId`) */
export const engineerWorkLogInfo = /* @__PURE__ */ endpoint(
  'POST',
  subOrderKeys.engineerWorkLogInfo,
  'status',
)
/** The engineer's other running work orders, to finish together */
export const findOtherOrder = /* @__PURE__ */ endpoint<OtherWorkOrder[], { workOrderCode: string }>(
  'GET',
  subOrderKeys.findOtherOrder,
  'status',
)
/** End those other work orders */
export const endOtherWorkOrder = /* @__PURE__ */ endpoint<unknown, { workOrderCode: string }>(
  'GET',
  subOrderKeys.endOtherWorkOrder,
  'status',
)
/** Whether the work quantities may be submitted */
export const getSubmitLimit = /* @__PURE__ */ endpoint<
  boolean,
  { orderCode: string } | { workOrderCode: string }
>('GET', subOrderKeys.getSubmitLimit, 'status')
/** Create the provider's to-do after a dispatch (reply only logged) */
export const generateSupplierBacklog = /* @__PURE__ */ endpoint<
  unknown,
  { orderCode: string; engineerId: string }
>('GET', subOrderKeys.generateSupplierBacklog, 'any', { quiet: true })
/** Detail of a network */
export const getNetworkDetail = /* @__PURE__ */ endpoint('GET', subOrderKeys.getNetworkDetail, 'code')
/** Page of a network's task orders */
export const getTaskByNetwork = /* @__PURE__ */ endpoint('POST', subOrderKeys.getTaskByNetwork, 'code')
/** Result pictures and files */
export const getPicResultList = /* @__PURE__ */ endpoint('POST', subOrderKeys.getPicResultList, 'code')
/** Task types for the filter (entries with `dataState` "1" are shown) */
export const getTaskTypeList = /* @__PURE__ */ endpoint('POST', subOrderKeys.getTaskTypeList, 'code')
/** Task-order detail */
export const getTaskOrderDetail = /* @__PURE__ */ endpoint('GET', subOrderKeys.getTaskOrderDetail, 'code')
/** Act on a task order (save, submit, ask for a delay) */
export const operateOrderPark = /* @__PURE__ */ endpoint('POST', subOrderKeys.operateOrderPark, 'code')
/** Insured persons for a network sign-in */
export const policySelectPark = /* @__PURE__ */ endpoint<
  InsuredPerson[],
  { orderCode: string; supplierId: string; keyword: string }
>('GET', subOrderKeys.policySelectPark, 'code')
/** Sign in at a network */
export const networkSignIn = /* @__PURE__ */ endpoint<unknown, NetworkSignIn>(
  'POST',
  subOrderKeys.networkSignIn,
  'code',
)
/** Sign out of a network */
export const networkSignOut = /* @__PURE__ */ endpoint<unknown, NetworkSignOut>(
  'POST',
  subOrderKeys.networkSignOut,
  'code',
)
/** The network's pictures, to choose acceptance pictures */
export const getAllFile = /* @__PURE__ */ endpoint('GET', subOrderKeys.getAllFile, 'code')
/** Hand the network's acceptance to the project manager */
export const acceptFpm = /* @__PURE__ */ endpoint('POST', subOrderKeys.acceptFpm, 'code')
/** Acceptance detail of a network */
export const getAcceptDetail = /* @__PURE__ */ endpoint('GET', subOrderKeys.getAcceptDetail, 'code')
/** Work quantities as the project manager sees them */
export const newTaskDetails = /* @__PURE__ */ endpoint<QuantityList, { orderCode: string }>(
  'GET',
  subOrderKeys.newTaskDetails,
  'code',
)
/** Whether signing out now is abnormal (`data` true: the screen warns first) */
export const signOutCheck = /* @__PURE__ */ endpoint<boolean, { workOrderCode: string }>(
  'GET',
  subOrderKeys.signOutCheck,
  'status',
)
/** Add a daily log of a chain-store project */
export const addCustomWorkLogChainPark = /* @__PURE__ */ endpoint<unknown, NewParkLog>(
  'POST',
  subOrderKeys.addCustomWorkLogChainPark,
  'code',
)
/** Acceptance explanations by task type (`taskType`, `explainInfo`) */
export const acceptExplainInfo = /* @__PURE__ */ endpoint<
  AcceptanceExplanation[],
  { taskNo: string; taskType: string }
>('GET', subOrderKeys.acceptExplainInfo, 'status')
/** Quotation items of a network (`quoteSolutionItems`) */
export const quoteItemList = /* @__PURE__ */ endpoint<
  { quoteSolutionItems: QuotedSolution[] | null } | null,
  { networkNo: string }
>('GET', subOrderKeys.quoteItemList, 'status')
/** Reasons for refusing an order (`data`: one text, reasons separated by commas) */
export const refusedOrderReason = /* @__PURE__ */ endpoint<string, object>(
  'GET',
  subOrderKeys.refusedOrderReason,
  'status',
)
/** Save the spare-part registration form */
export const saveReplace = /* @__PURE__ */ endpoint<unknown, PartsUsed>(
  'POST',
  subOrderKeys.saveReplace,
  'status',
)
/** Report that the site address is wrong */
export const updateNetworkAddressInfo = /* @__PURE__ */ endpoint<unknown, PlaceReport>(
  'POST',
  subOrderKeys.updateNetworkAddressInfo,
  'status',
)
