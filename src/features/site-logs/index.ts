import { lend } from '@/lib/part'

/** A day's log in a list; a tap opens it: `<ConstructionCard :item is-from="subOrder" />`. */
export const ConstructionCard = lend(() => import('./parts/ConstructionCard.vue'))
