import { lend } from '@/lib/part'

export { keepable, policyCreate, today, type Insured } from './insured'
export { agreesToInsure } from './purchase'

/** Who is insured for a day at a site, with what it costs. */
export const InsuredCards = lend(() => import('./parts/InsuredCards.vue'))
