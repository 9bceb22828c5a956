/*
 * Maps the routes of the acceptance pages to functions that import their views, so a view's code
 * is loaded only when its function is called. Two preview routes share `BillPreview.vue`, so a
 * change there affects both. `satisfies Pages` checks the map while keeping its exact keys.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/acceptanceData': () => import('./pages/AcceptanceData.vue'),
  'pages/page/suborder/list/acceptanceDescription': () => import('./pages/Description.vue'),
  'pages/page/suborder/serviceManagement/electronicsAcceptanceBill': () => import('./pages/BillEditor.vue'),
  'pages/page/filePreviewPage/filePreviewofIosElectronics': () => import('./pages/BillPreview.vue'),
  'pages/page/filePreviewPage/andriodElectronicsFilePreview': () => import('./pages/BillPreview.vue'),
  'pages/page/suborder/serviceManagement/electronicsSign': () => import('./pages/BillSign.vue'),
  'pages/page/suborder/serviceManagement/electronicsSignNew': () => import('./pages/SingleSign.vue'),
  'pages/page/suborder/serviceManagement/acceptance': () => import('./pages/ServiceAcceptance.vue'),
  'pages/page/suborder/serviceManagement/electronicsAcceptance': () =>
    import('./pages/ConfirmationSheet.vue'),
} satisfies Pages
