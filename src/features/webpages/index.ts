import { lazyComponent } from '@/lib/lazyComponent'

/** The assistant's floating button: `<AiButton name="…" />`. */
export const AiButton = lazyComponent(() => import('./parts/AiButton.vue'))
/** A web page of the maker or a partner, which can send messages to the app. */
export const WebPage = lazyComponent(() => import('./WebPage.vue'))
