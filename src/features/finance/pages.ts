import type { Pages } from '@/platform/pages'
import type { Deduction } from './notices'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/notice/details': { id: string }
    'pages/page/deductionDetail/deductionDetail': { ducInfo?: Deduction }
  }
}

export default {
  'pages/page/notice/lists': () => import('./pages/NoticeList.vue'),
  'pages/page/notice/details': () => import('./pages/NoticeDetail.vue'),
  'pages/page/deductionDetail/deductionDetail': () => import('./pages/DeductionNotice.vue'),
} satisfies Pages
