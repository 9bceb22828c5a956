import { lazyComponent } from '@/lib/lazyComponent'

/** The newest notices in turn: `<NoticeStrip :notices />`. */
export const NoticeStrip = lazyComponent(() => import('./parts/NoticeStrip.vue'))

/** A long text in a scrolling box, which shows that there is more. */
export const ScrollText = lazyComponent(() => import('./parts/ScrollText.vue'))

/**
 * Checks for a new version of the app. With `checkVersion({ byHand: true })` the user is also told if there is none.
 */
export const checkVersion: (typeof import('./update/check'))['checkVersion'] = async (asked) =>
  (await import('./update/check')).checkVersion(asked)
