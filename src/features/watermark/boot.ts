import { storage } from '@/platform/storage'
import type { Boot } from '@/session'

export default {
  photoKinds: { watermark: () => import('./free') },
  /** What the user has set without a network goes to the server, also when he doesn't open the camera again. */
  start: () => void setTimeout(() => storage.get('waterUnsent') && void import('./own'), 8000),
  /** The next one has his own. */
  logout: () => storage.remove('lastWaterMark'),
} satisfies Boot
