/*
 * Maps the paths of the feedback pages and of the user's posts, comments, circles and collections
 * to their components. Each component is imported only when its function is called. The keys are
 * the strings by which pages are opened, and some also have their parameters declared under
 * `PageQueries`, so both must stay the same.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/knowledge/myProblem': () => import('./pages/Complain.vue'),
  'pages/page/knowledge/draft': () => import('./pages/ComplaintDraft.vue'),
  'pages/page/knowledge/problemList': () => import('./pages/ComplaintList.vue'),
  'pages/page/knowledge/myProblemDetails': () => import('./pages/ComplaintDetail.vue'),
  'pages/page/personal/setting/problemFeedback': () => import('./pages/Help.vue'),
  'pages/page/personal/myFunctions/myRelease/index': () => import('./pages/Posts.vue'),
  'pages/page/personal/myFunctions/myRelease/publishResults': () => import('./pages/PublishResult.vue'),
  'pages/page/personal/myFunctions/myComment/index': () => import('./pages/OwnComments.vue'),
  'pages/page/personal/myFunctions/myCircle/index': () => import('./pages/Circles.vue'),
  'pages/page/personal/myFunctions/myAttention/index': () => import('./pages/Followed.vue'),
  'pages/page/personal/myFunctions/myCollect/index': () => import('./pages/Favourites.vue'),
} satisfies Pages
