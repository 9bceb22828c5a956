import { lend } from '@/lib/part'

/** The newest notices in turn: `<NoticeStrip :notices />`. */
export const NoticeStrip = lend(() => import('./parts/NoticeStrip.vue'))

/** A long text in a scrolling box, which shows that there is more. */
export const ScrollText = lend(() => import('./parts/ScrollText.vue'))

/**
 * Checks for a new version of the app. With `checkVersion({ byHand: true })` the user is also told if there is none.
 */
export const checkVersion: (typeof import('./update/check'))['checkVersion'] = async (asked) =>
  (await import('./update/check')).checkVersion(asked)
