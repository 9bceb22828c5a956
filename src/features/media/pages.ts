import type { Pages } from '@/platform/pages'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/common/videoPlay': { url: string; name?: string }
  }
}

export default {
  'pages/common/explain': () => import('./pages/Explain.vue'),
  'pages/common/videoPlay': () => import('./pages/VideoPlay.vue'),
} satisfies Pages
