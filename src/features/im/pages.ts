import type { Pages } from '@/platform/pages'

export default {
  'pages/page/im/home': () => import('./pages/Home.vue'),
} satisfies Pages
