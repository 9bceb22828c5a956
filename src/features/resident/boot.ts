import { storage } from '@/platform/storage'
import type { Boot } from '@/session'

export default {
  pages: { 'pages/page/onSite/projectService/projectService': () => import('./pages/Home.vue') },
  logout: () => storage.remove('residentHome'),
} satisfies Boot
