import type { Pages } from '@/platform/pages'

export default {
  'pages/common/explain': () => import('./pages/Explain.vue'),
  'pages/common/videoPlay': () => import('./pages/VideoPlay.vue'),
} satisfies Pages
