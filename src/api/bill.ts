import { endpoint } from './endpoint'
import * as billKeys from './registry/bill'

/** Settlements waiting for an invoice */
export const waitBillList = /* @__PURE__ */ endpoint('POST', billKeys.waitBillList, 'status')
/** The payer's invoice data */
export const invoiceInfo = /* @__PURE__ */ endpoint('GET', billKeys.invoiceInfo, 'status')
/** Invoice submission */
export const submitBill = /* @__PURE__ */ endpoint('POST', billKeys.submitBill, 'status')
/** No screen calls it */
export const backlogList = /* @__PURE__ */ endpoint('POST', billKeys.backlogList, 'any')
/** No screen calls it */
export const invoiceValide = /* @__PURE__ */ endpoint('POST', billKeys.invoiceValide, 'any')
/** No screen calls it */
export const hanInvoiceCode = /* @__PURE__ */ endpoint('GET', billKeys.hanInvoiceCode, 'any')
/** Settlement orders */
export const settlementList = /* @__PURE__ */ endpoint('POST', billKeys.settlementList, 'status')
/** One settlement record with its flow and invoices */
export const settlementDetail = /* @__PURE__ */ endpoint('POST', billKeys.settlementDetail, 'status')
