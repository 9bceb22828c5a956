import type { Pages } from '@/platform/pages'

export default {
  'pages/page/onSite/projectService/projectService': () => import('./pages/Home.vue'),
  'pages/page/onSite/serviceLog/serviceLog': () => import('./pages/ServiceLog.vue'),
  'pages/page/onSite/serviceLog/addServiceLog': () => import('./pages/AddServiceLog.vue'),
  'pages/page/onSite/problemManagement/problemManagement': () => import('./pages/Problems.vue'),
  'pages/page/onSite/problemManagement/createProble': () => import('./pages/AddProblem.vue'),
  'pages/page/onSite/problemManagement/probleDetails': () => import('./pages/ProblemDetail.vue'),
} satisfies Pages
