import type { FeatureHooks } from '@/session'

/** Prefetches the code of the questions, since there may be no network when the first one is asked. */
export default {
  start: () =>
    setTimeout(() => import('./ask').then(({ fetchQuestions }) => fetchQuestions()).catch(() => {}), 3000),
} satisfies FeatureHooks
