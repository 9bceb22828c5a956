import type { Boot } from '@/session'

export default {
  async logout() {
    const { forgetSketches } = await import('./sketch')
    forgetSketches()
  },
} satisfies Boot
