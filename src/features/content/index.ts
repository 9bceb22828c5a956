import { lend } from '@/lib/part'

/** The maker's posters at a place of the community: `<Banners put="course" />`. */
export const Banners = lend(() => import('./parts/Banners.vue'))
/** What everybody should hear of, until he has read it. */
export const AdNotice = lend(() => import('./parts/AdNotice.vue'))
export { shareContent } from './deeds'
export { filesOf, smallOf, textOfFiles } from './files'
export { abnormalSistuation } from './join'
export { openSalon } from './links'
export { openContent } from './open'
/** An article, a question, a film or a data package in any list: `<ContentCard :item="row" />`. */
export const ContentCard = lend(() => import('./parts/ContentCard.vue'))
/** Who wrote something, to follow or to visit. */
export const CoAuthor = lend(() => import('./parts/CoAuthor.vue'))
/** What people say below something, and a place to join in. */
export const Comments = lend(() => import('./parts/Comments.vue'))
/** The pen with which a page offers to post something: `<ReleaseEntryDialog is-show-btn />`. */
export const ReleaseEntryDialog = lend(() => import('./parts/ReleaseEntryDialog.vue'))
/** Leads from a course or a document to where one writes that it is wrong: `<TellUs what="课程" />`. */
export const TellUs = lend(() => import('./parts/TellUs.vue'))
