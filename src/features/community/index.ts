import { lend } from '@/lib/part'

export { mayEnterCommunity } from './agreement'
export { useBrowsing } from './browsing'
export { engineerIdOf, setFollow } from './follow'
export { ecologicalPolicy, getPolicyByCommunity, mayBrowse, setPolicyByCommunity } from './policy'
export { addPoints, earn } from './points'

/** 晓问 at the edge of a page: `<AiButton />`. */
export const AiButton = lend(() => import('./parts/AiButton.vue'))
