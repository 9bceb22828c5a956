import { storage } from '@/platform/storage'
import type { Boot } from '@/session'
import Workbench from './pages/Workbench.vue'

export default {
  pages: { 'pages/page/workspace/engineer/index': Workbench },
  logout: () => storage.remove('workbench'),
} satisfies Boot
