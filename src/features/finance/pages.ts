import type { Pages } from '@/platform/pages'
import type { PreviewedFile } from './documents'
import type { Deduction } from './notices'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/notice/details': { id: string }
    'pages/page/deductionDetail/deductionDetail': { ducInfo?: Deduction }
  }
  interface ChannelMessages {
    filePreviewDatazr: PreviewedFile
  }
}
declare module '@/platform/events' {
  interface AppEvents {
    filePreviewDatazr: PreviewedFile
  }
}

export default {
  'pages/page/notice/lists': () => import('./pages/NoticeList.vue'),
  'pages/page/notice/details': () => import('./pages/NoticeDetail.vue'),
  'pages/page/deductionDetail/deductionDetail': () => import('./pages/DeductionNotice.vue'),
} satisfies Pages
