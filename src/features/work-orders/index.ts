import { lazyComponent } from '@/lib/lazyComponent'

export { endOrder, type EndingQuestions } from './endOrder'

/** The dialogs for `endOrder`: `<EndingDialogs ref="dialogs" />`. */
export const EndingDialogs = lazyComponent(() => import('./parts/EndingDialogs.vue'))
