import { noNetwork } from '@/api/request'
import { showOnlyText } from '@/platform/feedback'
import type { FeatureHooks } from '@/session'

export default {
  pages: {
    // Many users start on this page. Its first content is banners and a post, so their code is loaded with it.
    'pages/page/ecologicalCommunity/ecologicalCommunity': async () => {
      const parts = import('@/features/content').then(({ Banners, ContentCard }) =>
        Promise.all([Banners.fetch(), ContentCard.fetch()]),
      )
      const [page] = await Promise.all([import('./pages/Community.vue'), parts])
      return page
    },
  },
  async beforeTab(address) {
    if (address !== 'pages/page/ecologicalCommunity/ecologicalCommunity') return true
    const social = await import('@/features/social').catch(() => showOnlyText(noNetwork))
    return !!social && social.mayEnterCommunity()
  },
} satisfies FeatureHooks
