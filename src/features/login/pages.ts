import type { Pages } from '@/platform/pages'
import CodeLogin from './pages/CodeLogin.vue'

export default {
  'pages/init/init': () => import('./pages/Init.vue'),
  // Comes with the start of the app.
  'pages/login/login': () => Promise.resolve({ default: CodeLogin }),
  'pages/init/guide': () => import('./pages/Guide.vue'),
  'pages/login/accountLogin': () => import('./pages/PasswordLogin.vue'),
  'pages/login/agreement': () => import('./pages/Agreement.vue'),
} satisfies Pages
