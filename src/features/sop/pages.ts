/*
 * Maps the path of each page to a function that imports its component, so a page's code is loaded
 * only when that function is called.
 */
import type { Pages } from '@/platform/pages'

/**
 * The keys are the paths declared in `PageQueries`. `satisfies` checks the map against `Pages` but
 * keeps its exact keys in the type.
 */
export default {
  'pages/page/suborder/sop2.0/workDesk': () => import('./pages/WorkDesk.vue'),
  'pages/page/suborder/sop2.0/taskOverview': () => import('./pages/TaskOverview.vue'),
  'pages/page/suborder/sop2.0/pointList': () => import('./pages/PointList.vue'),
  'pages/page/suborder/sop2.0/pointInformation': () => import('./pages/PointInformation.vue'),
  'pages/page/suborder/sop2.0/sopWorkingReady': () => import('./pages/SopWorkingReady.vue'),
  'pages/page/suborder/sop2.0/serviceExecute': () => import('./pages/ServiceExecute.vue'),
  'pages/page/suborder/serviceManagement/rectification/recitifyDataNew': () =>
    import('./pages/RecitifyDataNew.vue'),
  'pages/page/suborder/serviceManagement/rectification/instructions': () =>
    import('./pages/Instructions.vue'),
  'pages/page/suborder/list/recitifyList': () => import('./pages/RecitifyListPage.vue'),
  'pages/page/suborder/debugToolsPage/debugToolsPage': () => import('./pages/DebugToolsPage.vue'),
} satisfies Pages
