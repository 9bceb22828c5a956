/*
 * Maps page paths to functions that import their components, so each page's code loads on demand.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/personal/personalInfo/addCertificate': () => import('./pages/AddCertificate.vue'),
  'pages/page/personal/serverArea/areaPick': () => import('./pages/AreaPick.vue'),
  'pages/page/personal/serverArea/notEareaPick': () => import('./pages/ProviderAreaPick.vue'),
} satisfies Pages
