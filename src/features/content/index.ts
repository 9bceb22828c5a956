import { lazyComponent } from '@/lib/lazyComponent'

/** The maker's banners at a place of the community: `<Banners put="course" />`. */
export const Banners = lazyComponent(() => import('./parts/Banners.vue'))
/** An important announcement, shown until the user has read it. */
export const AdNotice = lazyComponent(() => import('./parts/AdNotice.vue'))
export { shareContent } from './deeds'
export { filesOf, smallOf, textOfFiles } from './files'
export { abnormalSistuation } from './join'
export { openSalon } from './links'
export { openContent } from './open'
/** A post of any kind in a list: `<ContentCard :item="row" />`. */
export const ContentCard = lazyComponent(() => import('./parts/ContentCard.vue'))
/** The authors of a post, whom one can follow or visit. */
export const CoAuthor = lazyComponent(() => import('./parts/CoAuthor.vue'))
/** The comments on a post, with a field to write one. */
export const Comments = lazyComponent(() => import('./parts/Comments.vue'))
/** The floating button for a new post: `<ReleaseEntryDialog is-show-btn />`. */
export const ReleaseEntryDialog = lazyComponent(() => import('./parts/ReleaseEntryDialog.vue'))
/** A link for reporting a mistake in a course or document: `<TellUs what="课程" />`. */
export const TellUs = lazyComponent(() => import('./parts/TellUs.vue'))
