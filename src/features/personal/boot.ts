/*
 * Registers the personal centre's page, whose component is imported on demand.
 */
import type { FeatureHooks } from '@/session'

export default {
  pages: { 'pages/page/personal/personalCenter/index': () => import('./pages/PersonalCenter.vue') },
} satisfies FeatureHooks
