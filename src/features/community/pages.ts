import type { Pages } from '@/platform/pages'

export default {
  // Many begin here, and what they read first is a post.
  'pages/page/ecologicalCommunity/ecologicalCommunity': async () => {
    const card = import('@/features/content').then(({ ContentCard }) => ContentCard.fetch())
    const [page] = await Promise.all([import('./pages/Community.vue'), card])
    return page
  },
  'pages/page/ecologicalCommunity/moreCircleList': () => import('./pages/CircleList.vue'),
  'pages/page/ecologicalCommunity/circleMain': () => import('./pages/CirclePage.vue'),
  'pages/page/ecologicalCommunity/personalHomepage': () => import('./pages/AuthorPage.vue'),
  'pages/page/ecologicalCommunity/commonSearch': () => import('./pages/Search.vue'),
} satisfies Pages
