import type { Boot } from '@/session'

/** Photos without an order that an earlier day left in the queue want to know what follows. */
export default {
  start: () => void setTimeout(() => import('./free').catch(() => {}), 2500),
} satisfies Boot
