import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/addlog': () => import('./pages/AddLog.vue'),
} satisfies Pages
