import { endpoint } from './endpoint'
import { BASE_URL, MOBILE_URL, ONSITE_URL, PHONE_URL } from './env'

/** Contracts waiting for a seal */
export const contractList = endpoint('POST', MOBILE_URL + '/workspace/contract/query', 'status')
/** The address of the signing page */
export const electronicSign = endpoint(
  'POST',
  MOBILE_URL + '/workspace/contract/e-sign/supplier-sign',
  'status',
)
/** The service provider's data board */
export const getDataBoardDetail = endpoint(
  'POST',
  ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/dataBoardDetail',
  'success',
)
/** Excel export */
export const exportExcel = endpoint(
  'POST',
  ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/exportExcel',
  'code',
)
/** The exported files */
export const exportExcelLog = endpoint(
  'POST',
  ONSITE_URL + '/thirdpart/appFacilitatorDataBoard/exportExcelLog',
  'code',
)
/** Submit an invoice for project orders */
export const replyinvoice = endpoint('POST', PHONE_URL + '/phone-app/project-invoice/submit', 'status')
/** Export a file of an invoice (answer `data` with `url` and `fileName`) */
export const getAddress = endpoint('POST', BASE_URL + '/thirdparty/bpm-webservice/export', 'any')
/** Settlements waiting for an invoice */
export const waitBillList = endpoint('POST', PHONE_URL + '/phone-app/wait-invoice', 'status')
/** The payer's invoice data */
export const invoiceInfo = endpoint('GET', PHONE_URL + '/phone-app/pay-company-query', 'status')
/** Submit the invoices of settlements */
export const submitBill = endpoint('POST', MOBILE_URL + '/workspace/addinvoice', 'status')
/** Settlements by state */
export const settlementList = endpoint('POST', MOBILE_URL + '/phone-app/search/settlementList', 'status')
/** One settlement with its way and its invoices */
export const settlementDetail = endpoint('POST', MOBILE_URL + '/phone-app/search/settlementDetail', 'status')
