import { defineAsyncComponent } from 'vue'

/** A day's log in a list; a tap opens it: `<ConstructionCard :item is-from="subOrder" />`. */
export const ConstructionCard = defineAsyncComponent(() => import('./parts/ConstructionCard.vue'))
