/*
 * Loads the workbench page and its notices side by side, and returns the page when both are there.
 */
import type { FeatureHooks } from '@/session'

export default {
  pages: {
    'pages/page/workspace/engineer/index': async () => {
      const notices = import('@/features/notices').then(({ NoticeStrip }) => NoticeStrip.fetch())
      const [page] = await Promise.all([import('./pages/Workbench.vue'), notices])
      return page
    },
  },
} satisfies FeatureHooks
