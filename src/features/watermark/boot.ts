import { storage } from '@/platform/storage'
import type { FeatureHooks } from '@/session'

/** Templates that were changed without a network are sent, even if the user doesn't open the camera. */
const sendTemplates = () =>
  void setTimeout(() => storage.get('waterUnsent') && void import('./own').then(({ send }) => send()), 8000)

export default {
  photoKinds: { watermark: () => import('./free') },
  start: sendTemplates,
  login: sendTemplates,
  /** The next user has a watermark of his own. */
  logout: () => storage.remove('lastWaterMark'),
} satisfies FeatureHooks
