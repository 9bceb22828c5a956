import { endpoint } from './endpoint'
import { BASE_URL, MOBILE_URL, ONSITE_URL, PHONE_URL } from './env'
import type {
  Board,
  BoardQuery,
  Contract,
  ExportedFile,
  Grouping,
  InvoiceTitle,
  JointInvoice,
  ProjectInvoice,
  SettledOrder,
  SettlementDetail,
  SettlementRow,
  WaitingSettlement,
} from './records/finance'
import type { BusinessCategory } from './records/order'
import type { Rows } from './records/page'

/** Settlements waiting for an invoice; one of them, with all that belongs to it, by `settlementNo` */
export const waitBillList = endpoint<
  Rows<WaitingSettlement>,
  { firstBusCode: BusinessCategory; current: number; pageSize: number; settlementNo?: string }
>('POST', PHONE_URL + '/phone-app/wait-invoice', 'status')
/** The payer's invoice data */
export const invoiceInfo = endpoint<InvoiceTitle | null, { paymentBody: string }>(
  'GET',
  PHONE_URL + '/phone-app/pay-company-query',
  'status',
)
/** Submit the invoices for a project's settlement */
export const replyinvoice = endpoint<unknown, ProjectInvoice>(
  'POST',
  PHONE_URL + '/phone-app/project-invoice/submit',
  'status',
)
/** Submit the invoices for settlements of products or sales */
export const submitBill = endpoint<unknown, JointInvoice>(
  'POST',
  MOBILE_URL + '/workspace/addinvoice',
  'status',
)
/** Invoices that are still to be handed in; no page asks for them */
export const backlogList = endpoint('POST', MOBILE_URL + '/workspace/invoice', 'any')
/** Whether an invoice's number can be used; no page asks for it */
export const hanInvoiceCode = endpoint('GET', MOBILE_URL + '/workspace/checkcode', 'any')
/** Whether an invoice is genuine; no page asks for it */
export const invoiceValide = endpoint('POST', MOBILE_URL + '/workspace/invoice-verification', 'any')
/** The addresses of a settlement's orders as a file */
export const getAddress = endpoint<
  { url: string; fileName: string; thumbnailUrl: string } | null,
  (SettledOrder & { invoiceCode: string })[]
>('POST', BASE_URL + '/thirdparty/bpm-webservice/export', 'any')
/** Settlements by state: codes joined by "," */
export const settlementList = endpoint<
  Rows<SettlementRow>,
  { pageNum: number; pageSize: number; keyword: string; conditionCode: string }
>('POST', MOBILE_URL + '/phone-app/search/settlementList', 'status')
/** One settlement with its way and its invoices */
export const settlementDetail = endpoint<SettlementDetail, { settlementNo: string; conditionCode: string }>(
  'POST',
  MOBILE_URL + '/phone-app/search/settlementDetail',
  'status',
)
/** Contracts waiting for a seal */
export const contractList = endpoint<Rows<Contract>, { current: number; pageSize: number }>(
  'POST',
  MOBILE_URL + '/workspace/contract/query',
  'status',
)
/** The address of the signing page */
export const electronicSign = endpoint<string, { code: string }>(
  'POST',
  MOBILE_URL + '/workspace/contract/e-sign/supplier-sign',
  'status',
)
/** The service provider's data board */
export const getDataBoardDetail = endpoint<Board, BoardQuery & { groupType: Grouping }>(
  'POST',
  ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/dataBoardDetail',
  'success',
)
/** Excel export */
export const exportExcel = endpoint<unknown, BoardQuery & { excelTypeList: string[] }>(
  'POST',
  ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/exportExcel',
  'code',
)
/** The exported files */
export const exportExcelLog = endpoint<
  Rows<ExportedFile>,
  { pageNum: number; pageSize: number; createUser: string; facilitatorId: string }
>('POST', ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/exportExcelLog', 'code')
