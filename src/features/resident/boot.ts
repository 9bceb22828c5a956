/*
 * Registers the service's home page, whose component is loaded only on demand.
 */
import type { FeatureHooks } from '@/session'

export default {
  pages: { 'pages/page/onSite/projectService/projectService': () => import('./pages/Home.vue') },
} satisfies FeatureHooks
