import type { Pages } from '@/platform/pages'

export default {
  'pages/page/im/pages/chat/forwardMessage': () => import('./pages/ForwardMessage.vue'),
  'pages/page/im/pages/chat/forwardSearchPage': () => import('./pages/ForwardSearch.vue'),
} satisfies Pages
