/*
 * Offers the feature's tasks, whose code loads only when `tasks` is called.
 */
import type { FeatureHooks } from '@/session'

export default { tasks: () => import('./tasks') } satisfies FeatureHooks
