import type { Pages } from '@/platform/pages'

export default {
  'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera': () => import('./pages/WaterCamera.vue'),
  'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCameraGuide': () =>
    import('./pages/WaterCameraGuide.vue'),
} satisfies Pages
