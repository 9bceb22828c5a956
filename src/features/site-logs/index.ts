import { lend } from '@/lib/part'

/** The questions of a stored log with what was answered. */
export { itemsOf as logItemsOf } from './logForm'
/** What a day's log of an order asks for, fetched for where there is no signal. */
export { fetchLogForm } from './template'
/** A day's log in a list; a tap opens it: `<ConstructionCard :item is-from="subOrder" />`. */
export const ConstructionCard = lend(() => import('./parts/ConstructionCard.vue'))
/** The documents and pictures of an order: `<OrderFiles :order-code optional />`. */
export const OrderFiles = lend(() => import('./papers/OrderFiles.vue'))
/** What helps with an order: whom to call, and the maker's technical advice: `<ContactSheet v-model="open" :data-model="record" />`. */
export const ContactSheet = lend(() => import('./parts/ContactSheet.vue'))
export const ConsultDialog = lend(() => import('./parts/ConsultDialog.vue'))
/** What was written about the work each day. */
export const OrderLogs = lend(() => import('./parts/OrderLogs.vue'))
/** Another amount for a service order: whose, and the form: `<AmountForm :form="draft.content" :before />`. */
export { lackOf as amountLacks } from './amounts'
export const AmountHead = lend(() => import('./parts/AmountHead.vue'))
export const AmountForm = lend(() => import('./parts/AmountForm.vue'))
