import type { FeatureHooks } from '@/session'

export default {
  tasks: () => import('./tasks'),
  photoKinds: { product: () => import('./products/photos') },
} satisfies FeatureHooks
