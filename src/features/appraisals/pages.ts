/*
 * Maps the two appraisal routes to functions that import their views on demand.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/workspace/serviceAppraise/index': () => import('./pages/Appraisals.vue'),
  'pages/page/workspace/serviceAppraise/egAppraiseDetail': () => import('./pages/EngineerAppraisals.vue'),
} satisfies Pages
