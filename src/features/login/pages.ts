import type { Pages } from '@/platform/pages'
import CodeLogin from './pages/CodeLogin.vue'

declare module '@/platform/pages' {
  interface PageQueries {
    /** The current text of a content type, or one earlier version with its title. */
    'pages/login/agreement': { type?: string; id?: string; contentTypeName?: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The guide was passed. */
    launchFlag: boolean
    /** The answer to the question for consent: "1" agreed, "0" declined. */
    privacy: string
    /** The last state of the agreement tick; it starts unticked all the same. */
    isagreezr: boolean
    /** The number that waits for its code, and since when. */
    loginCodeSent: { phone: string; at: number }
    zraccountAndPs: { account: string; password: string }
  }
}

export default {
  'pages/init/init': () => import('./pages/Init.vue'),
  // Comes with the start of the app.
  'pages/login/login': () => Promise.resolve({ default: CodeLogin }),
  'pages/init/guide': () => import('./pages/Guide.vue'),
  'pages/login/accountLogin': () => import('./pages/PasswordLogin.vue'),
  'pages/login/agreement': () => import('./pages/Agreement.vue'),
} satisfies Pages
