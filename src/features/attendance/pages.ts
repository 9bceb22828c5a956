/*
 * Maps the attendance routes, from maps and place search to sign-in details and statistics, to
 * functions that import each view when called. `satisfies Pages` checks the map's shape.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/qxMap': () => import('./pages/SiteMap.vue'),
  'pages/page/suborder/list/searchLocationWithMap': () => import('./pages/PlaceSearch.vue'),
  'pages/page/suborder/projectManage/chooseInsurance': () => import('./pages/StoreSignInForm.vue'),
  'pages/page/suborder/serviceManagement/signStatistics': () => import('./pages/SignStatisticsPage.vue'),
  'pages/page/suborder/serviceManagement/signinfo': () => import('./pages/SignInfo.vue'),
} satisfies Pages
