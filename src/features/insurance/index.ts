import { lazyComponent } from '@/lib/lazyComponent'

export { keepable, policyCreate, today, type Insured } from './insured'
export { agreesToInsure } from './purchase'

/** Cards with the insured people at a site, and the price for the day. */
export const InsuredCards = lazyComponent(() => import('./parts/InsuredCards.vue'))
