/*
 * Maps paths to loaders that import a component when called. Both article paths share
 * `Article.vue`, so a change there affects both.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/knowledge/articleDetailOfFile': () => import('./pages/Article.vue'),
  'pages/page/knowledge/articleDetail': () => import('./pages/Article.vue'),
  'pages/page/knowledge/videoDetailOfFile': () => import('./pages/Films.vue'),
  'pages/page/ecologicalCommunity/dataDetail': () => import('./pages/DataPackage.vue'),
  'pages/page/ecologicalCommunity/releasePage': () => import('./pages/Release.vue'),
} satisfies Pages
