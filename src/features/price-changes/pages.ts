/*
 * Maps the page paths of price changes to functions that import their components, so a component
 * is loaded when its function is called. `satisfies` checks the map against `Pages` but keeps its
 * exact keys.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/serviceManagement/projectChange': () => import('./pages/AmountChange.vue'),
  'pages/page/suborder/serviceManagement/projectChangeDetail': () => import('./pages/AmountChangeDetail.vue'),
  'pages/page/workspace/engineer/prochange': () => import('./pages/Changes.vue'),
  'pages/page/workspace/engineer/pcsureDetail': () => import('./pages/GivenChange.vue'),
  'pages/page/workspace/engineer/pcReply': () => import('./pages/AskedChange.vue'),
  'pages/page/workspace/engineer/costCheckDetail': () => import('./pages/CostChange.vue'),
} satisfies Pages
