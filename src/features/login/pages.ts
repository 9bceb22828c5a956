/*
 * Maps page addresses to functions that import the components when they are called.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/init/init': () => import('./pages/Init.vue'),
  'pages/login/accountLogin': () => import('./pages/PasswordLogin.vue'),
  'pages/login/agreement': () => import('./pages/Agreement.vue'),
} satisfies Pages
