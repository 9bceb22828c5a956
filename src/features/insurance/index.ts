import { lazyComponent } from '@/lib/lazyComponent'

export { keepable, policyCreate, type Insured } from './insured'
export { agreesToInsure } from './purchase'
export { useInsured } from './useInsured'

/** Cards with the insured people at a site, and the price for the day. */
export const InsuredCards = lazyComponent(() => import('./parts/InsuredCards.vue'))
