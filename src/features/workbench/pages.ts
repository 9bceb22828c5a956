import type { Pages } from '@/platform/pages'
import Workbench from './pages/Workbench.vue'

export default {
  // Comes with the start of the app, which leads most users here.
  'pages/page/workspace/engineer/index': () => Promise.resolve({ default: Workbench }),
} satisfies Pages
