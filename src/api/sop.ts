import { endpoint } from './endpoint'
import { MOBILE_URL, PHONE_URL, SERVER_URL } from './env'
import type { StepContent, StepFeedback, StepQuery, StepReading, TemplateStep } from './records/classicSop'
import type { FormOption } from './records/form'
import type { OfOrder } from './records/order'
import type { Rows } from './records/page'
import type {
  Debugging,
  DeviceState,
  NewSopResult,
  NewTrainingRecord,
  NotApplicable,
  OverviewTask,
  PointChoice,
  PointFeedback,
  PointItem,
  PointList,
  Rectification,
  SopFile,
  SopQuery,
  SopTask,
  TaskList,
  TrainingRecord,
} from './records/sop'

/** One classic step of an order, with what was saved of it */
export const getConfigTask = endpoint<StepContent, StepQuery>(
  'GET',
  MOBILE_URL + '/sop-feedback/getConfigTask',
  'status',
)
/** How far a work order's classic steps are, in percent */
export const getProgress = endpoint<number, { workOrderCode: string; orderCode: string }>(
  'GET',
  MOBILE_URL + '/sop-feedback/progress',
  'status',
)
/** Saves a classic step or hands it in; the text comes from `encodeStep` */
export const taskSave = endpoint<unknown, { encryptJson: string }>(
  'POST',
  MOBILE_URL + '/sop-feedback/add-encrypt',
  'status',
)
/** Something of a reading step was read */
export const taskRead = endpoint<unknown, StepReading>('POST', MOBILE_URL + '/sop-feedback/read', 'status')
/** The classic steps of an order, as its template has them */
export const getOrderConfig = endpoint<{ templateTasks: TemplateStep[] }, OfOrder>(
  'GET',
  MOBILE_URL + '/sop-feedback/order-config',
  'success',
)
/** What was handed in for an order's classic steps */
export const getOrderFeedback = endpoint<StepFeedback[], OfOrder>(
  'GET',
  PHONE_URL + '/sop-feedback/getOrderFeedback',
  'status',
)
/** The same, for the page of what was put right */
export const getOrderFeedbackOgm = endpoint<StepFeedback[], OfOrder>(
  'GET',
  SERVER_URL + '/order-work/sop-feedback/getOrderFeedback',
  'status',
)
/** The order's task list */
export const getOrderTaskList = endpoint<TaskList, OfOrder & { type?: number; workOrderCode?: string }>(
  'GET',
  SERVER_URL + '/order-work/sop-feedback/task-list',
  'status',
)
/** Points of an SOP task (`taskNo`, `pointId`), with totals */
export const getPointList = endpoint<PointList, { taskNo: string; pointId?: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-point/pointInfo',
  'status',
)
/** Save or submit a point's feedback */
export const toFeedback = endpoint<unknown, PointFeedback>(
  'POST',
  SERVER_URL + '/order-work/sop-point/toFeedback',
  'status',
)
/** Device state by `carVin` */
export const getDstQualityState = endpoint<DeviceState | null, { carVin: string }>(
  'GET',
  SERVER_URL + '/order-work/sop-point/getDstQualityState',
  'status',
)
/** Create a point */
export const pointCreate = endpoint<unknown, { taskNo: string; pointNameList: string[] }>(
  'POST',
  SERVER_URL + '/order-work/sop-point/create',
  'status',
)
/** Change a point */
export const pointUpdate = endpoint<unknown, { pointId: string; pointName: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-point/update',
  'status',
)
/** Delete a point */
export const pointDelete = endpoint<unknown, { taskNo: string; pointId: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-point/del',
  'status',
)
/** SOP items of a task */
export const getSopList = endpoint<SopTask[], SopQuery>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/getSop',
  'status',
)
/** Save one SOP item's result */
export const saveSopResult = endpoint<SopFile, NewSopResult>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/save',
  'status',
)
/** Delete an SOP item's result */
export const deleteSopResult = endpoint<unknown, { id: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/delete',
  'status',
)
/** Mark an SOP item not applicable */
export const notApplicableSopItem = endpoint<unknown, NotApplicable>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/notApplicable',
  'status',
)
/** Page of the order's points (the camera's point switcher) */
export const getAllPointList = endpoint<
  Rows<PointChoice>,
  { taskNo: string; pointName?: string; current: number; pageSize: number }
>('POST', SERVER_URL + '/order-work/sop-feedback/orderPoint', 'status')
/** Task overview of an order */
export const getOverview = endpoint<
  OverviewTask[],
  { orderCode: string; workOrderCode?: string; type: 0 | 1 }
>('GET', SERVER_URL + '/order-work/sop-feedback/overview', 'status')
/** Task items of a point */
export const getItemOfPoint = endpoint<PointItem[], { pointId: string }>(
  'GET',
  SERVER_URL + '/order-work/sop-feedback/pointItem',
  'status',
)
/** Rectification instructions of an item */
export const rectifyExplain = endpoint<Rectification, { itemId: string }>(
  'GET',
  SERVER_URL + '/order-work/sop-feedback/rectifyExplain',
  'status',
)
/** The engineer's playing record of the order's briefing file (`playTime`, `playFinish`) */
export const trainingRecordInfo = endpoint<TrainingRecord | null, { taskNo: string; engineerId: string }>(
  'GET',
  SERVER_URL + '/mobile-phone-app/trainingRecord/info',
  'status',
)
/** Save that playing record (reply ignored) */
export const trainingRecordSave = endpoint<unknown, NewTrainingRecord>(
  'POST',
  SERVER_URL + '/mobile-phone-app/trainingRecord/save',
  'any',
)
/** Mark an SOP task read (reply only logged) */
export const readSopTask = endpoint<unknown, { taskNo: string; feedbackType: string }>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/readSopTask',
  'any',
)
/** Options of a selection item of a task form */
export const commomUrl = endpoint<FormOption[], { keyword: string; orderCode: string }>(
  'GET',
  SERVER_URL + '/mobile-phone-app/',
  'status',
  {
    tail: (_data, path = '') => path,
    sendsData: true,
  },
)
/** Mark tips read by `idList` (reply ignored) */
export const readInitial = endpoint<unknown, { idList: string[] }>(
  'POST',
  SERVER_URL + '/order-work/sop-feedback/readInitial',
  'any',
)
/** Debugging records and authorisation codes of a work order (`authCodeList`, `recordLst`) */
export const debugRecord = endpoint<Debugging, { orderCode: string }>(
  'GET',
  MOBILE_URL + '/workorder/debug-record',
  'status',
)
