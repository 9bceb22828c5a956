import type { Pages } from '@/platform/pages'

export default {
  'pages/page/workspace/engineer/message': () => import('./pages/Messages.vue'),
  'pages/page/workspace/engineer/messageDetail': () => import('./pages/MessageDetail.vue'),
  'pages/page/workspace/engineer/costCheckDetail': () => import('./pages/CostChange.vue'),
} satisfies Pages
