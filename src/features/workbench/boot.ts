import type { Boot } from '@/session'

export default {
  pages: { 'pages/page/workspace/engineer/index': () => import('./pages/Workbench.vue') },
} satisfies Boot
