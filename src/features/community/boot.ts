import type { Boot } from '@/session'
import { mayEnterCommunity } from '@/features/social'

export default {
  pages: {
    // Many begin here, and what they read first is a post.
    'pages/page/ecologicalCommunity/ecologicalCommunity': async () => {
      const card = import('@/features/content').then(({ ContentCard }) => ContentCard.fetch())
      const [page] = await Promise.all([import('./pages/Community.vue'), card])
      return page
    },
  },
  beforeTab: (address) =>
    address !== 'pages/page/ecologicalCommunity/ecologicalCommunity' || mayEnterCommunity(),
} satisfies Boot
