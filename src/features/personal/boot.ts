import type { Boot } from '@/session'
import PersonalCenter from './pages/PersonalCenter.vue'

export default {
  pages: { 'pages/page/personal/personalCenter/index': PersonalCenter },
} satisfies Boot
