import type { FeatureHooks } from '@/session'

export default {
  reportKinds: {
    scheduleProblem: () => import('./problemReport'),
    repair: () => import('./repairs/report'),
  },
} satisfies FeatureHooks
