import { storage } from '@/platform/storage'
import type { FeatureHooks } from '@/session'

export default {
  photoKinds: { watermark: () => import('./free') },
  /**
   * Templates that were changed without a network are sent at the next start, even if the user doesn't open the camera.
   */
  start: () =>
    void setTimeout(
      () => storage.get('waterUnsent') && void import('./own').then(({ send }) => send()),
      8000,
    ),
  /** The next user has a watermark of his own. */
  logout: () => storage.remove('lastWaterMark'),
} satisfies FeatureHooks
