import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/serviceManagement/serviceManagement': () => import('./pages/ServiceOrders.vue'),
  'pages/page/suborder/serviceManagement/newServiceManagement': () =>
    import('./pages/ServiceOrdersByState.vue'),
  'pages/page/suborder/list/searchSevceList': () => import('./pages/SearchServiceOrders.vue'),
  'pages/page/suborder/list/searchOrderlist': () => import('./pages/SearchWorkOrders.vue'),
} satisfies Pages
