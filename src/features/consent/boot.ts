import type { Boot } from '@/session'

/** The questions are fetched beforehand: where they are first asked, there may be no network. */
export default {
  start: () =>
    setTimeout(() => import('./ask').then(({ fetchQuestions }) => fetchQuestions()).catch(() => {}), 3000),
} satisfies Boot
