import { lend } from '@/lib/part'

export { openScanner } from './products/open'

/** Steps of the work desk: a site's products, and how much was done. */
export const ProductStep = lend(() => import('./parts/ProductStep.vue'))
export const QuantityStep = lend(() => import('./parts/QuantityStep.vue'))
