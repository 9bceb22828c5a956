/*
 * Ties each address of the classic steps to a function that imports its component, so a component
 * is loaded only when its function is called.
 */
import type { Pages } from '@/platform/pages'

/**
 * Work and improvement steps share WorkStep.vue, and all four addresses for submitted steps share
 * ReviewPage.vue, so a change there shows at several addresses.
 */
export default {
  'pages/page/suborder/serviceManagement/serviceSop': () => import('./pages/ReadStep.vue'),
  'pages/page/suborder/serviceManagement/serviceSopSS': () => import('./pages/WorkStep.vue'),
  'pages/page/suborder/serviceManagement/serviceSopYS': () => import('./pages/CheckStep.vue'),
  'pages/page/suborder/serviceManagement/serviceSopZG': () => import('./pages/WorkStep.vue'),
  'pages/page/suborder/serviceManagement/subOrderSop': () => import('./pages/ReviewPage.vue'),
  'pages/page/suborder/serviceManagement/subOrderSopSS': () => import('./pages/ReviewPage.vue'),
  'pages/page/suborder/serviceManagement/subOrderSopYS': () => import('./pages/ReviewPage.vue'),
  'pages/page/suborder/serviceManagement/subOrderSopZG': () => import('./pages/ReviewPage.vue'),
  'pages/page/suborder/serviceManagement/rectification/recitifyData': () =>
    import('./pages/ImprovedPage.vue'),
} satisfies Pages
