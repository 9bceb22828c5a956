import type { Pages } from '@/platform/pages'

export default {
  'pages/page/workspace/engineer/index': () => import('./pages/Workbench.vue'),
} satisfies Pages
