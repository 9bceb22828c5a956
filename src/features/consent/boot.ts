import { siteKept } from '@/platform/ahead'
import type { FeatureHooks } from '@/session'

/** Prefetches the code of the questions, since there may be no network when the first one is asked. */
export default {
  start: () =>
    siteKept.then(() => import('./ask').then(({ fetchQuestions }) => fetchQuestions())).catch(() => {}),
} satisfies FeatureHooks
