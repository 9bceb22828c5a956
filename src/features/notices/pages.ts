/*
 * Maps the addresses of the notice pages to their components, with dynamic imports that load a
 * page when its function is called.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/notice/lists': () => import('./pages/NoticeList.vue'),
  'pages/page/notice/details': () => import('./pages/NoticeDetail.vue'),
  'pages/page/deductionDetail/deductionDetail': () => import('./pages/DeductionNotice.vue'),
  'pages/page/workspace/engineer/message': () => import('./pages/Messages.vue'),
  'pages/page/workspace/engineer/messageDetail': () => import('./pages/MessageDetail.vue'),
} satisfies Pages
