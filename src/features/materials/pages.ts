/*
 * Maps page paths to functions that import the page's component, so a component is loaded only
 * when its function is called. The paths have to match those passed to `open`, such as
 * `useDetails` in openTask.ts.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/materialManage/index': () => import('./pages/Tasks.vue'),
  'pages/page/suborder/materialManage/materialSearch': () => import('./pages/Search.vue'),
  'pages/page/suborder/materialManage/warehouseDetails': () => import('./pages/Warehouse.vue'),
  'pages/page/suborder/materialManage/drawApproval': () => import('./pages/Approvals.vue'),
  'pages/page/suborder/materialManage/useDetails': () => import('./pages/Collection.vue'),
  'pages/page/suborder/materialManage/transferOutDetails': () => import('./pages/TransferOut.vue'),
  'pages/page/suborder/materialManage/transferInDetails': () => import('./pages/TransferIn.vue'),
  'pages/page/suborder/materialManage/inventoryDetails': () => import('./pages/StockTake.vue'),
} satisfies Pages
