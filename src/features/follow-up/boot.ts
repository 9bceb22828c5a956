import type { Boot } from '@/session'

/** Photos of products that an earlier day left in the queue want to know what follows. */
export default {
  start: () => void setTimeout(() => import('./products/photos').catch(() => {}), 2500),
} satisfies Boot
