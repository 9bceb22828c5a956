/*
 * Names two kinds of report, each imported on demand.
 */
import type { FeatureHooks } from '@/session'

export default {
  reportKinds: {
    scheduleProblem: () => import('./scheduleProblemReport'),
    repair: () => import('./repairs/report'),
  },
} satisfies FeatureHooks
