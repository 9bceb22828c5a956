/*
 * Maps page paths for registration, certificates and the profile to functions that import their
 * components, so a page's code is loaded only on demand.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/login/recruit': () => import('./pages/Recruit.vue'),
  'pages/login/PerfectInfo': () => import('./pages/PerfectInfo.vue'),
  'pages/login/submitSuccess': () => import('./pages/SubmitSuccess.vue'),
  'pages/login/addCer': () => import('./pages/AddCer.vue'),
  'pages/login/recentPhotos': () => import('./pages/RecentPhotos.vue'),
  'pages/login/simplifyPerfectInfo': () => import('./pages/Profile.vue'),
} satisfies Pages
