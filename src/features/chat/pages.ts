/*
 * Maps the address of each chat page to a function that imports its component only when called.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/im/pages/chat/generalPreviewDetail': () => import('./pages/CardText.vue'),
  'pages/page/im/pages/chat/index': () => import('./pages/Chat.vue'),
  'pages/page/im/pages/chat/serviceList': () => import('./pages/OrderPicker.vue'),
  'pages/page/im/pages/chat/video-play': () => import('./pages/VideoPlay.vue'),
} satisfies Pages
