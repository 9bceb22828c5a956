import type { Pages } from '@/platform/pages'

const document = () => import('./pages/DocumentPage.vue')

export default {
  'pages/common/explain': () => import('./pages/Explain.vue'),
  'pages/common/videoPlay': () => import('./pages/VideoPlay.vue'),
  'pages/common/fileView': document,
  'pages/common/prePdfAndroid': document,
  'pages/page/filePreviewPage/filePreviewPage': document,
  'pages/page/filePreviewPage/androidFilePreview': document,
  'pages/page/filePreviewPage/filePreviewOfiOS': document,
  'pages/page/personal/personalInfo/testCom': () => import('./pages/DocumentTest.vue'),
  'pages/page/webView/webView': () => import('./pages/WebViewPage.vue'),
  'pages/page/ecologicalCommunity/previewVideo': () => import('./pages/PreviewVideo.vue'),
  'pages/page/webView/AIWebView': () => import('./pages/AiQuestions.vue'),
  'pages/page/webView/materialWebview': () => import('./pages/Mall.vue'),
  'pages/page/webView/webViews': () => import('./pages/AnnualReport.vue'),
  'pages/page/webView/zrwebview': () => import('./pages/HandedPage.vue'),
  'pages/page/xiaoWen/xiaoWen': () => import('./pages/AiTab.vue'),
} satisfies Pages
