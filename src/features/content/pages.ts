import type { Pages } from '@/platform/pages'

const article = () => import('./pages/Article.vue')

export default {
  'pages/page/knowledge/articleDetailOfFile': article,
  // The same page at its older address.
  'pages/page/knowledge/articleDetail': article,
} satisfies Pages
