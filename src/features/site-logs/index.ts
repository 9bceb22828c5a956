import { lazyComponent } from '@/lib/lazyComponent'

/** The questions of a stored log with their answers. */
export { itemsOf as logItemsOf } from './logForm'
/** Prefetches the form of an order's daily log, for sites without a signal. */
export { fetchLogForm } from './template'
export { hasBegunLog, leavesNoLog } from './begun'
/** Prefetches the daily logs of an order, and the user's repair requests, for the same reason. */
export { fetchLogs } from './written'
export { fetchRepairs } from './repairs/sent'
/** A daily log in a list; a tap opens it: `<ConstructionCard :item is-from="subOrder" />`. */
export const ConstructionCard = lazyComponent(() => import('./parts/ConstructionCard.vue'))
/** The documents and pictures of an order: `<OrderFiles :order-code optional />`. */
export const OrderFiles = lazyComponent(() => import('./papers/OrderFiles.vue'))
/**
 * The phone numbers for an order, and the maker's technical support: `<ContactSheet v-model="open" :data-model="record"
 * />`.
 */
export const ContactSheet = lazyComponent(() => import('./parts/ContactSheet.vue'))
export const ConsultDialog = lazyComponent(() => import('./parts/ConsultDialog.vue'))
/** The daily logs of an order. */
export const OrderLogs = lazyComponent(() => import('./parts/OrderLogs.vue'))
