import { lend } from '@/lib/part'

/** The notice that the payroll partner's agreement has to be signed again. */
export const SignAgain = lend(() => import('./parts/SignAgain.vue'))
