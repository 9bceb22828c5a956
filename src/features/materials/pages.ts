import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/materialManage/index': () => import('./pages/Tasks.vue'),
  'pages/page/suborder/materialManage/materialSearch': () => import('./pages/Search.vue'),
  'pages/page/suborder/materialManage/warehouseDetails': () => import('./pages/Warehouse.vue'),
  'pages/page/suborder/materialManage/drawApproval': () => import('./pages/Approvals.vue'),
  'pages/page/suborder/materialManage/useDetails': () => import('./pages/Collection.vue'),
} satisfies Pages
