import { storage } from '@/platform/storage'
import type { Boot } from '@/session'

export default {
  pages: { 'pages/page/workspace/engineer/index': () => import('./pages/Workbench.vue') },
  logout: () => storage.remove('workbench'),
} satisfies Boot
