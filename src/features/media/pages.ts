/*
 * Maps page paths to functions that import their Vue components, so a component's code is
 * requested only when its function is called. Five paths lead to the same document page, and
 * `satisfies` checks the map without widening its keys.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/common/explain': () => import('./pages/Explain.vue'),
  'pages/common/videoPlay': () => import('./pages/VideoPlay.vue'),
  'pages/common/fileView': () => import('./pages/DocumentPage.vue'),
  'pages/common/prePdfAndroid': () => import('./pages/DocumentPage.vue'),
  'pages/page/filePreviewPage/filePreviewPage': () => import('./pages/DocumentPage.vue'),
  'pages/page/filePreviewPage/androidFilePreview': () => import('./pages/DocumentPage.vue'),
  'pages/page/filePreviewPage/filePreviewOfiOS': () => import('./pages/DocumentPage.vue'),
  'pages/page/personal/personalInfo/testCom': () => import('./pages/DocumentTest.vue'),
  'pages/page/ecologicalCommunity/previewVideo': () => import('./pages/PreviewVideo.vue'),
} satisfies Pages
