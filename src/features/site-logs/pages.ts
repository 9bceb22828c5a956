import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/list/addlog': () => import('./pages/AddLog.vue'),
  'pages/page/suborder/list/constructionlogNew': () => import('./pages/LogList.vue'),
  'pages/page/suborder/list/journalDetailNew': () => import('./pages/LogDetail.vue'),
  'pages/page/suborder/serviceManagement/dataDownload': () => import('./pages/DataDownload.vue'),
} satisfies Pages
