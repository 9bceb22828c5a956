/*
 * Maps each page path of this feature to a function that imports its component, so that a page's
 * code isn't loaded before that function is called. The keys are the same strings under which the
 * feature declares its page queries and by which code such as `openScanner` opens a page. A
 * renamed path therefore has to change in all of these places.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/serviceWorkfeedback1': () => import('./pages/EngineerQuantities.vue'),
  'pages/page/suborder/serviceManagement/problemList': () => import('./pages/ProblemList.vue'),
  'pages/page/suborder/serviceManagement/problemDetail': () => import('./pages/ProblemDetail.vue'),
  'pages/page/suborder/serviceManagement/feedback': () => import('./pages/ProductProblemForm.vue'),
  'pages/page/suborder/serviceManagement/scanCode': () => import('./pages/SerialEntry.vue'),
  'pages/page/suborder/serviceManagement/productList': () => import('./pages/Products.vue'),
  'pages/page/suborder/serviceManagement/scanCodeGoods': () => import('./pages/Scanner.vue'),
  'pages/page/suborder/serviceManagement/serviceWorkfeedback': () => import('./pages/ProviderQuantities.vue'),
  'pages/page/suborder/serviceManagement/workFeedbackLandscape': () =>
    import('./pages/SidewaysQuantities.vue'),
  'pages/page/suborder/serviceManagement/regionalWorkFeedback': () =>
    import('./pages/RegionalQuantities.vue'),
  'pages/page/suborder/serviceManagement/servicePageList': () => import('./pages/QuoteList.vue'),
  'pages/page/suborder/serviceManagement/copy': () => import('./pages/CopiedText.vue'),
} satisfies Pages
