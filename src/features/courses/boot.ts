import { storage } from '@/platform/storage'
import { session, type FeatureHooks } from '@/session'

/** Sends the learning time that was recorded without a network, each time the app comes to the foreground. */
const show = () =>
  setTimeout(() => {
    if (!Object.keys(storage.get('unsentLearning')?.[session.user.id] ?? {}).length) return
    import('./learning').then(({ sendLearned }) => sendLearned()).catch(() => {})
  }, 5000)

export default {
  pages: { 'pages/page/ecologicalCommunity/courseListNew': () => import('./pages/LearningTab.vue') },
  show,
  login: show,
} satisfies FeatureHooks
