import { lend } from '@/lib/part'

export { mayEnterCommunity } from './agreement'
export { browse } from './browse'
export { useBrowsing } from './browsing'
export { joinCircle, leaveCircle } from './circles'
export { followFeed } from './feeds'
export { setFollow } from './follow'
export { ecologicalPolicy, getPolicyByCommunity, mayBrowse, setPolicyByCommunity } from './policy'
export { addPoints, earn } from './points'
export { askAtVisits } from './visits'

/** 晓问 at the edge of a page: `<AiButton name="…" />`. */
export const AiButton = lend(() => import('./parts/AiButton.vue'))

/** The maker's posters at a place of the community: `<Banners put="course" />`. */
export const Banners = lend(() => import('./parts/Banners.vue'))

/** What everybody should hear of, until he has read it. */
export const AdNotice = lend(() => import('./parts/AdNotice.vue'))
