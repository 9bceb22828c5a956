/*
 * Maps page paths to functions that import the page components, so each import runs only when its
 * function is called. A path and its file may differ in name: `zkReplacement` leads to
 * SpareParts.vue. The query types in scheduleProblems.ts and useDayLog.ts name two of these paths,
 * so renaming one means changing it there too.
 */
import type { Pages } from '@/platform/pages'

/**
 * `satisfies` checks the map against `Pages` but keeps its exact keys in the type.
 */
export default {
  'pages/page/suborder/list/bindFeedbackList': () => import('./pages/BindFeedbackList.vue'),
  'pages/page/suborder/list/addProblem': () => import('./pages/ScheduleProblemForm.vue'),
  'pages/page/suborder/list/ProjectProblem': () => import('./pages/ProjectProblems.vue'),
  'pages/page/suborder/list/repair': () => import('./pages/Repair.vue'),
  'pages/page/suborder/list/repairList': () => import('./pages/RepairList.vue'),
  'pages/page/suborder/list/repairListDetail': () => import('./pages/RepairDetail.vue'),
  'pages/page/suborder/list/repairLogisticsMsg': () => import('./pages/RepairParcel.vue'),
  'pages/page/suborder/list/zkReplacement': () => import('./pages/SpareParts.vue'),
  'pages/page/suborder/list/addlog': () => import('./pages/AddLog.vue'),
  'pages/page/suborder/list/constructionlogNew': () => import('./pages/LogList.vue'),
  'pages/page/suborder/list/journalDetailNew': () => import('./pages/LogDetail.vue'),
  'pages/page/suborder/serviceManagement/dataDownload': () => import('./pages/DataDownload.vue'),
  'pages/page/suborder/serviceManagement/materialDetail': () => import('./pages/MaterialDetail.vue'),
  'pages/page/suborder/serviceManagement/logisticsInfo': () => import('./pages/DeliveryNote.vue'),
} satisfies Pages
