import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/acceptanceData': () => import('./pages/AcceptanceData.vue'),
  'pages/page/suborder/list/acceptanceDescription': () => import('./pages/Description.vue'),
} satisfies Pages
