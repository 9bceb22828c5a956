import { lend } from '@/lib/part'

/** The assistant's floating button: `<AiButton name="…" />`. */
export const AiButton = lend(() => import('./parts/AiButton.vue'))
/** A web page of the maker or a partner, which can send messages to the app. */
export const WebPage = lend(() => import('./WebPage.vue'))
