/*
 * Links three page paths for work quantities to their components, each imported only when its
 * loader is called.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/serviceWorkfeedback1': () => import('./pages/EngineerQuantities.vue'),
  'pages/page/suborder/serviceManagement/serviceWorkfeedback': () => import('./pages/ProviderQuantities.vue'),
  'pages/page/suborder/serviceManagement/workFeedbackLandscape': () =>
    import('./pages/SidewaysQuantities.vue'),
} satisfies Pages
