import type { Pages } from '@/platform/pages'

export default {
  'pages/page/notice/lists': () => import('./pages/NoticeList.vue'),
  'pages/page/notice/details': () => import('./pages/NoticeDetail.vue'),
  'pages/page/deductionDetail/deductionDetail': () => import('./pages/DeductionNotice.vue'),
} satisfies Pages
