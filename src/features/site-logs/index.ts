import { lend } from '@/lib/part'

/** A day's log in a list; a tap opens it: `<ConstructionCard :item is-from="subOrder" />`. */
export const ConstructionCard = lend(() => import('./parts/ConstructionCard.vue'))

/** The documents and pictures of an order: `<OrderFiles :order-code optional />`. */
export const OrderFiles = lend(() => import('./papers/OrderFiles.vue'))
