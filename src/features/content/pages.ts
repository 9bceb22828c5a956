import type { Pages } from '@/platform/pages'

const article = () => import('./pages/Article.vue')

export default {
  'pages/page/knowledge/articleDetailOfFile': article,
  // The same page at its older address.
  'pages/page/knowledge/articleDetail': article,
  'pages/page/knowledge/videoDetailOfFile': () => import('./pages/Films.vue'),
  'pages/page/ecologicalCommunity/dataDetail': () => import('./pages/DataPackage.vue'),
  'pages/page/ecologicalCommunity/releasePage': () => import('./pages/Release.vue'),
} satisfies Pages
