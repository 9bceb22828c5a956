/*
 * Maps the path of each page here to a function that imports its component only when called.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/im/home': () => import('./pages/Home.vue'),
  'pages/page/im/pages/conversation/index': () => import('./pages/Conversations.vue'),
  'pages/page/im/pages/groupManage/groupManage': () => import('./pages/GroupManage.vue'),
  'pages/page/im/pages/groupManage/myGroup': () => import('./pages/MyGroup.vue'),
} satisfies Pages
