/*
 * Maps the page addresses of the exit check to components that are imported on demand.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/exitQuality': () => import('./pages/ExitQuality.vue'),
  'pages/page/suborder/list/exitVideo': () => import('./pages/ExitVideo.vue'),
} satisfies Pages
