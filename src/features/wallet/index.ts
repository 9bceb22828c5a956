import { lend } from '@/lib/part'

/** The notice that the agreement with the payroll partner must be signed again. */
export const SignAgain = lend(() => import('./parts/SignAgain.vue'))
