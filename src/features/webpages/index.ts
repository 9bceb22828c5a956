import { lend } from '@/lib/part'

/** 晓问 at the edge of a page: `<AiButton name="…" />`. */
export const AiButton = lend(() => import('./parts/AiButton.vue'))
/** A web page of the maker's or a partner's, with its line to the app. */
export const WebPage = lend(() => import('./WebPage.vue'))
