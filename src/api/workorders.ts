import { endpoint } from './endpoint'
import { EVENT_URL, MOBILE_URL, PHONE_URL, SERVER_URL } from './env'
import type { CheckItem, OfOrder } from './records/order'
import type { Rows } from './records/page'
import type { ServiceHistory } from './records/person'
import type {
  Assistant,
  AssistantChoice,
  Dispatch,
  Operator,
  OtherWorkOrder,
  TeamMember,
  WorkOrderDetail,
  WorkOrderQuery,
  WorkOrderRows,
} from './records/workOrder'

/** Page of the provider's engineer team (executors, assistants) */
export const getEngineerTeamPage = endpoint<
  Rows<TeamMember>,
  /** `searchOperator` "1": the executor too, first. */
  { pageNum: number; pageSize: number; orderCode: string; workOrderCode: string; searchOperator?: string }
>('POST', MOBILE_URL + '/supplier-temp/getEngineerTeamPage', 'code')
/** What has to be done before a service order's feedback */
export const checkItem = endpoint<{ items: CheckItem[] }, OfOrder>(
  'GET',
  PHONE_URL + '/phone-app/order/check/item',
  'status',
)
/** What has to be done before a work order's end */
export const workorder = endpoint<{ items: CheckItem[] }, { workOrderCode: string }>(
  'GET',
  PHONE_URL + '/phone-app/work-order/check/item',
  'status',
)
/** Complete a work order */
export const workordercomplete = endpoint<unknown, OfOrder & { workOrderCode: string; updateFlag?: number }>(
  'POST',
  PHONE_URL + '/phone-app/work-order/complete',
  'status',
)
/** Page of work orders, with totals */
export const subTaskList = endpoint<WorkOrderRows, WorkOrderQuery>(
  'POST',
  MOBILE_URL + '/workorder/workpage',
  'status',
)
/** Whether the work order has been appraised */
export const workOrderAppraise = endpoint<boolean, OfOrder & { workOrderCode: string }>(
  'GET',
  PHONE_URL + '/work-order-appraise',
  'status',
)
/** Whether the order asks for an appraisal (answer 1) */
export const queryEvaluationByOrderCode = endpoint<number, OfOrder>(
  'GET',
  MOBILE_URL + '/workorder/evaluation/queryByOrderCode',
  'status',
)
/** The engineer's service history with the app */
export const engineerServiceProcess = endpoint<ServiceHistory | null, object>(
  'POST',
  MOBILE_URL + '/satisfaction/myServiceProcess',
  'status',
)
/** Whether the order is an event order (`data` true: the screen opens the work-order tab) */
export const getIsEvent = endpoint<boolean, { orderCode: string }>(
  'GET',
  EVENT_URL + '/maintenance/event-by-orderCode',
  'any',
)
/** Work-order detail */
export const subOrderDetail = endpoint<
  WorkOrderDetail,
  { id: string; orderCode?: string; operatorId?: string }
>('GET', MOBILE_URL + '/workorder/detail', 'status')
/** Executors to choose from */
export const subOrderOperator = endpoint<
  Operator[],
  { orderCode: string; firstBizId: string; secondBizId: string; supplierId: string }
>('POST', MOBILE_URL + '/workorder/operator', 'status')
/** Save the assisting engineers of a work order */
export const supplieraddAttend = endpoint<
  unknown,
  { workOrder: string; attendList: { attendId: string; attendName: string }[]; chainParkFlag?: string }
>('POST', MOBILE_URL + '/supplier-temp/add-attend', 'status')
/** Assisting engineers to choose from */
export const subOrderAttend = endpoint<Assistant[], { orderCode: string; supplierId: string }>(
  'GET',
  MOBILE_URL + '/workorder/attend',
  'status',
)
/** The provider's engineers, to choose assistants */
export const supplierTempList = endpoint<AssistantChoice[], { keyword: string; workOrderCode: string }>(
  'POST',
  MOBILE_URL + '/supplier-temp/list',
  'status',
)
/** The same for chain-store projects */
export const supplierTempListPark = endpoint<
  AssistantChoice[],
  { keyword: string; orderCode: string; workOrderCode: string }
>('POST', MOBILE_URL + '/supplier-temp/list-park', 'status')
/** Dispatch: create the work orders of a service order */
export const subOrderCreate = endpoint<unknown, Dispatch>('POST', MOBILE_URL + '/workorder/aworks', 'status')
/** Dispatch: change them */
export const subOrderModify = endpoint<unknown, Dispatch>('POST', MOBILE_URL + '/workorder/uworks', 'status')
/** Appraisal QR code of a work order (`data`: the address to encode) */
export const getQRCode = endpoint<string, { code: string }>(
  'GET',
  SERVER_URL + '/order-check/on-line-order/appraise-qrcode',
  'status',
)
/** The engineer's other running work orders, to finish together */
export const findOtherOrder = endpoint<OtherWorkOrder[], { workOrderCode: string }>(
  'GET',
  PHONE_URL + '/phone-app/work-order/findOtherOrder',
  'status',
)
/** End those other work orders */
export const endOtherWorkOrder = endpoint<unknown, { workOrderCode: string }>(
  'GET',
  PHONE_URL + '/phone-app/endOtherWorkOrder',
  'status',
)
/** Create the provider's to-do after a dispatch (reply only logged) */
export const generateSupplierBacklog = endpoint<unknown, { orderCode: string; engineerId: string }>(
  'GET',
  MOBILE_URL + '/workorder/generateSupplierBacklog',
  'any',
  { quiet: true },
)
