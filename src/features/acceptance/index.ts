import { lend } from '@/lib/part'

/** An order's acceptance data, as a step of the work desk. */
export const AcceptanceStep = lend(() => import('./parts/AcceptanceScreen.vue'))
