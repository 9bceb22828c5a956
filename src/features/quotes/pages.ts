/*
 * Maps the path of each quotation page to a dynamic import, so the code of a page is loaded when
 * its function is called.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/projectQuotation/projectQuotation': () => import('./pages/PlainQuotation.vue'),
  'pages/page/suborder/projectQuotation/projectQuotationNew': () => import('./pages/SolutionQuotation.vue'),
  'pages/page/suborder/projectQuotation/materialQuote': () => import('./pages/ItemPicker.vue'),
  'pages/page/suborder/projectQuotation/rgquotaion': () => import('./pages/LabourSample.vue'),
} satisfies Pages
