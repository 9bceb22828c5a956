import { lazyComponent } from '@/lib/lazyComponent'

/** The notice that the agreement with the payroll partner must be signed again. */
export const SignAgain = lazyComponent(() => import('./parts/SignAgain.vue'))
