import type { Pages } from '@/platform/pages'

export default {
  'pages/init/init': () => import('./pages/Init.vue'),
  'pages/init/guide': () => import('./pages/Guide.vue'),
  'pages/login/accountLogin': () => import('./pages/PasswordLogin.vue'),
  'pages/login/agreement': () => import('./pages/Agreement.vue'),
  'pages/login/recruit': () => import('./pages/Recruit.vue'),
  'pages/login/PerfectInfo': () => import('./pages/PerfectInfo.vue'),
  'pages/login/submitSuccess': () => import('./pages/SubmitSuccess.vue'),
  'pages/login/addCer': () => import('./pages/AddCer.vue'),
  'pages/login/recentPhotos': () => import('./pages/RecentPhotos.vue'),
  'pages/login/simplifyPerfectInfo': () => import('./pages/Profile.vue'),
} satisfies Pages
