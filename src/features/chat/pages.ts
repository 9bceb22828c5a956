import type { Pages } from '@/platform/pages'

export default {
  'pages/page/im/pages/chat/index': () => import('./pages/Chat.vue'),
} satisfies Pages
