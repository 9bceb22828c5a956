import type { Pages } from '@/platform/pages'
import PersonalCenter from './pages/PersonalCenter.vue'

export default {
  // A tab of everybody: comes with the start of the app.
  'pages/page/personal/personalCenter/index': () => Promise.resolve({ default: PersonalCenter }),
} satisfies Pages
