import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/exitQuality': () => import('./pages/ExitQuality.vue'),
  'pages/page/suborder/list/exitVideo': () => import('./pages/ExitVideo.vue'),
  'pages/page/suborder/list/qxMap': () => import('./pages/SiteMap.vue'),
  'pages/page/suborder/list/searchLocationWithMap': () => import('./pages/PlaceSearch.vue'),
  'pages/page/suborder/list/selectInsured': () => import('./pages/SelectInsured.vue'),
  'pages/page/suborder/projectManage/chooseInsurance': () => import('./pages/ParkSignIn.vue'),
  'pages/page/suborder/projectManage/selectInsuredPerson': () => import('./pages/ParkInsured.vue'),
  'pages/page/suborder/serviceManagement/signStatistics': () => import('./pages/SignStatisticsPage.vue'),
  'pages/page/suborder/serviceManagement/signinfo': () => import('./pages/SignInfo.vue'),
  'pages/page/workspace/insurance/index': () => import('./pages/InsuranceList.vue'),
  'pages/page/workspace/insurance/payInsurance': () => import('./pages/BuyInsurance.vue'),
  'pages/page/workspace/insurance/insuranceClaim': () => import('./pages/InsuranceClaim.vue'),
} satisfies Pages
