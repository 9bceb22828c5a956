/*
 * Maps the route path of each page to a function that imports its component, so a page's code is
 * requested only when that function is called.
 */
import type { Pages } from '@/platform/pages'

/**
 * `satisfies` checks the entries against `Pages` but keeps the exact paths in the type. A path can
 * differ from its component's name: `createRectity` opens `FailedChecks`.
 */
export default {
  'pages/page/suborder/projectManage/index': () => import('./pages/ProjectList.vue'),
  'pages/page/suborder/projectManage/projectSearch': () => import('./pages/ProjectSearch.vue'),
  'pages/page/suborder/projectManage/projectAcceptance': () => import('./pages/ProjectAcceptance.vue'),
  'pages/page/suborder/projectManage/taskExecute': () => import('./pages/TaskExecute.vue'),
  'pages/taskCenter/page/createRectity': () => import('./pages/FailedChecks.vue'),
  'pages/taskCenter/page/templatePreview': () => import('./pages/TemplatePreview.vue'),
  'pages/page/suborder/projectManage/taskOrderDetail': () => import('./pages/TaskOrder.vue'),
  'pages/page/suborder/projectManage/projectDetail': () => import('./pages/ProjectDetail.vue'),
  'pages/page/suborder/projectServiceOrder/projectServiceOrderDetail': () =>
    import('./pages/OfferedProject.vue'),
  'pages/page/suborder/projectServiceOrder/appointPjManage': () => import('./pages/AppointManager.vue'),
  'pages/page/suborder/projectServiceOrder/choosePjManage': () => import('./pages/ChooseManager.vue'),
} satisfies Pages
