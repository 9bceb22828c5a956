import type { Boot } from '@/session'
import { mayEnterCommunity } from '@/features/social'

export default {
  pages: {
    // Many begin here, and what they see first are posters and a post.
    'pages/page/ecologicalCommunity/ecologicalCommunity': async () => {
      const parts = import('@/features/content').then(({ Banners, ContentCard }) =>
        Promise.all([Banners.fetch(), ContentCard.fetch()]),
      )
      const [page] = await Promise.all([import('./pages/Community.vue'), parts])
      return page
    },
  },
  beforeTab: (address) =>
    address !== 'pages/page/ecologicalCommunity/ecologicalCommunity' || mayEnterCommunity(),
} satisfies Boot
