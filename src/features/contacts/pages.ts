import type { Pages } from '@/platform/pages'

export default {
  'pages/page/im/pages/chat/chatHistoryView': () => import('./pages/ChatHistoryView.vue'),
  'pages/page/im/pages/chat/p2p-set': () => import('./pages/ChatSettings.vue'),
  'pages/page/im/pages/chat/forwardMessage': () => import('./pages/ForwardMessage.vue'),
  'pages/page/im/pages/chat/forwardSearchPage': () => import('./pages/ForwardSearch.vue'),
  'pages/page/im/pages/group/member/member-manage': () => import('./pages/MemberManage.vue'),
} satisfies Pages
