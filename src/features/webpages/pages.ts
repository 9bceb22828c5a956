/*
 * Maps the path of each page around web content to a function that imports its component, so that
 * its code is loaded when first needed.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/webView/webView': () => import('./pages/WebViewPage.vue'),
  'pages/page/webView/AIWebView': () => import('./pages/AiQuestions.vue'),
  'pages/page/webView/materialWebview': () => import('./pages/Mall.vue'),
  'pages/page/webView/webViews': () => import('./pages/AnnualReport.vue'),
  'pages/page/webView/zrwebview': () => import('./pages/HandedPage.vue'),
  'pages/page/xiaoWen/xiaoWen': () => import('./pages/AiTab.vue'),
} satisfies Pages
