import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/sop2.0/workDesk': () => import('./pages/WorkDesk.vue'),
  'pages/page/suborder/sop2.0/taskOverview': () => import('./pages/TaskOverview.vue'),
  'pages/page/suborder/sop2.0/pointList': () => import('./pages/PointList.vue'),
  'pages/page/suborder/sop2.0/sopWorkingReady': () => import('./pages/SopWorkingReady.vue'),
  'pages/page/suborder/sop2.0/serviceExecute': () => import('./pages/ServiceExecute.vue'),
} satisfies Pages
