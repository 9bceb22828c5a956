/*
 * Maps addresses of the community to functions that import their page components, so loading this
 * map loads none of the pages.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/ecologicalCommunity/moreCircleList': () => import('./pages/CircleList.vue'),
  'pages/page/ecologicalCommunity/circleMain': () => import('./pages/CirclePage.vue'),
  'pages/page/ecologicalCommunity/personalHomepage': () => import('./pages/AuthorPage.vue'),
  'pages/page/ecologicalCommunity/commonSearch': () => import('./pages/Search.vue'),
} satisfies Pages
