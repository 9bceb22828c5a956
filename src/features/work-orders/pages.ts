/*
 * Ties page paths to their components, each behind its own dynamic import, so a page is fetched
 * only when its loader runs; `satisfies` checks the table yet keeps its exact keys.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/newIndex': () => import('./pages/WorkOrderManagement.vue'),
  'pages/page/suborder/list/card': () => import('./pages/Badge.vue'),
  'pages/page/suborder/components/counter': () => import('./pages/Counter.vue'),
  'pages/page/suborder/components/materialList': () => import('./pages/Materials.vue'),
  'pages/page/suborder/list/evaluationCode': () => import('./pages/EvaluationCode.vue'),
  'pages/page/suborder/list/dutyRule': () => import('./pages/RepairTerms.vue'),
} satisfies Pages
