import { storage } from '@/platform/storage'
import { session, type Boot } from '@/session'

/** What was learned without a network goes out as soon as the app is in front again. */
const show = () =>
  setTimeout(() => {
    if (!Object.keys(storage.get('unsentLearning')?.[session.user.id] ?? {}).length) return
    import('./learning').then(({ sendLearned }) => sendLearned()).catch(() => {})
  }, 5000)

export default {
  pages: { 'pages/page/ecologicalCommunity/courseListNew': () => import('./pages/LearningTab.vue') },
  show,
  login: show,
} satisfies Boot
