import type { Pages } from '@/platform/pages'

declare module '@/platform/pages' {
  interface PageQueries {
    /** "1": by phone and code, without a login. */
    'pages/page/personal/resetPwd/resetPwd': { from?: string }
  }
}

export default {
  'pages/page/personal/personalCenter/index': () => import('./pages/PersonalCenter.vue'),
} satisfies Pages
