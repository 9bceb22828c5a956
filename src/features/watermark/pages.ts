import type { Pages } from '@/platform/pages'

export default {
  'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera': () => import('./pages/WaterCamera.vue'),
} satisfies Pages
