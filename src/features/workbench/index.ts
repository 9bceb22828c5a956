import { lend } from '@/lib/part'

/** The newest notices, one after another: `<NoticeStrip :notices />`. */
export const NoticeStrip = lend(() => import('./parts/NoticeStrip.vue'))

/** Looks for a newer version of the app: `checkVersion({ byHand: true })` also says that there is none. */
export const checkVersion: (typeof import('./update/check'))['checkVersion'] = async (asked) =>
  (await import('./update/check')).checkVersion(asked)

/** Finds the province in which the user is. */
export { getNavBarLocation } from './province'
