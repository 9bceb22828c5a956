/*
 * Maps the paths of the insurance pages to functions that import a page only when they are called;
 * `satisfies` checks the map without widening its keys.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/selectInsured': () => import('./pages/SelectInsured.vue'),
  'pages/page/suborder/projectManage/selectInsuredPerson': () => import('./pages/ParkInsured.vue'),
  'pages/page/workspace/insurance/index': () => import('./pages/InsuranceList.vue'),
  'pages/page/workspace/insurance/payInsurance': () => import('./pages/BuyInsurance.vue'),
  'pages/page/workspace/insurance/insuranceClaim': () => import('./pages/InsuranceClaim.vue'),
} satisfies Pages
