import { lend } from '@/lib/part'

export { endOrder, type EndingQuestions } from './endOrder'

/** The dialogs for `endOrder`: `<EndingDialogs ref="dialogs" />`. */
export const EndingDialogs = lend(() => import('./parts/EndingDialogs.vue'))
