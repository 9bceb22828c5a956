import type { FeatureHooks } from '@/session'

export default {
  async logout() {
    const { forgetSketches } = await import('./sketch')
    forgetSketches()
  },
} satisfies FeatureHooks
