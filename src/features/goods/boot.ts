/*
 * Names the modules behind this feature's tasks, reports and photos, imported on demand.
 */
import type { FeatureHooks } from '@/session'

export default {
  tasks: () => import('./tasks'),
  reportKinds: { productProblem: () => import('./productProblemReport') },
  photoKinds: { product: () => import('./products/photos') },
} satisfies FeatureHooks
