import type { Pages } from '@/platform/pages'
import PersonalCenter from './pages/PersonalCenter.vue'

declare module '@/platform/pages' {
  interface PageQueries {
    /** "1": by phone and code, without a login. */
    'pages/page/personal/resetPwd/resetPwd': { from?: string }
  }
}

export default {
  // A tab of everybody: comes with the start of the app.
  'pages/page/personal/personalCenter/index': () => Promise.resolve({ default: PersonalCenter }),
} satisfies Pages
